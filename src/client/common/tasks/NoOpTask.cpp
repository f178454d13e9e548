#include "common/tasks/NoOpTask.h"

#include "common/utils/TimeoutHelper.h"

void NoOpTask::executeImpl(Ref<ExecutionContext>)
{
    if (_delay == 0)
        dispatchComplete();
    else
        _timeoutId = TimeoutHelper::invokeLater({this, &NoOpTask::dispatchComplete}, _delay);
}

void NoOpTask::cancel() { TimeoutHelper::clearTimeoutById(_timeoutId); }
