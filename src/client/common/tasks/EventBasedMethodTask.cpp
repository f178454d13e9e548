/*
 * Listens for an event, calls the function, and completes when the event arrives, which may be
 * during the call itself.
 */
#include "common/tasks/EventBasedMethodTask.h"

#include "common/utils/FunctionCaller.h"

EventBasedMethodTask::EventBasedMethodTask(
    Ref<EventDispatcher> dispatcher, Text eventType, AnyFunction function, Ref<Array> arguments)
    : _dispatcher(std::move(dispatcher)), _eventType(std::move(eventType)), _function(std::move(function)),
      _arguments(std::move(arguments))
{
}

void EventBasedMethodTask::executeImpl(Ref<ExecutionContext>)
{
    // If the function's owner has ended since this task was made, the call is skipped, but the
    // group can still go on.
    if (_made.hasEndedSince(_function.callbackOwner())) {
        dispatchComplete();
        return;
    }
    // Listen before the call, because the function may dispatch the event itself.
    if (!_eventType.isNull())
        _dispatcher->addEventListener(_eventType, {this, &EventBasedMethodTask::onEvent});
    FunctionCaller::callFunction(_function, _arguments);
    // Without an event type there is nothing to wait for, and the dispatcher isn't used.
    if (_eventType.isNull())
        dispatchComplete();
}

void EventBasedMethodTask::onEvent()
{
    // Removes the listener, so only the first event counts.
    cancel();
    dispatchComplete();
}

void EventBasedMethodTask::cancel()
{
    if (!_eventType.isNull())
        _dispatcher->removeEventListener(_eventType, {this, &EventBasedMethodTask::onEvent});
}

Text EventBasedMethodTask::description()
{
    return toString() + ": dispatcher=" + Value(_dispatcher).toText() + "   event=" + _eventType;
}
