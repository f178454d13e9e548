#pragma once

#include "runtime/Runtime.h"

// Sees to it that no hint of the player's journey is left over from the screen before.
class PlayerJourneyGameView : public Object {
    CLASS()
private:
    // The context ends its subscriptions.
    ON_INIT void init();
    void emptyHolders();
};
