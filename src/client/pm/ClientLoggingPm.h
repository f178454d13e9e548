#pragma once

#include "runtime/Runtime.h"

class ClientLoggingPm : public Object {
    CLASS()
public:
    // Puts a comment on the log that is streamed to the server, and opens it there.
    static void markLogFile(Text logFileId, Text comments);
};
