#pragma once

#include "common/tasks/AbstractTask.h"

// Waits for some time, or completes at once if the delay is 0. With a name, it marks a place in a group.
class NoOpTask : public AbstractTask {
    CLASS()
public:
    // Creates a task that completes after this delay, which is in milliseconds.
    explicit NoOpTask(double delayMs = 0) : _delayMs(delayMs) {}

    PROPERTY const Text& name() const { return _name; }
    PROPERTY void setName(Text name) { _name = std::move(name); }

    void cancel() override;
    Text description() override { return toString() + ": delay=" + _delayMs; }
    bool isLoadingSuccess() const { return true; }
    Text getFailureText() const { return ""; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    double _delayMs;
    unsigned _timeoutId = 0;
    Text _name;
};
