#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Tells the server the player's access to the social network. Whoever sends it keeps it out of the log
// (OrvixRPC::setIsRequestJsonPrintedToLog).
class UpdateFacebookPropertiesRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit UpdateFacebookPropertiesRequest(Text authToken = "") : authToken(std::move(authToken)) {}

    SENT Text authToken;
};
