#pragma once

#include "runtime/Runtime.h"

// Implemented by the room states of machines with a bonus game.
class BonusGameHolder : public Interface {
    INTERFACE()
    // Returns the bonus game that the player has won, or null if there is none.
    virtual Ref<Object> getBonusGame() = 0;
};
