#pragma once

#include "data/lobby/RoomLoginRequest.h"

class BlackjackRoomLoginRequest : public RoomLoginRequest {
    CLASS()
public:
    explicit BlackjackRoomLoginRequest(int roomId = 0, double time = 0) : RoomLoginRequest(roomId, time) {}
};
