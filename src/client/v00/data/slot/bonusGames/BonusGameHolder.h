#pragma once

#include "runtime/Runtime.h"

// Implemented by the room states of machines with a bonus game.
class BonusGameHolder : public Interface {
    INTERFACE()
    // Returns null if the player hasn't won a bonus game.
    virtual Ref<Object> getBonusGame() = 0;
};
