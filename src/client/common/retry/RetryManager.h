#pragma once

#include "common/utils/HashMap.h"

// What happens when a server call or download in a retry session fails: either the player is asked whether to try
// again, or it is repeated automatically.
class RetryType : public Enum {
    CLASS()
public:
    static Constant<RetryType> Prompt, PromptWithCancel, Automatic, AutomaticCancel;

    static Ref<RetryType> fromName(Text name);
};

// What a retry session decides after a failure: its server calls and downloads are either repeated or given up.
class RetryResponse : public Object {
    CLASS()
public:
    static Ref<RetryResponse> createRetry(Ref<HashMap> data = nullptr) { return make<RetryResponse>(true, data); }
    static Ref<RetryResponse> createCancel(Ref<HashMap> data = nullptr) { return make<RetryResponse>(false, data); }

    explicit RetryResponse(bool retry = true, Ref<HashMap> data = nullptr)
        : retry(retry), cancel(!retry), data(std::move(data))
    {
    }

    const bool retry;
    const bool cancel;
    const Ref<HashMap> data;
};

using RetryCallback = Function<void(Ref<RetryResponse>)>;

// Manages retry sessions. A session combines the server calls, downloads and tasks of one action of the player, so that
// they fail and are repeated together.
class IRetryManager : public Interface {
    INTERFACE()
    // Begins a retry session, and returns its id. Returns 0 if no session was created.
    virtual int createRetrySession(Ref<RetryType> type, Text name, RetryCallback callback = nullptr) = 0;
    // Adds a member, such as a server call, to a retry session. Returns false if the session has ended; it then won't
    // handle the member's errors.
    virtual bool registerToSession(int retryId, Text name, RetryCallback callback) = 0;
    virtual void unregisterFromSession(int retryId, RetryCallback callback) = 0;
    virtual void destroyRetrySession(int retryId) = 0;
    virtual void onNetworkError(int retryId, Text name) = 0;
};

// Gives access to the installed IRetryManager. If there is none, these functions do nothing.
class RetryManager : public Object {
    CLASS()
public:
    static inline Ref<IRetryManager> instance;

    // If true, every connection to the server fails at once. For testers.
    static inline bool networkDisabled = false;
    // If true, files are removed from the cache before they are downloaded.
    static inline bool forceDownload = false;
    static inline bool featureActive = true;
    // If true, each server call or package download that belongs to no retry session creates one of its own, which
    // repeats it automatically.
    static inline bool registerDefaultRetry = false;

    static int createRetrySession(Ref<RetryType> type, Text name, RetryCallback callback = nullptr);
    static bool registerToSession(int retryId, Text name, RetryCallback callback);
    static void unregisterFromSession(int retryId, RetryCallback callback);
    static void destroyRetrySession(int retryId);
    static void onNetworkError(int retryId, Text name);
};
