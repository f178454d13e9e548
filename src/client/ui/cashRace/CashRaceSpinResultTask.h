#pragma once

#include "common/tasks/NoOpTask.h"

// Shows what a spin did for the cash race.
// Not built yet: its show; it never starts.
class CashRaceSpinResultTask : public NoOpTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> = nullptr) override { return false; }
};
