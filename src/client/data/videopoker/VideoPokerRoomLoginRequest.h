/*
 * Gives video poker its own login request type, which passes the room id and time unchanged to
 * RoomLoginRequest.
 */
#pragma once

#include "data/lobby/RoomLoginRequest.h"

class VideoPokerRoomLoginRequest : public RoomLoginRequest {
    CLASS()
public:
    explicit VideoPokerRoomLoginRequest(int roomId = 0, double time = 0) : RoomLoginRequest(roomId, time) {}
};
