#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A request that its sender gives to the context as a message: whoever handles it calls the server.
class CommandRequestMessage : public BaseOrvixRPCObject {
    CLASS()
};
