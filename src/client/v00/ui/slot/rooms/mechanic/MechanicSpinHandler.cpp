/*
 * Chooses how a win is presented on machines with mechanical reels: how long the amount counts up,
 * and which tasks animate the win. The methods of MechanicSpinHandler build generic tasks and hand
 * them an ExtraTaskSource, through which a machine adds its own animation. DrumSpinHandler has its
 * tasks created by the machine instead.
 */
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"

#include "common/tasks/TaskRace.h"
#include "data/slot/SpinData.h"
#include "data/slot/WinScale.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/shared/MachinePresentations.h"
#include "v00/ui/slot/win/BigWinAnimationTask.h"

double MechanicSpinHandler::findWinTickupDuration()
{
    // The hook below is reached only on machines that tick up quickly, so scripts can't replace
    // the duration here for the others.
    if (!machine->ticksUpQuickly)
        return MachineRegularSpinHandler::findWinTickupDuration();
    if (auto replaced = notifyAspect<double>(machine.hook("findWinTickupDuration")))
        return *replaced;
    // It goes by all that the spin has won. With its respins that can be big, though this result isn't.
    auto scale = mainGameSpinData()->getWinScale();
    if (scale->isBigOrAbove())
        return 3;
    return scale == WinScale::None ? 0.01 : scale == WinScale::Low ? 0.5 : 1.1;
}

Ref<ITask> MechanicSpinHandler::createBigWin() { return make<GenericWinAnimationTask_Mechanic>(); }

Ref<ITask> MechanicSpinHandler::createShowcase(ExtraTaskSource extraTask)
{
    return make<GenericSymbolsShowcaseTask_Mechanic>(extraTask);
}

Ref<IPayoutShoggleAnimationFactoryTask> MechanicSpinHandler::createPayoutFactory()
{
    // Without paylines to show, the factory gets null for them but still receives the machine's
    // extra tasks.
    return make<PayoutShoggleAnimationTaskFactory_GenericMechanical>(
        machine->showsLinesOfPayouts ? MachineRoom::instance->neonPaylines : nullptr, extraTaskSource());
}

Ref<ITask> MechanicSpinHandler::raceWithFrameAnimation(Ref<ITask> winTask)
{
    // Scripts know it by this name in every machine.
    auto race = make<TaskRace>("RegularSpinHandlerZavuvUze.getAAA.race");
    race->appendMethod({this, &MechanicSpinHandler::playFrameAnimation});
    race->appendTask(winTask);
    return race;
}

Ref<ITask> DrumSpinHandler::createShowcase(ExtraTaskSource)
{
    // The extra task source is dropped, so an animation offered through extraTaskSource() doesn't
    // reach this showcase.
    return machine->create<DrumShowcaseTask, ITask>("SymbolsShowcaseTask");
}

Ref<IPayoutShoggleAnimationFactoryTask> DrumSpinHandler::createPayoutFactory()
{
    return machine->create<DrumPayoutFactory, IPayoutShoggleAnimationFactoryTask>("PayoutShoggleAnimationTaskFactory");
}
