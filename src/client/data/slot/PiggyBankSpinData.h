#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The state of a piggy bank after a spin or another game.
class PiggyBankSpinData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, value = 0;
    RECEIVED int energy = 0;
    RECEIVED bool piggyBankFull = false;
};
