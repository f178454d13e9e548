/*
 * Supplies the steps from which the handlers of regular and free spins assemble the display of a
 * result, together with the guards that keep the game going if a step fails. Most steps first
 * offer themselves to scripts through a named aspect and run their own code only if no script has
 * replaced them. Everything about the win is read from the current result, and the features beside
 * the machine from the list of news in slotPm, which is used up as tasks are created. Timers and
 * teardown helpers for the flows complete the set.
 */
#include "v00/ui/slot/flow/SpinHandlerBase.h"

#include "Brand.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/ITask.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResultFeature.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/WinScale.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/log/Log.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotWinTask.h"
#include "v00/ui/slot/features/match/MatchBoosterFeatureTask.h"
#include "v00/ui/slot/features/starjackpot/RaraJackpotSendStarsToJackpotTask.h"
#include "v00/ui/slot/flow/GameMetaFeature.h"
#include "v00/ui/slot/paytable/PayTableView.h"
#include "v00/ui/slot/playerjourney/PlayerJourneyPlayActivitiesTask.h"
#include "v00/ui/slot/reels/painters/ShowcaseWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/ToggleWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/WinDisplayHelper.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/win/GameControllerUtils.h"
#include "v00/ui/slot/win/GenericWinConfiguration.h"
#include "v00/ui/slot/win/WinPresentationTask.h"

static constinit Log logger(SpinHandlerBase::record);

// How long isPostponed() waits before it looks for an open popup again, in milliseconds.
static constexpr int kPopupCheckMs = 150;

// Read from the room state on each call rather than stored, so a step that is built too early
// would be built for the result that is current at that moment.
Ref<SpinResult> SpinHandlerBase::currentSpinResult() { return slotPm->roomState()->getCurrentSpinResult(); }

Ref<SpinData> SpinHandlerBase::mainGameSpinData() { return slotPm->roomState()->spinData; }

// ---- The win ----

Ref<ITask> SpinHandlerBase::createPresentationTask(bool shouldPerformFiveOfAKind, bool shouldPerformPaylinesIntro)
{
    if (auto replaced = notifyAspect<"SpinHandlerBase.createPresentationTask", Ref<ITask>>(
            this, shouldPerformFiveOfAKind, shouldPerformPaylinesIntro))
        return *replaced;
    return make<WinPresentationTask>(shouldPerformFiveOfAKind, shouldPerformPaylinesIntro);
}

void SpinHandlerBase::playSoundByWinScale(bool addToPlayingSounds)
{
    // A script that answers here takes over completely: neither the signal nor the sound below
    // follows.
    if (notifyAspect<"SpinHandlerBase.playSoundByWinScale.before">(this))
        return;
    // A result can silence its own win sound with this property. The script above is asked even
    // for such a result.
    if (currentSpinResult()->getLocalProperty("muteSoundByWinScale").toBoolean())
        return;
    auto sound = SlotSoundPlayer::instance()->getSound(getWinSoundRole());
    // Leaves before the signal is dispatched, so that its listeners aren't told of a sound that
    // doesn't exist.
    if (!sound)
        return;
    // Dispatched before play(), so that listeners can prepare, for instance by changing other
    // sounds, before this one starts.
    slotRoomSignals->winSoundPlaybackStarting()->dispatch(sound);
    sound->play();
    if (addToPlayingSounds)
        WinDisplayHelper::addToPlayingSounds(sound);
}

Text SpinHandlerBase::getWinSoundRole()
{
    if (auto replaced = notifyAspect<"SpinHandlerBase.getWinSoundRole", Text>(this))
        return *replaced;
    return GameControllerUtils::findBestSound(currentSpinResult());
}

Ref<ITask> SpinHandlerBase::createShowcaseSequence()
{
    if (auto replaced = notifyAspect<"SpinHandlerBase.createShowcaseSequence", Ref<ITask>>(this))
        return *replaced;
    // The class decides how the tasks of the payouts are run. With TaskSequence they run one after
    // the other.
    return createPayoutSequenceTask(TaskSequence::record().ref(), {this, &SpinHandlerBase::createShowcaseTask});
}

Ref<ITask> SpinHandlerBase::createToggleSequence()
{
    if (auto replaced = notifyAspect<"SpinHandlerBase.createToggleSequence", Ref<ITask>>(this))
        return *replaced;
    return createPayoutSequenceTask(TaskSequence::record().ref(), {this, &SpinHandlerBase::createToggleTask});
}

Ref<ITask> SpinHandlerBase::createPayoutSequenceTask(
    Ref<Class> taskGroupClass, Function<Ref<ITask>(Ref<SpinResultFeature>)> createPainter)
{
    // The painter function is wrapped in an AnyFunction so that a script can receive it and call
    // it for payouts of its own choice.
    if (auto replaced = notifyAspect<"SpinHandlerBase.createPayoutSequenceTask", Ref<ITask>>(
            this, taskGroupClass, AnyFunction(createPainter)))
        return *replaced;
    // The class must derive from AbstractTaskAggregator, because the tasks are appended through
    // that type. All painters are created now, in the order of the payouts: three payouts give
    // three tasks, and a result without payouts gives an empty group.
    auto group = as<AbstractTaskAggregator>(taskGroupClass->newInstance());
    for (auto payout : currentSpinResult()->getPayoutSpinResultFeatures())
        group->appendTask(createPainter(payout));
    return group;
}

