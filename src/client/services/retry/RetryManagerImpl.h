#pragma once

#include "common/retry/RetryManager.h"

// Passes all calls on to ModulesRetryManagerImpl, which manages the retry sessions. Before the modules have started,
// there are no sessions.
class RetryManagerImpl : public Object, public virtual IRetryManager {
    CLASS()
public:
    int createRetrySession(Ref<RetryType> type, Text name, RetryCallback callback = nullptr) override;
    bool registerToSession(int retryId, Text name, RetryCallback callback) override;
    void unregisterFromSession(int retryId, RetryCallback callback) override;
    void destroyRetrySession(int retryId) override;
    void onNetworkError(int retryId, Text name) override;
};
