#pragma once

#include "common/tasks/AbstractTask.h"

// Calls a function as a step of a group. An asynchronous function gets the task's complete signal as its first
// argument, and has to dispatch it to end the step. The function isn't called if endCallbacks() was called for its
// owner.
class MethodTask : public AbstractTask {
    CLASS()
public:
    MethodTask(Text name, AnyFunction function, Ref<Array> arguments, bool isAsync);
    static Ref<MethodTask> create(AnyFunction function, Ref<Array> arguments = nullptr);
    static Ref<MethodTask> createAsync(AnyFunction function, Ref<Array> arguments);

    Text description() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Text _name;
    AnyFunction _function;
    Ref<Array> _arguments;
    bool _isAsync;
    CallbackMoment _made;
};