Ref<ShowcaseWinFeaturePainter> SpinHandlerBase::createShowcaseTask(Ref<SpinResultFeature> spinResultFeature)
{
    if (auto replaced =
            notifyAspect<"SpinHandlerBase.createShowcaseTask", Ref<ShowcaseWinFeaturePainter>>(this, spinResultFeature))
        return *replaced;
    return make<ShowcaseWinFeaturePainter>(slotReelsManager, currentSpinResult(), spinResultFeature, slotRoomSignals);
}

Ref<ToggleWinFeaturePainter> SpinHandlerBase::createToggleTask(Ref<SpinResultFeature> spinResultFeature)
{
    if (auto replaced =
            notifyAspect<"SpinHandlerBase.createToggleTask", Ref<ToggleWinFeaturePainter>>(this, spinResultFeature))
        return *replaced;
    auto result = currentSpinResult();
    // True from two payouts on. A single payout gets a painter that doesn't scale the symbols.
    bool scaleSymbols = result->getPayoutSpinResultFeatures()->size() >= 2;
    return make<ToggleWinFeaturePainter>(
        slotReelsManager, result, scaleSymbols, false, 500, spinResultFeature, slotRoomSignals);
}

// ---- Features beside the machine ----

void SpinHandlerBase::addGameFeaturesTasks(Ref<TaskSequence> tasks, Ref<List<Ref<GameMetaFeature>>> metaFeatures)
{
    using Feature = GameMetaFeature;
    // The features that still have something to show for this spin. Each call takes out what it
    // handles, so a later call doesn't present the same feature twice.
    auto news = slotPm->news();
    if (news->isEmpty())
        return;
    // Without a list from the caller, this order is the one in which the features are presented.
    // It differs from the order of the constants.
    if (!metaFeatures) {
        metaFeatures = make<List<Ref<Feature>>>(std::vector<Ref<Feature>>{Feature::FireJackpot, Feature::LingoJackpot,
            Feature::RaraJackpot, Feature::CashRace, Feature::PlayerJourney, Feature::Challenge});
    }
    // Keeps only requested features that have news. If RaraJackpot and Challenge are requested
    // while the news holds FireJackpot and Challenge, only Challenge is left, and FireJackpot
    // stays in the news for a later call.
    metaFeatures = allIn(metaFeatures, [&](auto& feature) { return news->contains(&feature); });
    bool isReplaced(notifyAspect<"SpinHandlerBase.addGameFeaturesTasks">(this, tasks, metaFeatures));
    // A script can take features from the list to present them later. If it replaces this function, it presents the
    // others itself.
    for (auto feature : metaFeatures)
        news->remove(feature);
    if (isReplaced)
        return;
    auto featureTasks = make<TaskSequence>();
    // Covers tasks that fail while they run. Failures during their creation are caught separately
    // in the loop below.
    featureTasks->setSkipsFailures(true);
    for (auto feature : metaFeatures) {
        // If one task can't be created, the player must still see, and get, the prizes of the others.
        Ref<ITask> task;
        // The task stays null if its creation fails, and a factory can also return null, as the
        // one for challenges does without its module. Both cases are skipped.
        turn([&] { task = createGameFeatureTask(feature); });
        if (task)
            featureTasks->appendTask(task);
    }
    // An empty group isn't appended, but the script below still receives it. A script that fills
    // it then has to append it to the tasks itself.
    if (featureTasks->hasTasks())
        tasks->appendTask(featureTasks);
    notifyAspect<"SpinHandlerBase.addGameFeaturesTasks.after">(this, tasks, featureTasks, metaFeatures);
}

Ref<ITask> SpinHandlerBase::createGameFeatureTask(Ref<GameMetaFeature> feature)
{
    // In the order of the constants.
    static constexpr Ref<ITask> (SpinHandlerBase::* kFactories[])() = {&SpinHandlerBase::createFireJackpotWinTask,
        &SpinHandlerBase::createLingoJackpotWinTask, &SpinHandlerBase::createChallengeWinTask,
        &SpinHandlerBase::createRaraJackpotTask, &SpinHandlerBase::createCashRaceTask,
        &SpinHandlerBase::createPlayerJourneyTask};
    // The ordinal is used directly as the index, so a new constant needs its factory at the same
    // position. Challenge, for example, is presented last by default but has index 2 here. The
    // pointers refer to virtual methods, so the override of a machine is the one that gets called.
    return (this->*kFactories[feature->ordinal()])();
}

