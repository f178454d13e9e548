#pragma once

#include "services/application/logger/LogRequest.h"

// Reports how long the player had to wait after choosing a room until the room was visible.
class RoomLoginLogRequest : public LogRequest {
    CLASS()
public:
    explicit RoomLoginLogRequest(int roomId = 0, Text roomName = nullptr, double duration = 0, double requestTime = 0,
        Text correlationId = nullptr)
        : requestTime(requestTime), roomId(roomId), roomName(roomName), duration(duration), correlationId(correlationId)
    {
    }

    SENT double requestTime;
    SENT int roomId;
    SENT Text roomName;
    // How long the player had to wait for the room, in milliseconds.
    SENT double duration;
    SENT Text correlationId;
};
