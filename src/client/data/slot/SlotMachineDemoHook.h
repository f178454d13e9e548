#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Symbols for the next spins, prepared on the server, from which testers can choose.
class SlotMachineDemoHook : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED int ordering = 0;
    // The symbols, with one row of the reels on each line. A line that begins with "=" starts the symbols for another
    // spin.
    RECEIVED Text content;
};
