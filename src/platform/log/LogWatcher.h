#pragma once

#include "platform/log/Log.h"

#include <functional>

// This function, if it is set, is called with every line that is logged, whatever the appenders do. Used by tests.
std::function<void(LogLevel, const Text& message)>& logWatcher();
