#pragma once

#include "common/tasks/NoOpTask.h"

// Shows what a spin did for the room's lingo jackpots.
// Not built yet: their show; it never starts.
class LingoJackpotManagerTask : public NoOpTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> = nullptr) override { return false; }
};
