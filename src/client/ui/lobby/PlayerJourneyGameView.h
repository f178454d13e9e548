#pragma once

#include "runtime/Runtime.h"

// Removes hints of the player's journey that are left over from the previous screen.
class PlayerJourneyGameView : public Object {
    CLASS()
private:
    // The context removes the listeners that this function adds.
    ON_INIT void init();
    void removeHints();
};
