#pragma once

#include "common/tasks/AbstractTask.h"

// Shows the club's oldest news for a moment, when no popup is in the way. Nobody waits until it has gone.
class ShowClubNotificationTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
