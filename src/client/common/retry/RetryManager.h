#pragma once

#include "common/utils/HashMap.h"

// How a retry session decides after a network failure: it asks the player, or repeats by itself.
class RetryType : public Enum {
    CLASS()
public:
    static Constant<RetryType> Prompt, PromptWithCancel, Automatic, AutomaticCancel;

    static Ref<RetryType> fromName(Text name);
};

// What a session tells its members after a failure: either to repeat their work, or to give up.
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

// Keeps the retry sessions: each joins the server calls, downloads and tasks of one action of the player.
class IRetryManager : public Interface {
    INTERFACE()
    // The id of the new session; 0 when there is none.
    virtual int createRetrySession(Ref<RetryType> type, Text name, RetryCallback callback = nullptr) = 0;
    // Returns false if the session has ended: then nobody would answer the member's errors.
    virtual bool registerToSession(int retryId, Text name, RetryCallback callback) = 0;
    virtual void unregisterFromSession(int retryId, RetryCallback callback) = 0;
    virtual void destroyRetrySession(int retryId) = 0;
    virtual void onNetworkError(int retryId, Text name) = 0;
};

// The way to the installed keeper. Without one there are no sessions, and nothing happens.
class RetryManager : public Object {
    CLASS()
public:
    static inline Ref<IRetryManager> instance;

    // Every server connection fails at once.
    static inline bool networkDisabled = false;
    // Cached files are removed before they are downloaded.
    static inline bool forceDownload = false;
    static inline bool featureActive = true;
    // Server calls and package tasks without a session make an automatic one of their own.
    static inline bool registerDefaultRetry = false;

    static int createRetrySession(Ref<RetryType> type, Text name, RetryCallback callback = nullptr);
    static bool registerToSession(int retryId, Text name, RetryCallback callback);
    static void unregisterFromSession(int retryId, RetryCallback callback);
    static void destroyRetrySession(int retryId);
    static void onNetworkError(int retryId, Text name);
};
