/*
 * Turns each retry call into a SharedMap call named after the method, such as
 * "ModulesRetryManagerImpl.onNetworkError", and converts the result back to a C++ type.
 */
#include "services/retry/RetryManagerImpl.h"

#include "starpak/definition/starscript/SharedMap.h"

// The operation is plain text, so renaming a method here doesn't rename the function that it
// reaches.
template <class... T> static Value invoke(const char* operation, const T&... arguments)
{
    return SharedMap::invoke(Text("ModulesRetryManagerImpl.") + operation, arrayOf(arguments...));
}

int RetryManagerImpl::createRetrySession(Ref<RetryType> type, Text name, RetryCallback callback)
{
    return invoke("createRetrySession", type, name, callback).toInt();
}

bool RetryManagerImpl::registerToSession(int retryId, Text name, RetryCallback callback)
{
    // A null result counts as registered. The caller gets false only for a result that converts to
    // false.
    Value isThere = invoke("registerToSession", retryId, name, callback);
    // A script that replaces this function can return nothing.
    return isThere.isNull() || isThere.toBoolean();
}

void RetryManagerImpl::unregisterFromSession(int retryId, RetryCallback callback)
{
    invoke("unregisterFromSession", retryId, callback);
}

void RetryManagerImpl::destroyRetrySession(int retryId) { invoke("destroyRetrySession", retryId); }
void RetryManagerImpl::onNetworkError(int retryId, Text name) { invoke("onNetworkError", retryId, name); }
