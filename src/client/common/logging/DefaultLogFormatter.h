#pragma once

#include "platform/log/Log.h"

// Formats a line of the log, without the line break.
class LogEventFormatter : public Interface {
    INTERFACE()
    UNLISTED virtual Text format(LogLevel level, const Text& message, const Text& category) = 0;
};

// Formats lines such as "2021/08/03 13:42:15.007  [INFO] SpinButton - clicked", and removes secrets from them.
class DefaultLogFormatter : public Object, public virtual LogEventFormatter {
    CLASS()
public:
    UNLISTED Text format(LogLevel level, const Text& message, const Text& category) override;

    Text fieldSeparator = " ";
    bool includeDate = true;
    bool includeTime = true;
    bool includeLevel = true;
    bool includeCategory = true;
};
