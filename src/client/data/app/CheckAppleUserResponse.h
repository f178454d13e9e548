#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The player to whom a sign-in with Apple belongs.
class CheckAppleUserResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED int levelNumber = 0;
    RECEIVED Text playerName;
};
