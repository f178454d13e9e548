#pragma once

#include "runtime/Runtime.h"

// Sends the log to the server while the program runs, for players whom the server wants to watch.
// Not built yet: the sending.
class RealTimeLogger : public Object {
    CLASS()
public:
    virtual void start(double) {}
    virtual void destroy() {}
    PROPERTY virtual Text logFileId() { return nullptr; }
};
