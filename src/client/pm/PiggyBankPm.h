#pragma once

#include "runtime/Runtime.h"

class PiggyBank;

// The player's piggy banks. Not built yet: the banks; there are none.
class PiggyBankPm : public Object {
    CLASS()
public:
    static inline Ref<PiggyBankPm> instance;

    // Null before the application login.
    Ref<List<Ref<PiggyBank>>> piggyBanks;
};
