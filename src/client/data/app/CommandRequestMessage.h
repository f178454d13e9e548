#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A request that is sent through the context as a message. The command that handles it calls the server.
class CommandRequestMessage : public BaseOrvixRPCObject {
    CLASS()
};
