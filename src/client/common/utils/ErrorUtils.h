#pragma once

#include "runtime/Runtime.h"

class Log;

// The texts of errors that were caused by others, or only logged.
class ErrorUtils : public Object {
    CLASS()
public:
    // An error to throw, whose message holds that of the cause and its calls.
    static Error createNestedError(Text message, Error cause, bool log = true);
    // Logs the message and, if there is an error, what it says. Nothing without a logger.
    static void logError(Log* logger, Text message, const Error* error = nullptr);
    static Text getCurrentStackTrace();
};
