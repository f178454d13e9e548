#pragma once

#include "common/tasks/NoOpTask.h"

// Lets the stars of a spin fly to the jackpot.
// Not built yet: their flight; it never starts.
class RaraJackpotSendStarsToJackpotTask : public NoOpTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> = nullptr) override { return false; }
};
