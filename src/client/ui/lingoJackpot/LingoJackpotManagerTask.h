#pragma once

#include "common/tasks/AbstractTask.h"

class ExecutionContext;
class TaskSequence;

// Shows what a spin has changed in the room's lingo jackpots, one after the other.
class LingoJackpotManagerTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<TaskSequence> _tasks;
};
