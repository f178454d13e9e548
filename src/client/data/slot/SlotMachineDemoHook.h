#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Prepared symbols for the reels from which testers can choose.
class SlotMachineDemoHook : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED int ordering = 0;
    // Several sets of reels are separated by a line that begins with "=".
    RECEIVED Text content;
};
