#pragma once

#include "runtime/Runtime.h"

// Removes hints of the player's journey that are left over from the previous screen.
class PlayerJourneyGameView : public Object {
    CLASS()
private:
    // Calls removeHints() from now on each time the lobby or a room appears. The context removes these listeners.
    ON_INIT void init();
    void removeHints();
};
