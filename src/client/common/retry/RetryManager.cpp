/*
 * Finds retry types by name, and passes session calls on to the installed manager. Without one,
 * callers get the id 0 or false, which tells them that no session handles their errors.
 */
#include "common/retry/RetryManager.h"

Ref<RetryType> RetryType::fromName(Text name)
{
    // The names must match exactly, including case. An unknown name throws, so callers never get
    // null.
    for (auto type : constantsOf<RetryType>())
        if (type->name() == name)
            return type;
    throw Error("Couldn't find RetryType from name: " + name);
}

int RetryManager::createRetrySession(Ref<RetryType> type, Text name, RetryCallback callback)
{
    return instance ? instance->createRetrySession(type, name, callback) : 0;
}

bool RetryManager::registerToSession(int retryId, Text name, RetryCallback callback)
{
    return instance && instance->registerToSession(retryId, name, callback);
}

void RetryManager::unregisterFromSession(int retryId, RetryCallback callback)
{
    if (instance)
        instance->unregisterFromSession(retryId, callback);
}

void RetryManager::destroyRetrySession(int retryId)
{
    if (instance)
        instance->destroyRetrySession(retryId);
}

void RetryManager::onNetworkError(int retryId, Text name)
{
    if (instance)
        instance->onNetworkError(retryId, name);
}
