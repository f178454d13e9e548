#pragma once

#include "runtime/Runtime.h"

// The object that holds everything that the player sees of a room. Each kind of room (slot machine, table, video poker)
// extends this interface.
class IRoomMainStage : public Interface {
    INTERFACE()
};
