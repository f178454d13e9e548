#pragma once

#include "common/tasks/AbstractTask.h"

// Runs a task that is only created when its turn comes.
class AsyncTaskTask : public AbstractTask {
    CLASS()
public:
    // `creator` returns the task to run.
    explicit AsyncTaskTask(AnyFunction creator, Ref<Array> arguments = nullptr)
        : _creator(std::move(creator)), _arguments(std::move(arguments))
    {
    }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    AnyFunction _creator;
    CallbackMoment _made;
    Ref<Array> _arguments;
};
