#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Sends the player's Facebook token to the server. The sender must keep this request out of the log with
// OrvixRPC::setIsRequestJsonPrintedToLog.
class UpdateFacebookPropertiesRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit UpdateFacebookPropertiesRequest(Text authToken = "") : authToken(std::move(authToken)) {}

    SENT Text authToken;
};
