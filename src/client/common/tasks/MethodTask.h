#pragma once

#include "common/tasks/AbstractTask.h"

// Calls a function as a step of a group. An asynchronous one gets the complete signal of the task as its first
// argument, and ends the step by dispatching it. The step is passed over when the callbacks of its owner have ended.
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
