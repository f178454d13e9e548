/*
 * Keeps small values in a LocalStore, which is opened at the first access and kept until close().
 * Reads and writes call store() inside their try block, so a failure to open is handled like a
 * failed access: a write is lost, read() returns the default, and hasValue() returns false.
 */
#include "common/persistent/HostCookie.h"

#include "platform/log/Log.h"
#include "platform/store/LocalStore.h"

static constinit Log logger(HostCookie::record);

Ref<LocalStore> HostCookie::store()
{
    if (!_store)
        _store = LocalStore::open(_cookieId, _path);
    return _store;
}

void HostCookie::write(Text key, Value value)
{
    try {
        store()->set(key, value);
    } catch (const std::exception& error) {
        logger.error("Failed to write host cookie: {0}, {1} {2}", key, value, Error::from(error).stackText());
    }
}

Value HostCookie::read(Text key, Value defaultValue)
{
    try {
        Value value = store()->get(key);
        // A stored null counts as missing, which agrees with hasValue().
        return value.isNull() ? defaultValue : value;
    } catch (const std::exception& error) {
        logger.error("Failed to read host cookie: {0} {1}", key, Error::from(error).stackText());
        return defaultValue;
    }
}

bool HostCookie::hasValue(Text key)
{
    try {
        return !store()->get(key).isNull();
    } catch (const std::exception& error) {
        logger.error("Failed to call hasValue. host cookie: {0} {1}", key, Error::from(error).stackText());
        return false;
    }
}

void HostCookie::close()
{
    // Empty the member first, so that the next access opens the store again. Without an open
    // store, nothing happens.
    if (auto store = std::exchange(_store, nullptr))
        store->close();
}

void HostCookie::reset()
{
    try {
        store()->clear();
    } catch (const std::exception& error) {
        logger.error("Failed to reset host cookie: {0}", Error::from(error).stackText());
    }
}
