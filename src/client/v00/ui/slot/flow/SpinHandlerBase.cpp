#include "v00/ui/slot/flow/SpinHandlerBase.h"

#include "Brand.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/ITask.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/SafeHooks.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResultFeature.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/WinScale.h"
#include "platform/log/Log.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotWinTask.h"
#include "v00/ui/slot/features/match/MatchBoosterFeatureTask.h"
#include "v00/ui/slot/features/starjackpot/RaraJackpotSendStarsToJackpotTask.h"
#include "v00/ui/slot/flow/GameMetaFeature.h"
#include "v00/ui/slot/playerjourney/PlayerJourneyPlayActivitiesTask.h"
#include "v00/ui/slot/reels/painters/ShowcaseWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/ToggleWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/WinDisplayHelper.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/win/GameControllerUtils.h"
#include "v00/ui/slot/win/GenericWinConfiguration.h"
#include "v00/ui/slot/win/WinPresentationTask.h"

static constinit Log logger(SpinHandlerBase::record);

Ref<SpinResult> SpinHandlerBase::currentSpinResult() { return slotPm->roomState()->getCurrentSpinResult(); }

Ref<SpinData> SpinHandlerBase::mainGameSpinData() { return slotPm->roomState()->spinData; }

// ---- The win ----

Ref<ITask> SpinHandlerBase::createPresentationTask(bool shouldPerformFiveOfAKind, bool shouldPerformPaylinesIntro)
{
    if (notifyAspect<"SpinHandlerBase.createPresentationTask">(
            this, shouldPerformFiveOfAKind, shouldPerformPaylinesIntro))
        return replacedResult<Ref<ITask>>();
    return make<WinPresentationTask>(shouldPerformFiveOfAKind, shouldPerformPaylinesIntro);
}

void SpinHandlerBase::playSoundByWinScale(bool addToPlayingSounds)
{
    if (notifyAspect<"SpinHandlerBase.playSoundByWinScale.before">(this))
        return;
    if (currentSpinResult()->getLocalProperty("muteSoundByWinScale").toBoolean())
        return;
    auto sound = SlotSoundPlayer::instance()->getSound(getWinSoundRole());
    if (!sound)
        return;
    slotRoomSignals->winSoundPlaybackStarting()->dispatch(sound);
    sound->play();
    if (addToPlayingSounds)
        WinDisplayHelper::addToPlayingSounds(sound);
}

Text SpinHandlerBase::getWinSoundRole()
{
    if (notifyAspect<"SpinHandlerBase.getWinSoundRole">(this))
        return replacedResult<Text>();
    return GameControllerUtils::findBestSound(currentSpinResult());
}

Ref<ITask> SpinHandlerBase::createShowcaseSequence()
{
    if (notifyAspect<"SpinHandlerBase.createShowcaseSequence">(this))
        return replacedResult<Ref<ITask>>();
    return createPayoutSequenceTask(TaskSequence::record().ref(), {this, &SpinHandlerBase::createShowcaseTask});
}

Ref<ITask> SpinHandlerBase::createToggleSequence()
{
    if (notifyAspect<"SpinHandlerBase.createToggleSequence">(this))
        return replacedResult<Ref<ITask>>();
    return createPayoutSequenceTask(TaskSequence::record().ref(), {this, &SpinHandlerBase::createToggleTask});
}

Ref<ITask> SpinHandlerBase::createPayoutSequenceTask(
    Ref<Class> taskGroupClass, Function<Ref<ITask>(Ref<SpinResultFeature>)> createPainter)
{
    if (notifyAspect<"SpinHandlerBase.createPayoutSequenceTask">(this, taskGroupClass, AnyFunction(createPainter)))
        return replacedResult<Ref<ITask>>();
    auto group = as<AbstractTaskAggregator>(taskGroupClass->newInstance());
    for (auto payout : currentSpinResult()->getPayoutSpinResultFeatures())
        group->appendTask(createPainter(payout));
    return group;
}

Ref<ShowcaseWinFeaturePainter> SpinHandlerBase::createShowcaseTask(Ref<SpinResultFeature> spinResultFeature)
{
    if (notifyAspect<"SpinHandlerBase.createShowcaseTask">(this, spinResultFeature))
        return replacedResult<Ref<ShowcaseWinFeaturePainter>>();
    return make<ShowcaseWinFeaturePainter>(slotReelsManager, currentSpinResult(), spinResultFeature, slotRoomSignals);
}

Ref<ToggleWinFeaturePainter> SpinHandlerBase::createToggleTask(Ref<SpinResultFeature> spinResultFeature)
{
    if (notifyAspect<"SpinHandlerBase.createToggleTask">(this, spinResultFeature))
        return replacedResult<Ref<ToggleWinFeaturePainter>>();
    auto result = currentSpinResult();
    bool scaleSymbols = result->getPayoutSpinResultFeatures()->size() >= 2;
    return make<ToggleWinFeaturePainter>(
        slotReelsManager, result, scaleSymbols, false, 500, spinResultFeature, slotRoomSignals);
}

// ---- Features beside the machine ----

