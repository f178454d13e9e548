/*
 * Turns each log message into one line of text and collects the lines in a string, or throws
 * instead while told to fail.
 */
#pragma once

#include "platform/log/Log.h"

// A log that keeps its lines as text.
class LineKeeper : public Object, public virtual LogAppender {
    CLASS()
public:
    UNLISTED void append(LogLevel level, const Text& message, const Text& category) override
    {
        if (fails)
            throw Error("the disk is full");
        lines += nameOf(level).str() + " " + category.str() + ": " + message.str() + "\n";
    }
    std::string lines;
    bool fails = false;
};
