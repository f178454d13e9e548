#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A prepared result that the server offers to test players.
class SlotMachineDemoHook : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED int ordering = 0;
    // Grids, between which stands a line that begins with "=".
    RECEIVED Text content;
};
