#pragma once

#include "common/tasks/AbstractTask.h"
#include "platform/events/EventDispatcher.h"

// Calls a function, and completes at the next event of this type, or at once if the type is null.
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
