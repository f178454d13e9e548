/*
 * Runs the free spins of a slot machine: the way in and out, the task sequences after each spin,
 * and the music around a big win. Many methods first offer their operation to a hook, and a
 * listener that takes it replaces what follows. Flags of the machine then choose between the
 * default handler and the behaviour here. A win becomes a sequence that frees the spin button,
 * sounds and counts the win and shows its symbols; subclasses for video and mechanical machines
 * supply the part for big wins. Such a win notes the volume of the music and silences it, and a
 * later task or the next spin brings it back.
 */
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
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"
#include "v00/ui/slot/win/BigWinAnimationTask.h"

static constinit Log logger(MachineFreeSpinsHandler::record);

// ---- Into the free spins, and out ----

Ref<TaskSequence> MachineFreeSpinsHandler::createWideFeaturesTaskSequence()
{
    // getPreIntroductionTasks and createNonCancellableTasks both build on this method, so a
    // listener that answers here changes those two as well.
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(machine.hook("createWideFeaturesTaskSequence")))
        return *replaced;
    auto tasks = make<TaskSequence>(gameFeaturesSequenceName());
    addGameFeaturesTasks(tasks);
    return tasks;
}

Ref<ITask> MachineFreeSpinsHandler::getPreIntroductionTasks()
{
    // When nobody takes this hook, the one for the wide features is still asked in the call below.
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("getPreIntroductionTasks")))
        return *replaced;
    return createWideFeaturesTaskSequence();
}

void MachineFreeSpinsHandler::playFreeSpinsIntroMusicIfPossible()
{
    // The hook is asked only on machines with a silent introduction; the others leave all of it to
    // the default handler.
    if (!machine->freeSpins->hasSilentIntroduction)
        return FreeSpinsHandlerDefault::playFreeSpinsIntroMusicIfPossible();
    if (notifyAspect(machine.hook("playFreeSpinsIntroMusicIfPossible")))
        return;
    SlotRoomManagerUtils::forceStopGameBackgroundSounds();
    // Held, so that the music starts when they begin.
    freeSpinsIntroductionSound = SlotSoundPlayer::instance()->getSound("FreeSpinsIntroduction");
}

void MachineFreeSpinsHandler::playFreeSpinsWinAnimationOnReels(Ref<Signal<>> completeSignal)
{
    // The signal is passed along because a listener that takes over must also see to the
    // completion: after the return nothing here is tied to it.
    if (notifyAspect(machine.hook("playFreeSpinsWinAnimationOnReels"), completeSignal))
        return;
    auto tasks = createTriggerAnimation();
    // Has to be set before runInRoom starts the tasks, so that a sequence that ends at once
    // reports it too.
    tasks->setCompleteSignal(completeSignal);
    runInRoom(tasks);
}

Ref<TaskSequence> MachineFreeSpinsHandler::createTriggerAnimation()
{
    // The class exists under this name only on machines with the animation. The others get a mere
    // delay, which still completes and so lets the introduction go on.
    if (machine->freeSpins->hasTriggerAnimation)
        return machine->create<FreeSpinsTriggerTask, TaskSequence>("FreeSpinsAnimationOnReelsTask");
    auto tasks = make<TaskSequence>("FreeSpinsHandler" + machine->name() + ".playFreeSpinsWinAnimationOnReels.tasks");
    tasks->appendFrameDelay(1000);
    return tasks;
}

void MachineFreeSpinsHandler::runInRoom(Ref<TaskSequence> tasks)
{
    // A failing task is skipped, so that it can't hold up the introduction. The sequence is stored
    // before it starts, so destroy can cancel it from the first moment.
    tasks->setSkipsFailures(true);
    (_introductionStep = tasks)->execute();
}

void MachineFreeSpinsHandler::destroy()
{
    // The field is emptied before the cancel, so that a call that comes back here meanwhile finds
    // nothing to cancel again. This happens before the default handler is torn down.
    if (auto step = std::exchange(_introductionStep, nullptr))
        step->cancel();
    FreeSpinsHandlerDefault::destroy();
}

void MachineFreeSpinsHandler::onFreeSpinsIntroductionComplete()
{
    // With a soft beginning the default handler isn't called at all, neither here nor for the
    // background sound below.
    if (!machine->freeSpins->beginsSoftly)
        return FreeSpinsHandlerDefault::onFreeSpinsIntroductionComplete();
    if (!notifyAspect(machine.hook("onFreeSpinsIntroductionComplete")))
        slotMainStage()->freeSpinsMessageArea()->forceShowWinSoFar();
}

void MachineFreeSpinsHandler::playFreeSpinsBackgroundSound(bool onRestore)
{
    if (!machine->freeSpins->beginsSoftly)
        return FreeSpinsHandlerDefault::playFreeSpinsBackgroundSound(onRestore);
    if (notifyAspect(machine.hook("playFreeSpinsBackgroundSound"), onRestore))
        return;
    // Without such a sound the free spins simply go on in silence.
    if (auto music = SlotSoundPlayer::instance()->getSound("FreeSpinsBackground"))
        music->tweenOrPlay(0.2, true);
}

