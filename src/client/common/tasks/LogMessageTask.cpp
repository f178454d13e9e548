/*
 * Writes the message only if the category's level admits Debug, but completes in either case.
 */
#include "common/tasks/LogMessageTask.h"

#include "platform/log/Log.h"

void LogMessageTask::executeImpl(Ref<ExecutionContext>)
{
    Text category = _category.isNull() ? record().qualifiedName() : _category;
    if (LogLevel::Debug >= LogSetup::levelOf(category))
        LogSetup::write(LogLevel::Debug, category, _message);
    getCompleteSignal()->dispatch();
}
