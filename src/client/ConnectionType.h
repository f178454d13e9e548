#pragma once

#include "runtime/Runtime.h"

// How the device is connected to the network. The names are sent to the server.
class ConnectionType : public Enum {
    CLASS()
public:
    static Constant<ConnectionType> wifi, cellular, unknown, wired;
};
