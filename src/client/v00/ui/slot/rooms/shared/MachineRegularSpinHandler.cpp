/*
 * Assembles the tasks that follow a regular spin from the lists of steps in the machine's
 * description. The sequences for a win and for no win start with the machine's own steps, then
 * turn those of the row into tasks through appendWinStep(). Steps added as methods do their work
 * when the sequence reaches them, whereas tasks such as the showcase are created while it is being
 * built. The video handler supplies the presentations that these steps ask for.
 */
#include "v00/ui/slot/rooms/shared/MachineRegularSpinHandler.h"

#include "GameProperties.h"
#include "Platform.h"
#include "common/tasks/TaskSequence.h"
#include "data/lobby/Room.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResult.h"
#include "data/slot/WinScale.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotTitleView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/shared/MachinePresentations.h"
#include "v00/ui/slot/win/BigWinAnimationTask.h"

Ref<TaskSequence> MachineRegularSpinHandler::sequenceNamed(const char* name) const
{
    // The name in the row is a suffix to the owner's class name; without one, the sequence gets a
    // null name.
    return make<TaskSequence>(name ? machine.className() + name : nullptr);
}

Ref<TaskSequence> MachineRegularSpinHandler::createNonCancellableTasks()
{
    // Scripts are offered this operation only on machines that have free spins.
    if (machine->freeSpins)
        if (auto replaced = notifyAspect<Ref<TaskSequence>>(machine.hook("createNonCancellableTasks")))
            return *replaced;
    auto tasks = sequenceNamed(machine->sequenceNames.nonCancellable);
    addGameFeaturesTasks(tasks);
    tasks->appendTask(createMatchBoosterTask());
    // If it can't be shown, the player still gets the jackpots and the new level.
    Ref<ITask> feature;
    turn([&] { feature = createFeatureTask(); });
    // Still null if nothing was created; the level-up then follows the match booster directly.
    if (feature)
        tasks->appendTask(feature);
    tasks->appendTask(createLevelUpTask());
    return tasks;
}

Ref<TaskSequence> MachineRegularSpinHandler::createNoWinTaskSequence()
{
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(machine.hook("createNoWinTaskSequence")))
        return *replaced;
    auto tasks = sequenceNamed(machine->sequenceNames.noWin);
    appendOwnNoWinSteps(tasks);
    for (auto step : machine->noWin)
        appendWinStep(tasks, step);
    // Added whatever the row lists, and after its steps, so a row can't leave out the message for
    // a spin without a win.
    tasks->appendAsyncMethod({this, &MachineRegularSpinHandler::updateMessageAreaOnNoWin});
    return tasks;
}

Ref<TaskSequence> MachineRegularSpinHandler::createWinTaskSequence()
{
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(machine.hook("createWinTaskSequence")))
        return *replaced;
    auto tasks = sequenceNamed(machine->sequenceNames.win);
    appendOwnWinSteps(tasks);
    for (auto step : machine->anyWin)
        appendWinStep(tasks, step);
    // One list at most is chosen by the size of the win. A scale that is neither Low nor big, such
    // as MediumPlus, takes the medium steps. With None, the steps for any win above still apply.
    if (auto scale = scaleOfWinSteps(); scale != WinScale::None)
        for (auto step : scale->isBigOrAbove() ? machine->bigWin
                : scale == WinScale::Low       ? machine->lowWin
                                               : machine->mediumWin)
            appendWinStep(tasks, step);

    // During a match the payouts don't loop. Outside one, a required respin also stops the
    // looping, unless the row sets cyclesPayoutsBeforeRespin.
    bool loops = !isDuringMatch() && (machine->cyclesPayoutsBeforeRespin || !mainGameSpinData()->respinRequired);
    tasks->appendTask(make<PayoutShoggleTask>(currentSpinResult(), loops, createPayoutFactory()));
    return tasks;
}

Ref<WinScale> MachineRegularSpinHandler::scaleOfWinSteps() { return currentSpinResult()->getWinScale(); }

