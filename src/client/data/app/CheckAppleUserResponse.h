#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The player who belongs to an Apple account.
class CheckAppleUserResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED int levelNumber = 0;
    RECEIVED Text playerName;
};
