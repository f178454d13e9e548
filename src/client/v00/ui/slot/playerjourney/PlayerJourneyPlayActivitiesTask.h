#pragma once

#include "common/tasks/NoOpTask.h"

// Plays the steps of the player's journey that a spin has brought.
// Not built yet: the steps; it never starts.
class PlayerJourneyPlayActivitiesTask : public NoOpTask {
    CLASS()
public:
    explicit PlayerJourneyPlayActivitiesTask(bool /*restoreMode*/ = false) {}
    bool wantsToStart(Ref<ExecutionContext> = nullptr) override { return false; }
};
