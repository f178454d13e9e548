#pragma once

#include "common/tasks/AbstractTask.h"

// Lets the player collect the coins that wait in the reward clubs, one club after the other. Always completes.
class RewardClubCoinsPerkPopupsTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
