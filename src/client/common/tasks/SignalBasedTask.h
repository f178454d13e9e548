#pragma once

#include "common/tasks/AbstractTask.h"

// Waits for a signal: completes the next time that the signal is dispatched.
class SignalBasedTask : public AbstractTask {
    CLASS()
public:
    explicit SignalBasedTask(Ref<SignalBase> signal) : _signal(std::move(signal)) {}

    void cancel() override { _signal->remove(listener()); }

protected:
    void executeImpl(Ref<ExecutionContext>) override { _signal->addOnce(listener()); }

private:
    AnyFunction listener() { return {this, &SignalBasedTask::dispatchComplete}; }

    Ref<SignalBase> _signal;
};
