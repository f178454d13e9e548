/*
 * Adds the cheering figures to a win by racing their clip against the frame animation, and a
 * jackpot step to spins without a win.
 */
#include "v00/ui/slot/rooms/mechanic/ChiliMachines.h"

#include "common/tasks/ITask.h"
#include "common/tasks/TaskSequence.h"

Ref<ITask> ChiliPayoutHelper::getWinTask()
{
    auto tasks = make<TaskSequence>();
    tasks->appendClipPlay(_clip, "#Win", false);
    return tasks;
}

void ChiliRoom::init()
{
    MechanicRoom::init();
    chiliPayoutHelper = make<ChiliPayoutHelper>(findStageClip("cheerers"));
}

Ref<ITask> ChiliSpinHandler::getAdditionalTasks()
{
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("getAdditionalTasks")))
        return *replaced;
    // Needs the open room to be a ChiliRoom whose init() has run, since that creates the helper.
    return raceWithFrameAnimation(as<ChiliRoom>(MechanicRoom::instance)->chiliPayoutHelper->getWinTask());
}

void ChiliSpinHandler::appendOwnNoWinSteps(Ref<TaskSequence> tasks)
{
    tasks->appendMethod({this, &ChiliSpinHandler::playJackpotSymbols});
}