void MachineRegularSpinHandler::appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step)
{
    // The method is stored as a member pointer and called on this object, so a virtual step still
    // reaches the override of a derived handler.
    auto call = [&](void (MachineRegularSpinHandler::*operation)()) { tasks->appendMethod({this, operation}); };
    switch (step) {
        using enum MachineSpec::Step;
    case ShowDoubleUp: return call(&MachineRegularSpinHandler::showDoubleUpButton);
    case HijackSpinButton: return call(&MachineRegularSpinHandler::hijackSpinButton);
    case DisableSpinButton: return call(&MachineRegularSpinHandler::disableSpinButtonByWinScale);
    case TitleAnimation: return call(&MachineRegularSpinHandler::playTitleAnimation);
    case FrameAnimation: return call(&MachineRegularSpinHandler::playFrameAnimation);
    case FrameIdle: return call(&MachineRegularSpinHandler::playFrameIdleAnimation);
    case Dimmer: return call(&MachineRegularSpinHandler::showDimmer);
    case TickUp: return call(&MachineRegularSpinHandler::tickupSlotViewsWithWinAmount);
    case ShowAmount: return call(&MachineRegularSpinHandler::updateSlotViewsWithWinAmount);
    case WinSound: tasks->appendMethod({this, &MachineRegularSpinHandler::playSoundByWinScale}, {true}); return;
    case MessageAreaAnimation:
        tasks->appendMethod({this, &MachineRegularSpinHandler::playMessageAreaAnimation}, {true});
        return;
    case Paylines: tasks->appendTask(createPresentationTask()); return;
    // Both steps share one factory method; the plain showcase passes null as the source of the
    // extra task.
    case Showcase:
    case ShowcaseWithExtraTask:
        tasks->appendTask(createShowcase(step == Showcase ? nullptr : extraTaskSource()));
        return;
    case BigWin:
    case BigWinInLandscape:
        // The orientation is read while the sequence is being built. Turning the device afterwards
        // neither adds nor removes the animation.
        if (step == BigWin || slotPm->room()->isLandscape())
            tasks->appendTask(createBigWin());
        return;
    // These steps have to be carried out by the machine itself. If one gets this far, building the
    // sequence fails, before the win is shown.
    case Own:
    case OwnEnd: throw Error(machine.className() + " has no step of its own for a win");
    }
}

void MachineRegularSpinHandler::playTitleAnimation()
{
    // The hook comes before the platform check, so scripts can animate the title on platforms
    // where the built-in animation doesn't run.
    if (notifyAspect(machine.hook("playTitleAnimation")) || !GameProperties::getPlatform()->isCanvasOrWindows())
        return;
    // Both the title and its main game clip may be missing; the step then does nothing.
    if (auto title = slotMainStage()->slotTitle(); title && title->mainGame())
        title->mainGame()->gotoAndPlayIfExists("#OnMediumWin");
}

void MachineRegularSpinHandler::playFrameAnimation()
{
    if (!notifyAspect(machine.hook("playFrameAnimation")))
        MachineRoom::instance->frameAnimationManager->playAnimationByWinScale(currentSpinResult()->getWinScale());
}

void MachineRegularSpinHandler::playFrameIdleAnimation()
{
    if (!notifyAspect(machine.hook("playFrameIdleAnimation")))
        MachineRoom::instance->frameAnimationManager->playIdleAnimation();
}

void MachineRegularSpinHandler::showDimmer()
{
    if (!notifyAspect(machine.hook("showDimmer")))
        slotReelsManager->installDimmer();
}

// ---- Video machines ----

Ref<ITask> VideoSpinHandler::createBigWin() { return make<GenericBigWinAnimationTask222>(); }

// The source of an extra task is ignored, so on video machines both showcase steps look the same.
Ref<ITask> VideoSpinHandler::createShowcase(ExtraTaskSource)
{
    return machine->create<VideoShowcaseTask, ITask>("SymbolsShowcaseTask");
}

Ref<IPayoutShoggleAnimationFactoryTask> VideoSpinHandler::createPayoutFactory()
{
    return machine->create<VideoPayoutFactory, IPayoutShoggleAnimationFactoryTask>("PayoutShoggleAnimationTaskFactory");
}

// Unlike the general version, this sorts wins into two groups: Medium and MediumPlus play the
// medium animation, and other scales the big one. That includes Low, so a frame step among the
// steps for low wins would play the big animation.
void VideoSpinHandler::playFrameAnimation()
{
    if (notifyAspect(machine.hook("playFrameAnimation")))
        return;
    auto winScale = currentSpinResult()->getWinScale();
    if (winScale == WinScale::Medium || winScale == WinScale::MediumPlus)
        MachineRoom::instance->frameAnimationManager->playOnMediumWin();
    else
        MachineRoom::instance->frameAnimationManager->playOnBigWin();
}
