/*
 * Answers requests to show or hide the controls with an empty race that carries the caller's
 * signal.
 */
#include "v00/ui/slot/mobile/SlotMainStageMobile.h"

#include "common/tasks/TaskRace.h"

Ref<ITask> SlotMainStageMobile::createMainGameControlsVisibilityTask(bool, bool, Ref<Signal<>> completeSignal)
{
    auto nothing = make<TaskRace>();
    if (completeSignal)
        nothing->setCompleteSignal(completeSignal);
    return nothing;
}
