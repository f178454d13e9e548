#pragma once

#include "data/lobby/RoomLoginResponse.h"

class BasicUser;

// What a roulette table begins with.
// Not built yet: all but the player.
class RouletteRoomLoginResponse : public RoomLoginResponse {
    CLASS()
public:
    RECEIVED Ref<BasicUser> user;
};
