#pragma once

#include "platform/log/Log.h"

#include <functional>

// Hears every line that is logged, whatever becomes of the appenders. There is none at first.
std::function<void(LogLevel, const Text& message)>& logWatcher();
