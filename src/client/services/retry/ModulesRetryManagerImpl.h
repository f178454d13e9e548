#pragma once

#include "common/retry/RetryManager.h"

class RetrySession;

// Manages the retry sessions: groups of server calls and downloads that are repeated or cancelled together after a
// network failure. Other code reaches this class through the SharedMap.
class ModulesRetryManagerImpl : public Object, public virtual IRetryManager {
    CLASS()
public:
    static constexpr int MINUTE_2 = 120000;

    void init();

    int createRetrySession(Ref<RetryType> type, Text name, RetryCallback callback = nullptr) override;
    bool registerToSession(int retryId, Text name, RetryCallback callback) override;
    // Removes the member with this callback from the session. The session ends when its last member has left.
    void unregisterFromSession(int retryId, RetryCallback callback) override;
    void destroyRetrySession(int retryId) override;
    void onNetworkError(int retryId, Text name) override;

    // Reports sessions that have been inactive for a long time to the analysts. Called regularly.
    void onTick();

private:
    Ref<RetrySession> find(int retryId) const;

    Ref<List<Ref<RetrySession>>> _sessions;
    int _lastIdleCheck = 0;
};
