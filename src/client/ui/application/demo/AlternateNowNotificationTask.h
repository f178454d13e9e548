#pragma once

#include "common/tasks/AbstractTask.h"

// Reminds a tester that the server uses another date than today's.
class AlternateNowNotificationTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
