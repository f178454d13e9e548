#pragma once

#include "ui/rooms/IRoomManager.h"

// Gives access to the room that is open.
class SharedRoomManager : public Object {
    CLASS()
public:
    // The manager of the open room, or null if no room is open. Only the game controller sets it.
    static inline Ref<IRoomManager> instance;
    static bool isActive() { return bool(instance); }

    // Enters a room, from the lobby or from another room. Does nothing if the lobby doesn't know the room.
    static void loginToRoom(double roomId);
};
