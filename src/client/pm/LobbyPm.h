#pragma once

#include "data/lobby/Room.h"

// The rooms of the lobby. There is no lobby to show them yet.
class LobbyPm : public Object {
    CLASS()
public:
    // Null when there is none.
    virtual Ref<Room> getRoomById(double id);
    // In any letter case.
    virtual Ref<Room> getRoomByUniqueName(Text name);

    // The lobby was left for a room, and is shown again.
    bool backToLobbyFlow = false;
};
