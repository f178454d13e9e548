#include "common/ApplicationExecution.h"

#include "common/tasks/AbstractTask.h"

bool ApplicationExecution::isTaskOutdated(Ref<ITask> task)
{
    return as<AbstractTask>(task)->applicationExecutionId() != id;
}
