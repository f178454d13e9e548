#pragma once

#include "common/tasks/AbstractTask.h"
#include "platform/events/EventDispatcher.h"

// Calls a function, and completes when an object next dispatches an event of a given type. If the type is null,
// completes at once.
class EventBasedMethodTask : public AbstractTask {
    CLASS()
public:
    EventBasedMethodTask(
        Ref<EventDispatcher> dispatcher, Text eventType, AnyFunction function, Ref<Array> arguments = nullptr);

    void cancel() override;
    Text description() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onEvent();

    Ref<EventDispatcher> _dispatcher;
    Text _eventType;
    AnyFunction _function;
    CallbackMoment _made;
    Ref<Array> _arguments;
};
