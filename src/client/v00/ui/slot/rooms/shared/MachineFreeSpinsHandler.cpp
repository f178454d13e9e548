#include "v00/ui/slot/rooms/shared/MachineFreeSpinsHandler.h"

#include "common/sound/SoundDefinition.h"
#include "common/tasks/NoOpTask.h"
#include "data/slot/FreeSpinsData.h"
#include "data/slot/SpinResult.h"
#include "data/slot/WinScale.h"
#include "platform/log/Log.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/controls/FreeSpinsMessageAreaAbstract.h"
#include "v00/ui/slot/freespins/FreeSpinsRetriggerTask.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/SwappableReelStripesManager.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/shared/MachinePresentations.h"
#include "v00/ui/slot/rooms/shared/MachineRegularSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"
#include "v00/ui/slot/win/BigWinAnimationTask.h"

static constinit Log logger(MachineFreeSpinsHandler::record);

// ---- Into the free spins, and out ----

using Free = MachineFreeSpinsHandler;

Ref<TaskSequence> Free::createWideFeaturesTaskSequence()
{
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(hook("createWideFeaturesTaskSequence"), this))
        return *replaced;
    auto tasks = make<TaskSequence>(gameFeaturesSequenceName());
    addGameFeaturesTasks(tasks);
    return tasks;
}

Ref<ITask> Free::getPreIntroductionTasks()
{
    if (auto replaced = notifyAspect<Ref<ITask>>(hook("getPreIntroductionTasks"), this))
        return *replaced;
    return createWideFeaturesTaskSequence();
}

void Free::playFreeSpinsIntroMusicIfPossible()
{
    if (!machine->hasSilentIntroduction)
        return FreeSpinsHandlerDefault::playFreeSpinsIntroMusicIfPossible();
    if (notifyAspect(hook("playFreeSpinsIntroMusicIfPossible"), this))
        return;
    SlotRoomManagerUtils::forceStopGameBackgroundSounds();
    // Held, so that the music starts when they begin.
    freeSpinsIntroductionSound = SlotSoundPlayer::instance()->getSound("FreeSpinsIntroduction");
}

void Free::playFreeSpinsWinAnimationOnReels(Ref<Signal<>> completeSignal)
{
    if (notifyAspect(hook("playFreeSpinsWinAnimationOnReels"), this, completeSignal))
        return;
    auto tasks = createTriggerAnimation();
    tasks->setCompleteSignal(completeSignal);
    runInRoom(tasks);
}

Ref<TaskSequence> Free::createTriggerAnimation()
{
    if (machine->hasTriggerAnimation)
        return machine->create<FreeSpinsTriggerTask, TaskSequence>("FreeSpinsAnimationOnReelsTask");
    auto tasks = make<TaskSequence>("FreeSpinsHandler" + machine->key + ".playFreeSpinsWinAnimationOnReels.tasks");
    tasks->appendFrameDelay(1000);
    return tasks;
}

void Free::runInRoom(Ref<TaskSequence> tasks)
{
    tasks->setSkipsFailures(true);
    (_introductionStep = tasks)->execute();
}

void Free::destroy()
{
    if (auto step = std::exchange(_introductionStep, nullptr))
        step->cancel();
    FreeSpinsHandlerDefault::destroy();
}

void Free::onFreeSpinsIntroductionComplete()
{
    if (!machine->beginsSoftly)
        return FreeSpinsHandlerDefault::onFreeSpinsIntroductionComplete();
    if (!notifyAspect(hook("onFreeSpinsIntroductionComplete"), this))
        slotMainStage()->freeSpinsMessageArea()->forceShowWinSoFar();
}

void Free::playFreeSpinsBackgroundSound(bool onRestore)
{
    if (!machine->beginsSoftly)
        return FreeSpinsHandlerDefault::playFreeSpinsBackgroundSound(onRestore);
    if (notifyAspect(hook("playFreeSpinsBackgroundSound"), this, onRestore))
        return;
    if (auto music = SlotSoundPlayer::instance()->getSound("FreeSpinsBackground"))
        music->tweenOrPlay(0.2, true);
}

void Free::restoreFreeSpinsViewState()
{
    if (machine->isMechanic) {
        if (notifyAspect(hook("restoreFreeSpinsViewState"), this))
            return;
        SlotSoundPlayer::instance()->playSoundInfinitely("FreeSpinsBackground");
    }
    FreeSpinsHandlerDefault::restoreFreeSpinsViewState();
}

Ref<ITask> Free::createFreeSpinsEndPopup()
{
    if (!machine->isMechanic)
        return FreeSpinsHandlerDefault::createFreeSpinsEndPopup();
    if (auto replaced = notifyAspect<Ref<ITask>>(hook("createFreeSpinsEndPopup"), this))
        return *replaced;
    return make<NoOpTask>();
}

void Free::changeReelStripesToFreeSpins(bool onIntroduction)
{
    if (!machine->mixesStrips)
        FreeSpinsHandlerDefault::changeReelStripesToFreeSpins(onIntroduction);
    else if (!notifyAspect(hook("changeReelStripesToFreeSpins"), this, onIntroduction))
        changeToMixedStrips(true);
}

