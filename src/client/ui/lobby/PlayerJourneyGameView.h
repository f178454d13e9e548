#pragma once

#include "runtime/Runtime.h"

// Removes hints that are left over from the previous screen. The server guides players with these hints (the player
// journey).
class PlayerJourneyGameView : public Object {
    CLASS()
private:
    // Calls removeHints() from now on each time the lobby or a room appears. The context removes these listeners.
    ON_INIT void init();
    void removeHints();
};
