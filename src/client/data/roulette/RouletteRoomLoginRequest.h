/*
 * Passes the room id and the time unchanged to the general login request.
 */
#pragma once

#include "data/lobby/RoomLoginRequest.h"

class RouletteRoomLoginRequest : public RoomLoginRequest {
    CLASS()
public:
    explicit RouletteRoomLoginRequest(int roomId = 0, double time = 0) : RoomLoginRequest(roomId, time) {}
};