void Free::changeReelStripesToMainGame()
{
    if (!machine->mixesStrips)
        FreeSpinsHandlerDefault::changeReelStripesToMainGame();
    else if (!notifyAspect(hook("changeReelStripesToMainGame"), this))
        changeToMixedStrips(false);
}

void Free::changeToMixedStrips(bool forFreeSpins)
{
    auto sets = machine->room()->swappableReelStripesManager;
    slotReelsManager->getSlotReelView()->changeStrips(
        forFreeSpins ? sets->getFreeSpinsRandomStripes() : sets->getMainGameRandomStripes());
}

// ---- Each of them ----

void Free::onSpinStarted()
{
    if (!machine->isMechanic && notifyAspect(hook("onSpinStarted"), this))
        return;
    // A click may have cut the last win short.
    restoreBackgroundSound();
    FreeSpinsHandlerDefault::onSpinStarted();
}

Ref<TaskSequence> Free::createNonCancellableTasks()
{
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(hook("createNonCancellableTasks"), this))
        return *replaced;
    auto tasks = createWideFeaturesTaskSequence();
    addOwnFeatureTasks(tasks);
    return tasks;
}

void Free::addOwnFeatureTasks(Ref<TaskSequence> tasks)
{
    if (auto panel = machine->room()->retriggerPanel)
        tasks->appendTask(make<FreeSpinsRetriggerTask>(freeSpinResult(), slotReelsManager, panel));
}

Ref<TaskSequence> Free::sequenceOf(const char* operation) const
{
    const char* name = machine->freeSpinsNamedFor;
    return make<TaskSequence>(name ? Text("FreeSpinsHandler") + name + "." + operation + ".tasks" : nullptr);
}

bool Free::isSkipped() { return machine->skipsBeforeRespin && freeSpinsData()->spinData->respinRequired; }

Ref<TaskSequence> Free::createNoWinTaskSequence()
{
    if (!isSkipped())
        return FreeSpinsHandlerDefault::createNoWinTaskSequence();
    auto tasks = sequenceOf("createNoWinTaskSequence");
    tasks->appendTask(make<NoOpTask>());
    return tasks;
}

Ref<TaskSequence> Free::createWinTaskSequence()
{
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(hook("createWinTaskSequence"), this))
        return *replaced;
    auto tasks = sequenceOf("createWinTaskSequence");
    if (isSkipped())
        tasks->appendTask(make<NoOpTask>());
    else
        addWinTasks(tasks, currentSpinResult()->getWinScale()->isBigOrAbove());
    return tasks;
}

void Free::addTickup(Ref<TaskSequence> tasks, bool withSound)
{
    tasks->appendMethod({this, &Free::updateSlotViewsWithWinAmount, withSound, NaN});
}

void Free::addWinTasks(Ref<TaskSequence> tasks, bool isBig)
{
    tasks->appendMethod({this, &Free::enableSpinButton});
    if (!isBig) {
        addTickup(tasks, true);
        tasks->appendTask(machine->create<VideoShowcaseTask, ITask>("SymbolsShowcaseTask"));
        return;
    }
    tasks->appendMethod({this, &Free::playBigWinSound});
    if (machine->isMechanic) {
        tasks->appendTask(make<GenericWinAnimationTask_Mechanic>());
        tasks->appendMethod({this, &Free::restoreBackgroundSound});
        addTickup(tasks, true);
        return;
    }
    addTickup(tasks, machine->ticksDuringBigWin);
    tasks->appendTask(make<GenericBigWinAnimationTask222>());
    // A count without a sound leaves the balance behind.
    if (!machine->ticksDuringBigWin)
        tasks->appendMethod({this, &Free::playUserBalanceViewTickup});
    tasks->appendMethod({this, &Free::restoreBackgroundSound});
    if (machine->showcasesAfterBigWin)
        tasks->appendTask(machine->create<VideoShowcaseTask, ITask>("SymbolsShowcaseTask"));
}

// ---- The sound of a big win ----

Text Free::getBigWinSoundRole()
{
    if (machine->isMechanic)
        return "WinBig";
    if (auto replaced = notifyAspect<Text>(hook("getBigWinSoundRole"), this))
        return *replaced;
    auto winScale = currentSpinResult()->getWinScale();
    return winScale == WinScale::Big ? "WinBig" : winScale == WinScale::Mega ? "WinMega" : "WinSuper";
}

void Free::playBigWinSound()
{
    if (notifyAspect(hook("playBigWinSound"), this))
        return;
    auto player = SlotSoundPlayer::instance();
    Text role = getBigWinSoundRole();
    if (player->containsSound(role))
        player->playSound(role);
    else
        logger.error("Unknown Sound: {0}", role);
    if (auto music = player->getSound("FreeSpinsBackground"))
        freeSpinsBackgroundOriginalVolume = music->volume();
    tweenBackgroundVolume(0);
}

void Free::restoreBackgroundSound()
{
    if (!notifyAspect(hook("restoreBackgroundSound"), this))
        tweenBackgroundVolume(freeSpinsBackgroundOriginalVolume);
}

void Free::tweenBackgroundVolume(double volume)
{
    if (notifyAspect(hook("tweenBackgroundVolume"), this, volume) || std::isnan(volume))
        return;
    if (auto music = SlotSoundPlayer::instance()->getSound("FreeSpinsBackground"))
        music->tweenVolume(0.1, volume);
}
