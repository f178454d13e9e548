#pragma once

#include "common/tasks/NoOpTask.h"

// Shows the rewards of fire jackpots that a spin has won.
// Not built yet: their show; it never starts.
class FireJackpotWinTask : public NoOpTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> = nullptr) override { return false; }
};
