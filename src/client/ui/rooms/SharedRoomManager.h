#pragma once

#include "ui/rooms/IRoomManager.h"

// The room that is open.
class SharedRoomManager : public Object {
    CLASS()
public:
    // Null while the player is in no room. Only the game controller sets it.
    static inline Ref<IRoomManager> instance;
    static bool isActive() { return bool(instance); }

    // Enters a room from wherever the player is. Nothing happens for one that the lobby does not know.
    static void loginToRoom(double roomId);
};
