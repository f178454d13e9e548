/*
 * Compares a task's run number with the current one, and ties event listeners to the current run.
 */
#include "common/ApplicationExecution.h"

#include "common/ApplicationRestartSignal.h"
#include "common/tasks/AbstractTask.h"

bool ApplicationExecution::isTaskOutdated(Ref<ITask> task)
{
    return as<AbstractTask>(task)->applicationExecutionId() != id;
}

void ApplicationExecution::addEventListener(
    Ref<EventDispatcher> source, Text type, EventDispatcher::Listener listener, bool capture, int priority)
{
    source->addEventListener(type, listener, capture, priority);
    // Removal needs the same type, listener and capture flag as the registration, so the lambda
    // keeps all three.
    ApplicationRestartSignal::signal()->addOnce(
        source, [from = source, type, listener, capture] { from->removeEventListener(type, listener, capture); });
}
