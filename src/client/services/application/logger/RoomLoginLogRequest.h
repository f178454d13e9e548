#pragma once

#include "services/application/logger/LogRequest.h"

// From the choice of a room until it stood.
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
    // Duration in milliseconds.
    SENT double duration;
    SENT Text correlationId;
};
