#pragma once

#include "services/application/logger/LogRequest.h"

// Reports how long it took from the start of the login until the player saw the lobby.
class LobbyLoginLogRequest : public LogRequest {
    CLASS()
public:
    explicit LobbyLoginLogRequest(
        Text loginCorrelationId = nullptr, Text startTime = nullptr, double durationInSecs = NaN)
        : loadingStartTime(startTime), loginCorrelationId(loginCorrelationId), durationInSecs(durationInSecs)
    {
    }

    SENT Text loadingStartTime;
    SENT Text loginCorrelationId;
    SENT double durationInSecs;
};
