#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Base class of requests that one part of the application sends to another as a message. The command that handles the
// message calls the server.
class CommandRequestMessage : public BaseOrvixRPCObject {
    CLASS()
};
