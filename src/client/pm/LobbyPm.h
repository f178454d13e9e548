#pragma once

#include "data/lobby/Room.h"

// The rooms of the lobby. There is no lobby yet, and no room.
class LobbyPm : public Object {
    CLASS()
public:
    virtual Ref<Room> getRoomById(double /*id*/) { return nullptr; }
    // In any letter case.
    virtual Ref<Room> getRoomByUniqueName(Text /*name*/) { return nullptr; }

    // The lobby was left for a room, and is shown again.
    bool backToLobbyFlow = false;
};
