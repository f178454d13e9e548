#pragma once

#include "common/tasks/AbstractTask.h"

class ExecutionContext;
class RateUsPopup;

// Asks the player for a rating, and opens the store if the player agrees.
class RateUsTask : public AbstractTask {
    CLASS()
public:
    // Returns a task that asks the player, or null if this is not the time to ask.
    static Ref<RateUsTask> getTask();

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onAnswered(Ref<RateUsPopup> popup);
};