Ref<ITask> SpinHandlerBase::createFireJackpotWinTask()
{
    if (auto replaced = notifyAspect<"SpinHandlerBase.createFireJackpotWinTask", Ref<ITask>>(this))
        return *replaced;
    // The script comes first, so it can supply a task even for this brand. Otherwise the brand
    // gets a task that does nothing.
    if (Brand::Mirtaz->isActive())
        return make<NoOpTask>();
    return make<FireJackpotWinTask>();
}

Ref<ITask> SpinHandlerBase::createLingoJackpotWinTask()
{
    if (auto replaced = notifyAspect<"SpinHandlerBase.createLingoJackpotWinTask", Ref<ITask>>(this))
        return *replaced;
    // Created by its name, so this code needs no header of that class. The name must match the
    // class exactly.
    return as<ITask>(RaraUtils::createInstance("com.orvanta.client.ui.lingoJackpot.LingoJackpotManagerTask"));
}

Ref<ITask> SpinHandlerBase::createRaraJackpotTask()
{
    if (auto replaced = notifyAspect<"SpinHandlerBase.createRaraJackpotTask", Ref<ITask>>(this))
        return *replaced;
    return make<RaraJackpotSendStarsToJackpotTask>();
}

Ref<ITask> SpinHandlerBase::createCashRaceTask()
{
    if (auto replaced = notifyAspect<"SpinHandlerBase.createCashRaceTask", Ref<ITask>>(this))
        return *replaced;
    return as<ITask>(RaraUtils::createInstance("com.orvanta.client.ui.cashRace.CashRaceSpinResultTask"));
}

Ref<ITask> SpinHandlerBase::createPlayerJourneyTask()
{
    if (auto replaced = notifyAspect<"SpinHandlerBase.createPlayerJourneyTask", Ref<ITask>>(this))
        return *replaced;
    return make<PlayerJourneyPlayActivitiesTask>(false);
}

Ref<ITask> SpinHandlerBase::createChallengeWinTask()
{
    if (auto replaced = notifyAspect<"SpinHandlerBase.createChallengeWinTask", Ref<ITask>>(this))
        return *replaced;
    if (Brand::Mirtaz->isActive())
        return make<NoOpTask>();
    // The challenges are reached through a shared function name, since their module may not be
    // loaded.
    return SharedMap::invoke("ChallengeTask.create", make<Array>()).to<Ref<ITask>>();
}

Ref<ITask> SpinHandlerBase::createMatchBoosterTask()
{
    if (auto replaced = notifyAspect<"SpinHandlerBase.createMatchBoosterTask", Ref<ITask>>(this))
        return *replaced;
    // This task has no entry in kFactories, so addGameFeaturesTasks() doesn't create it. A flow
    // that wants it must append it.
    return make<MatchBoosterFeatureTask>(currentSpinResult());
}

// ---- For the two flows ----

bool SpinHandlerBase::isPostponed(Function<void()> tryAgain)
{
    // Cancels the earlier timer first, so at most one request for the next spin is waiting,
    // however often this is called.
    TimeoutHelper::clearTimeoutById(_nextSpinTimer);
    if (!BaseMessagePopup::hasOpenModalWindow() && !PayTableView::onScreen())
        return false;
    // Nothing here repeats the check, so tryAgain must call isPostponed() again. If a popup closes
    // after 400 ms, the checks at 150 and 300 ms postpone the spin, and the one at 450 ms lets it
    // start.
    _nextSpinTimer = TimeoutHelper::invokeLater(tryAgain, kPopupCheckMs);
    return true;
}

Ref<TaskSequence> SpinHandlerBase::buildSteps(Function<Ref<TaskSequence>()> build)
{
    Ref<TaskSequence> steps;
    // If build() fails, or returns null, steps is still null afterwards and is replaced by an
    // empty sequence, so callers can append to the result without a check.
    turn([&] { steps = build(); });
    if (!steps)
        steps = make<TaskSequence>();
    steps->setSkipsFailures(true);
    return steps;
}

double SpinHandlerBase::findGenericTickupDuration(Ref<WinScale> winScale)
{
    double duration = SlotRoomManager::instance->genericWinConfiguration()->getTickupDurationByWinScale(winScale);
    // NaN is still returned after the log entry. It compares as false with every number, so
    // callers have to test for it with std::isnan().
    if (std::isnan(duration))
        logger.error("Unknown tickup duration for Win Scale : {0}", winScale->name());
    return duration;
}

void SpinHandlerBase::destroySafely(Value object, Text name)
{
    // Keeps an error in one object from ending the teardown of the others. Only exceptions derived
    // from std::exception are caught.
    try {
        DestroyUtils::destroy(object);
    } catch (const std::exception& exception) {
        Error error = Error::from(exception);
        logger.error("Could not destroy {0}: {1}\n{2}", name, error.message(), error.stackText());
    }
}

Error SpinHandlerBase::notOverridden(Text operation) const
{
    // The error is returned, not thrown, so the caller has to throw it. The text of toString()
    // helps to find the class that lacks the override.
    return Error("You must override '" + operation + "' in (" + toString() + ")");
}
