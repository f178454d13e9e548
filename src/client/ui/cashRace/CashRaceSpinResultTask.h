#pragma once

#include "common/tasks/AbstractTask.h"

// Updates all cash race views to the model's games after a spin or a poll, then schedules the next poll.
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
