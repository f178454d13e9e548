#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Savings that the player can buy back.
class PiggyBank : public BaseOrvixRPCObject {
    CLASS()
public:
    // The package of its view in the top bar, and whether the start goes on without it.
    RECEIVED Text topBarPakUrl;
    RECEIVED bool topBarPakLazyLoading = false;
};
