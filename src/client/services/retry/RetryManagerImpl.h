#pragma once

#include "common/retry/RetryManager.h"

// Passes all calls to the manager of the retry sessions, which belongs to the modules. There are no sessions before the
// modules have started.
class RetryManagerImpl : public Object, public virtual IRetryManager {
    CLASS()
public:
    int createRetrySession(Ref<RetryType> type, Text name, RetryCallback callback = nullptr) override;
    bool registerToSession(int retryId, Text name, RetryCallback callback) override;
    void unregisterFromSession(int retryId, RetryCallback callback) override;
    void destroyRetrySession(int retryId) override;
    void onNetworkError(int retryId, Text name) override;
};