void MachineFreeSpinsHandler::changeReelStripesToFreeSpins(bool onIntroduction)
{
    // The hook belongs to the mixed strips; a machine with fixed ones goes straight to the default
    // handler.
    if (!machine->mixesStrips)
        FreeSpinsHandlerDefault::changeReelStripesToFreeSpins(onIntroduction);
    else if (!notifyAspect(machine.hook("changeReelStripesToFreeSpins"), onIntroduction))
        changeToMixedStrips(true);
}

void MachineFreeSpinsHandler::changeReelStripesToMainGame()
{
    if (!machine->mixesStrips)
        FreeSpinsHandlerDefault::changeReelStripesToMainGame();
    else if (!notifyAspect(machine.hook("changeReelStripesToMainGame")))
        changeToMixedStrips(false);
}

void MachineFreeSpinsHandler::changeToMixedStrips(bool forFreeSpins)
{
    // Needs an open room, as the sets of strips belong to it.
    auto sets = MachineRoom::instance->swappableReelStripesManager;
    slotReelsManager->getSlotReelView()->changeStrips(
        forFreeSpins ? sets->getFreeSpinsRandomStripes() : sets->getMainGameRandomStripes());
}

// ---- Each of them ----

void MachineFreeSpinsHandler::onSpinStarted()
{
    // A click may have cut the last win short.
    restoreBackgroundSound();
    // Runs after the music has its volume back. VideoFreeSpinsHandler puts a hook around both
    // steps, so a listener there replaces the restoring too.
    FreeSpinsHandlerDefault::onSpinStarted();
}

Ref<TaskSequence> MachineFreeSpinsHandler::createNonCancellableTasks()
{
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(machine.hook("createNonCancellableTasks")))
        return *replaced;
    // The machine's own tasks go behind those of the wide features, even when a listener supplied
    // that sequence.
    auto tasks = createWideFeaturesTaskSequence();
    addOwnFeatureTasks(tasks);
    return tasks;
}

void MachineFreeSpinsHandler::addOwnFeatureTasks(Ref<TaskSequence> tasks)
{
    // Without a panel in the room a retrigger adds no task.
    if (auto panel = MachineRoom::instance->retriggerPanel)
        tasks->appendTask(make<FreeSpinsRetriggerTask>(freeSpinResult(), slotReelsManager, panel));
}

// With "PandaDeluxe" and "createWinTaskSequence" the name is
// "FreeSpinsHandlerPandaDeluxe.createWinTaskSequence.tasks". Without a name the sequence stays
// nameless.
Ref<TaskSequence> MachineFreeSpinsHandler::sequenceOf(const char* operation) const
{
    const char* name = machine->freeSpins->namedFor;
    return make<TaskSequence>(name ? Text("FreeSpinsHandler") + name + "." + operation + ".tasks" : nullptr);
}

// Both conditions are needed: a respin alone hides nothing on a machine without the flag.
bool MachineFreeSpinsHandler::isSkipped()
{
    return machine->freeSpins->skipsBeforeRespin && freeSpinsData()->spinData->respinRequired;
}

Ref<TaskSequence> MachineFreeSpinsHandler::createNoWinTaskSequence()
{
    // On a machine that skips before a respin there are three cases. With a respin due, the
    // sequence does nothing. With none due and 50 won so far, the usual tasks are followed by a
    // count with sound. With none due and 0 won, the usual tasks stand alone.
    if (isSkipped()) {
        auto tasks = sequenceOf("createNoWinTaskSequence");
        tasks->appendTask(make<NoOpTask>());
        return tasks;
    }
    auto tasks = FreeSpinsHandlerDefault::createNoWinTaskSequence();
    // What was won before this respin hasn't been shown yet.
    if (machine->freeSpins->skipsBeforeRespin && freeSpinsData()->spinData->winSoFar > 0)
        addTickup(tasks, true);
    return tasks;
}

Ref<TaskSequence> MachineFreeSpinsHandler::createWinTaskSequence()
{
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(machine.hook("createWinTaskSequence")))
        return *replaced;
    auto tasks = sequenceOf("createWinTaskSequence");
    // A win passed over here isn't lost to the player's eyes: if the respin wins nothing,
    // createNoWinTaskSequence counts up what was won so far.
    if (isSkipped())
        tasks->appendTask(make<NoOpTask>());
    else
        addWinTasks(tasks, currentSpinResult()->getWinScale()->isBigOrAbove());
    return tasks;
}

void MachineFreeSpinsHandler::addTickup(Ref<TaskSequence> tasks, bool withSound)
{
    // The arguments are fixed now, but the call is made when the sequence gets to it.
    tasks->appendMethod({this, &MachineFreeSpinsHandler::updateSlotViewsWithWinAmount, withSound, NaN});
}

