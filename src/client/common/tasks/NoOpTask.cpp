/*
 * Completes within the call if the delay is 0, otherwise from a timer whose id is kept for
 * cancel().
 */
#include "common/tasks/NoOpTask.h"

#include "common/utils/TimeoutHelper.h"

void NoOpTask::executeImpl(Ref<ExecutionContext>)
{
    if (_delayMs == 0)
        dispatchComplete();
    else
        _timeoutId = TimeoutHelper::invokeLater({this, &NoOpTask::dispatchComplete}, _delayMs);
}

void NoOpTask::cancel() { TimeoutHelper::clearTimeoutById(_timeoutId); }
