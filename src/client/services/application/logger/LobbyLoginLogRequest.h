#pragma once

#include "services/application/logger/LogRequest.h"

// From the start of the login until the lobby stood.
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
