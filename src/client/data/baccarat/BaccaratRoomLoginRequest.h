#pragma once

#include "data/lobby/RoomLoginRequest.h"

class BaccaratRoomLoginRequest : public RoomLoginRequest {
    CLASS()
public:
    explicit BaccaratRoomLoginRequest(int roomId = 0, double time = 0) : RoomLoginRequest(roomId, time) {}
};
