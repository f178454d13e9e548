#pragma once

#include "runtime/Runtime.h"

// How the device reaches the server, which is told the name.
class ConnectionType : public Enum {
    CLASS()
public:
    static Constant<ConnectionType> wifi, cellular, unknown, wired;
};
