#pragma once

#include "common/tasks/AbstractTask.h"

// Brings all views to the model's games, after a spin or a poll, and asks for the next poll.
class CashRaceSpinResultTask : public AbstractTask {
    CLASS()
public:
    bool sourceIsSpin = true;

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onViewUpdated();

    int _updatesLeft = 0;
};