void SpinHandlerBase::addGameFeaturesTasks(Ref<TaskSequence> tasks, Ref<List<Ref<GameMetaFeature>>> metaFeatures)
{
    using Feature = GameMetaFeature;
    if (!metaFeatures) {
        metaFeatures = make<List<Ref<Feature>>>(std::vector<Ref<Feature>>{Feature::FireJackpot, Feature::LingoJackpot,
            Feature::RaraJackpot, Feature::CashRace, Feature::PlayerJourney, Feature::Challenge});
    }
    if (notifyAspectSafely<"SpinHandlerBase.addGameFeaturesTasks">(this, tasks, metaFeatures))
        return;
    auto featureTasks = make<TaskSequence>();
    featureTasks->setSkipsFailures(true);
    for (auto feature : metaFeatures) {
        // One that can't be built must not cost the player the show, and the prize, of another.
        Ref<ITask> task;
        turn([&] { task = createGameFeatureTask(feature); });
        if (task)
            featureTasks->appendTask(task);
    }
    if (featureTasks->hasTasks())
        tasks->appendTask(featureTasks);
    notifyAspectSafely<"SpinHandlerBase.addGameFeaturesTasks.after">(this, tasks, featureTasks, metaFeatures);
}

Ref<ITask> SpinHandlerBase::createGameFeatureTask(Ref<GameMetaFeature> feature)
{
    // In the order of the constants.
    static constexpr Ref<ITask> (SpinHandlerBase::* kFactories[])() = {&SpinHandlerBase::createFireJackpotWinTask,
        &SpinHandlerBase::createLingoJackpotWinTask, &SpinHandlerBase::createChallengeWinTask,
        &SpinHandlerBase::createRaraJackpotTask, &SpinHandlerBase::createCashRaceTask,
        &SpinHandlerBase::createPlayerJourneyTask};
    return (this->*kFactories[feature->ordinal()])();
}

Ref<ITask> SpinHandlerBase::createFireJackpotWinTask()
{
    if (notifyAspect<"SpinHandlerBase.createFireJackpotWinTask">(this))
        return replacedResult<Ref<ITask>>();
    if (Brand::Mirtaz->isActive())
        return make<NoOpTask>();
    return make<FireJackpotWinTask>();
}

Ref<ITask> SpinHandlerBase::createLingoJackpotWinTask()
{
    if (notifyAspect<"SpinHandlerBase.createLingoJackpotWinTask">(this))
        return replacedResult<Ref<ITask>>();
    return as<ITask>(RaraUtils::createInstance("com.orvanta.client.ui.lingoJackpot.LingoJackpotManagerTask"));
}

Ref<ITask> SpinHandlerBase::createRaraJackpotTask()
{
    if (notifyAspect<"SpinHandlerBase.createRaraJackpotTask">(this))
        return replacedResult<Ref<ITask>>();
    return make<RaraJackpotSendStarsToJackpotTask>();
}

Ref<ITask> SpinHandlerBase::createCashRaceTask()
{
    if (notifyAspect<"SpinHandlerBase.createCashRaceTask">(this))
        return replacedResult<Ref<ITask>>();
    return as<ITask>(RaraUtils::createInstance("com.orvanta.client.ui.cashRace.CashRaceSpinResultTask"));
}

Ref<ITask> SpinHandlerBase::createPlayerJourneyTask()
{
    if (notifyAspect<"SpinHandlerBase.createPlayerJourneyTask">(this))
        return replacedResult<Ref<ITask>>();
    return make<PlayerJourneyPlayActivitiesTask>(false);
}

Ref<ITask> SpinHandlerBase::createChallengeWinTask()
{
    if (notifyAspect<"SpinHandlerBase.createChallengeWinTask">(this))
        return replacedResult<Ref<ITask>>();
    if (Brand::Mirtaz->isActive())
        return make<NoOpTask>();
    return SharedMap::invoke("ChallengeTask.create", make<Array>()).to<Ref<ITask>>();
}

Ref<ITask> SpinHandlerBase::createMatchBoosterTask()
{
    if (auto replaced = safelyReplaced<"SpinHandlerBase.createMatchBoosterTask", Ref<ITask>>(this))
        return *replaced;
    return make<MatchBoosterFeatureTask>(currentSpinResult());
}

// ---- For the two flows ----

Ref<TaskSequence> SpinHandlerBase::buildSteps(Function<Ref<TaskSequence>()> build)
{
    Ref<TaskSequence> steps;
    turn([&] { steps = build(); });
    if (!steps)
        steps = make<TaskSequence>();
    steps->setSkipsFailures(true);
    return steps;
}

double SpinHandlerBase::findGenericTickupDuration(Ref<WinScale> winScale)
{
    double duration = SlotRoomManager::instance->genericWinConfiguration()->getTickupDurationByWinScale(winScale);
    if (std::isnan(duration))
        logger.error("Unknown tickup duration for Win Scale : " + winScale->name());
    return duration;
}

void SpinHandlerBase::destroySafely(Value object, Text name)
{
    try {
        DestroyUtils::destroy(object);
    } catch (const std::exception& exception) {
        Error error = Error::from(exception);
        logger.error("Could not destroy " + name + ": " + error.message() + "\n" + error.stackText());
    }
}

Error SpinHandlerBase::notOverridden(Text operation) const
{
    return Error("You must override '" + operation + "' in (" + toString() + ")");
}
