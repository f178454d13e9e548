/*
 * Prepares the panel's animation while the steps of a win are collected, and starts it when the
 * sequence reaches the machine's own step.
 */
#include "v00/ui/slot/rooms/zivavavavaduvire/RegularSpinHandlerZivavAVavaDuvire.h"

#include "common/tasks/TaskSequence.h"
#include "data/slot/SpinResult.h"
#include "data/slot/WinScale.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/controls/LedPanelView.h"

void RegularSpinHandlerZivavAVavaDuvire::appendOwnWinSteps(Ref<TaskSequence>)
{
    auto result = currentSpinResult();
    _ledTask = slotMainStage()->ledPanelView()->getWinAnimationTaskByWinScale(result->getWinScale(), result->winAmount);
}

void RegularSpinHandlerZivavAVavaDuvire::appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step)
{
    // Needs appendOwnWinSteps to have run before. The exchange hands the task to the step and
    // empties the member; the step only starts the task.
    if (step == MachineSpec::Own)
        tasks->appendMethod({this, [task = std::exchange(_ledTask, nullptr)] { task->execute(); }});
    else
        MechanicSpinHandler::appendWinStep(tasks, step);
}
