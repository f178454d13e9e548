#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// How long something took a player, told to the server.
class LogRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    // Filled in when it is sent.
    SENT double userId = 0;
    SENT Text userName;
};