void MachineFreeSpinsHandler::addWinTasks(Ref<TaskSequence> tasks, bool isBig)
{
    // Comes first, so that the player can click on while the win is still being shown.
    tasks->appendMethod({this, &MachineFreeSpinsHandler::enableSpinButton});
    if (isBig) {
        // This silences the music, so each addBigWinTasks has to append restoreBackgroundSound;
        // otherwise it stays silent until the next spin starts.
        tasks->appendMethod({this, &MachineFreeSpinsHandler::playBigWinSound});
        addBigWinTasks(tasks);
    } else {
        addTickup(tasks, true);
        addShowcase(tasks);
    }
}

void MachineFreeSpinsHandler::addShowcase(Ref<TaskSequence> tasks)
{
    // Asked for by its ending, which mechanical machines share, so they get their own kind of
    // showcase here.
    tasks->appendTask(machine->create<VideoShowcaseTask, ITask>("SymbolsShowcaseTask"));
}

// ---- The sound of a big win ----

void MachineFreeSpinsHandler::playBigWinSound()
{
    if (notifyAspect(machine.hook("playBigWinSound")))
        return;
    auto player = SlotSoundPlayer::instance();
    Text role = getBigWinSoundRole();
    // An unknown role is logged and passed over; the music is still turned down and the sequence
    // goes on.
    if (player->containsSound(role))
        player->playSound(role);
    else
        logger.error("Unknown Sound: {0}", role);
    // The volume must be read before the fade below. From 0.6 it goes to 0, and
    // restoreBackgroundSound later leads it back to 0.6; read afterwards, it could be 0 for good.
    if (auto music = player->getSound("FreeSpinsBackground"))
        freeSpinsBackgroundOriginalVolume = music->volume();
    tweenBackgroundVolume(0);
}

void MachineFreeSpinsHandler::restoreBackgroundSound()
{
    // The noted volume isn't cleared, so a further call, as at the start of the next spin, just
    // aims at the same value again.
    if (!notifyAspect(machine.hook("restoreBackgroundSound")))
        tweenBackgroundVolume(freeSpinsBackgroundOriginalVolume);
}

void MachineFreeSpinsHandler::tweenBackgroundVolume(double volume)
{
    // NaN stands for no volume and leaves the music alone. The hook is asked before that check, so
    // a listener may be handed NaN.
    if (notifyAspect(machine.hook("tweenBackgroundVolume"), volume) || std::isnan(volume))
        return;
    if (auto music = SlotSoundPlayer::instance()->getSound("FreeSpinsBackground"))
        music->tweenVolume(0.1, volume);
}

// ---- Video machines ----

void VideoFreeSpinsHandler::onSpinStarted()
{
    if (!notifyAspect(machine.hook("onSpinStarted")))
        MachineFreeSpinsHandler::onSpinStarted();
}

void VideoFreeSpinsHandler::addBigWinTasks(Ref<TaskSequence> tasks)
{
    // With neither flag doubled up, the order is fixed: count, animation, balance, music,
    // showcase. The count is silent unless ticksDuringBigWin is set, and a silent one needs the
    // balance task after the animation.
    addTickup(tasks, machine->freeSpins->ticksDuringBigWin);
    tasks->appendTask(make<GenericBigWinAnimationTask222>());
    // A count without a sound doesn't update the balance.
    if (!machine->freeSpins->ticksDuringBigWin)
        tasks->appendMethod({this, &VideoFreeSpinsHandler::playUserBalanceViewTickup});
    tasks->appendMethod({this, &VideoFreeSpinsHandler::restoreBackgroundSound});
    if (machine->freeSpins->showcasesAfterBigWin)
        addShowcase(tasks);
}

Text VideoFreeSpinsHandler::getBigWinSoundRole()
{
    if (auto replaced = notifyAspect<Text>(machine.hook("getBigWinSoundRole")))
        return *replaced;
    // Reached for big wins, so whatever is neither Big nor Mega counts as "WinSuper".
    auto winScale = currentSpinResult()->getWinScale();
    return winScale == WinScale::Big ? "WinBig" : winScale == WinScale::Mega ? "WinMega" : "WinSuper";
}

// ---- Three mechanical reels ----

void DrumFreeSpinsHandler::restoreFreeSpinsViewState()
{
    if (notifyAspect(machine.hook("restoreFreeSpinsViewState")))
        return;
    // The music is started before the default handler restores the view, and a listener that takes
    // the hook replaces both.
    SlotSoundPlayer::instance()->playSoundInfinitely("FreeSpinsBackground");
    MachineFreeSpinsHandler::restoreFreeSpinsViewState();
}

Ref<ITask> DrumFreeSpinsHandler::createFreeSpinsEndPopup()
{
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("createFreeSpinsEndPopup")))
        return *replaced;
    // Callers get a task that does nothing rather than null, so they can put it into a sequence
    // like any other.
    return make<NoOpTask>();
}

void DrumFreeSpinsHandler::addBigWinTasks(Ref<TaskSequence> tasks)
{
    // The count comes last and with sound here, after the music is back, whereas a video machine
    // counts before its animation. No showcase follows.
    tasks->appendTask(make<GenericWinAnimationTask_Mechanic>());
    tasks->appendMethod({this, &DrumFreeSpinsHandler::restoreBackgroundSound});
    addTickup(tasks, true);
}
