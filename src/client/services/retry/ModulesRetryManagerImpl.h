#pragma once

#include "common/retry/RetryManager.h"

class RetrySession;

// Keeps the retry sessions, and is reached through the shared map.
class ModulesRetryManagerImpl : public Object, public virtual IRetryManager {
    CLASS()
public:
    static constexpr int MINUTE_2 = 120000;

    void init();

    int createRetrySession(Ref<RetryType> type, Text name, RetryCallback callback = nullptr) override;
    bool registerToSession(int retryId, Text name, RetryCallback callback) override;
    // The session ends with its last member.
    void unregisterFromSession(int retryId, RetryCallback callback) override;
    void destroyRetrySession(int retryId) override;
    void onNetworkError(int retryId, Text name) override;

    // Tells the analysts of sessions in which nothing happens any longer.
    void onTick();

private:
    Ref<RetrySession> find(int retryId) const;

    Ref<List<Ref<RetrySession>>> _sessions;
    int _lastIdleCheck = 0;
};
