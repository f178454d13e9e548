#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"

#include "GameProperties.h"
#include "Platform.h"
#include "common/tasks/TaskRace.h"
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
#include "v00/ui/slot/win/BigWinAnimationTask.h"

Ref<TaskSequence> MechanicSpinHandler::createSequence(bool isNamed, const char* operation) const
{
    return make<TaskSequence>(isNamed ? machine.className() + "." + operation + ".tasks" : nullptr);
}

Ref<TaskSequence> MechanicSpinHandler::createNonCancellableTasks()
{
    auto tasks = createSequence(machine->namedSequences.nonCancellable, "createNonCancellableTasks");
    addGameFeaturesTasks(tasks);
    tasks->appendTask(createMatchBoosterTask());
    // Without its show, the player still has the jackpots and the new level.
    Ref<ITask> feature;
    turn([&] { feature = createFeatureTask(); });
    if (feature)
        tasks->appendTask(feature);
    tasks->appendTask(createLevelUpTask());
    return tasks;
}

Ref<TaskSequence> MechanicSpinHandler::createNoWinTaskSequence()
{
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(machine.hook("createNoWinTaskSequence")))
        return *replaced;
    auto tasks = createSequence(machine->namedSequences.noWin, "createNoWinTaskSequence");
    appendOwnNoWinSteps(tasks);
    tasks->appendAsyncMethod({this, &MechanicSpinHandler::updateMessageAreaOnNoWin});
    return tasks;
}

Ref<TaskSequence> MechanicSpinHandler::createWinTaskSequence()
{
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(machine.hook("createWinTaskSequence")))
        return *replaced;
    auto tasks = createSequence(machine->namedSequences.win, "createWinTaskSequence");
    appendOwnWinSteps(tasks);
    for (auto step : machine->anyWin)
        appendWinStep(tasks, step);
    if (auto scale = scaleOfWinSteps(); scale != WinScale::None)
        for (auto step : scale->isBigOrAbove() ? machine->bigWin
                : scale == WinScale::Low       ? machine->lowWin
                                               : machine->mediumWin)
            appendWinStep(tasks, step);

    bool loops = !isDuringMatch() && (machine->cyclesPayoutsBeforeRespin || !mainGameSpinData()->respinRequired);
    tasks->appendTask(make<PayoutShoggleTask>(currentSpinResult(), loops, createPayoutFactory()));
    return tasks;
}

Ref<WinScale> MechanicSpinHandler::scaleOfWinSteps() { return currentSpinResult()->getWinScale(); }

void MechanicSpinHandler::appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step)
{
    auto call = [&](void (MechanicSpinHandler::*operation)()) { tasks->appendMethod({this, operation}); };
    switch (step) {
        using enum MachineSpec::Step;
    case ShowDoubleUp: return call(&MechanicSpinHandler::showDoubleUpButton);
    case HijackSpinButton: return call(&MechanicSpinHandler::hijackSpinButton);
    case DisableSpinButton: return call(&MechanicSpinHandler::disableSpinButtonByWinScale);
    case TitleAnimation: return call(&MechanicSpinHandler::playTitleAnimation);
    case FrameAnimation: return call(&MechanicSpinHandler::playFrameAnimation);
    case Dimmer: return call(&MechanicSpinHandler::showDimmer);
    case TickUp: return call(&MechanicSpinHandler::tickupSlotViewsWithWinAmount);
    case ShowAmount: return call(&MechanicSpinHandler::updateSlotViewsWithWinAmount);
    case WinSound: tasks->appendMethod({this, &MechanicSpinHandler::playSoundByWinScale}, {true}); return;
    case MessageAreaAnimation:
        tasks->appendMethod({this, &MechanicSpinHandler::playMessageAreaAnimation}, {true});
        return;
    case Showcase:
    case ShowcaseWithExtraTask:
        tasks->appendTask(createShowcase(step == Showcase ? nullptr : extraTaskSource()));
        return;
    case BigWin:
    case BigWinInLandscape:
        if (step == BigWin || slotPm->room()->isLandscape())
            tasks->appendTask(make<GenericWinAnimationTask_Mechanic>());
        return;
    case Own:
    case OwnEnd: throw Error(machine.className() + " has no step of its own for a win");
    }
}

Ref<ITask> MechanicSpinHandler::raceWithFrameAnimation(Ref<ITask> winTask)
{
    // Scripts know it by this name in every machine.
    auto race = make<TaskRace>("RegularSpinHandlerZavuvUze.getAAA.race");
    race->appendMethod({this, &MechanicSpinHandler::playFrameAnimation});
    race->appendTask(winTask);
    return race;
}

Ref<ITask> MechanicSpinHandler::createShowcase(ExtraTaskSource extraTask)
{
    return make<GenericSymbolsShowcaseTask_Mechanic>(extraTask);
}

Ref<IPayoutShoggleAnimationFactoryTask> MechanicSpinHandler::createPayoutFactory()
{
    return make<PayoutShoggleAnimationTaskFactory_GenericMechanical>(
        machine->showsLinesOfPayouts ? MechanicRoom::instance->neonPaylines : nullptr, extraTaskSource());
}

double MechanicSpinHandler::findWinTickupDuration()
{
    if (!machine->ticksUpQuickly)
        return RegularSpinHandlerBase::findWinTickupDuration();
    if (auto replaced = notifyAspect<double>(machine.hook("findWinTickupDuration")))
        return *replaced;
    // Of all that the spin has won: with its respins that can be big, though this result is not.
    auto scale = mainGameSpinData()->getWinScale();
    if (scale->isBigOrAbove())
        return 3;
    return scale == WinScale::None ? 0.01 : scale == WinScale::Low ? 0.5 : 1.1;
}

void MechanicSpinHandler::playTitleAnimation()
{
    if (notifyAspect(machine.hook("playTitleAnimation")) || !GameProperties::getPlatform()->isCanvasOrWindows())
        return;
    if (auto title = slotMainStage()->slotTitle(); title && title->mainGame())
        title->mainGame()->gotoAndPlayIfExists("#OnMediumWin");
}

void MechanicSpinHandler::playFrameAnimation()
{
    if (notifyAspect(machine.hook("playFrameAnimation")))
        return;
    MechanicRoom::instance->frameAnimationManager->playAnimationByWinScale(currentSpinResult()->getWinScale());
}

void MechanicSpinHandler::showDimmer()
{
    if (notifyAspect(machine.hook("showDimmer")))
        return;
    slotReelsManager->installDimmer();
}
