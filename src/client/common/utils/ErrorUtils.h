#pragma once

#include "runtime/Runtime.h"

class Log;

// Creates and logs errors that were caused by other errors.
class ErrorUtils : public Object {
    CLASS()
public:
    // Returns an error for the caller to throw. Its message contains that of the cause and its stack trace.
    static Error createNestedError(Text message, Error cause, bool log = true);
    // Logs the message, and the error's message and stack trace if there is one. Does nothing if the logger is null.
    static void logError(Log* logger, Text message, const Error* error = nullptr);
    static Text getCurrentStackTrace();
};
