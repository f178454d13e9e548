#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// How one of the player's piggy banks stands after a play.
class PiggyBankSpinData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, value = 0;
    RECEIVED int energy = 0;
    RECEIVED bool piggyBankFull = false;
};
