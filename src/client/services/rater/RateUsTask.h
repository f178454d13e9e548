#pragma once

#include "common/tasks/AbstractTask.h"

class ExecutionContext;
class RateUsPopup;

// Asks the player for a rating, and opens the store for one who agrees.
class RateUsTask : public AbstractTask {
    CLASS()
public:
    // Null when it is not due.
    static Ref<RateUsTask> getTask();

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onAnswered(Ref<RateUsPopup> popup);
};
