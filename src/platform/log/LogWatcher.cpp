/*
 * Keeps the watcher in an object that outlives all static ones.
 */
#include "platform/log/LogWatcher.h"

#include "platform/log/Log.h"

std::function<void(LogLevel, const Text&)>& logWatcher()
{
    static auto& watcher = *new std::function<void(LogLevel, const Text&)>;
    return watcher;
}
