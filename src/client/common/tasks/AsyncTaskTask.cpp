#include "common/tasks/AsyncTaskTask.h"

#include "common/utils/FunctionCaller.h"
#include "common/utils/SafeHooks.h"

void AsyncTaskTask::executeImpl(Ref<ExecutionContext>)
{
    if (notifyAspectSafely<"AsyncTaskTask.executeImpl">(this))
        return;
    if (_made.hasEndedSince(_creator.callbackOwner())) {
        dispatchComplete();
        return;
    }
    auto task = FunctionCaller::callFunction(_creator, _arguments).to<Ref<ITask>>();
    task->getCompleteSignal()->add({this, &AsyncTaskTask::dispatchComplete});
    task->getErrorSignal()->add({this, &AsyncTaskTask::dispatchError});
    if (notifyAspectSafely<"AsyncTaskTask.executeImpl.after">(this, task))
        return;
    task->execute();
}
