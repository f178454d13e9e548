/*
 * Calls the creator when executed, then passes the created task's completion or error on as its
 * own.
 */
#include "common/tasks/AsyncTaskTask.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/FunctionCaller.h"

void AsyncTaskTask::executeImpl(Ref<ExecutionContext>)
{
    if (notifyAspect<"AsyncTaskTask.executeImpl">(this))
        return;
    // If the creator's owner has ended meanwhile, completes without calling it.
    if (_made.hasEndedSince(_creator.callbackOwner())) {
        dispatchComplete();
        return;
    }
    auto task = FunctionCaller::callFunction(_creator, _arguments).to<Ref<ITask>>();
    // Connected first, because the task may end inside execute().
    task->getCompleteSignal()->add(this, &AsyncTaskTask::dispatchComplete);
    task->getErrorSignal()->add(this, &AsyncTaskTask::dispatchError);
    if (notifyAspect<"AsyncTaskTask.executeImpl.after">(this, task))
        return;
    task->execute();
}
