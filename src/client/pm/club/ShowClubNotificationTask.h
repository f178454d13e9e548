#pragma once

#include "common/tasks/AbstractTask.h"

// Shows the next club notification for a moment, if no popup is open. The task doesn't wait until it has disappeared.
class ShowClubNotificationTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
