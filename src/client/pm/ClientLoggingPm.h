#pragma once

#include "runtime/Runtime.h"

// Lets testers mark places in the log.
class ClientLoggingPm : public Object {
    CLASS()
public:
    // Adds a comment to the log that is streamed to the server, and opens the log in the browser.
    static void markLogFile(Text logFileId, Text comments);
};
