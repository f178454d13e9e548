#pragma once

#include "data/slot/FreeSpinsData.h"

// Free spins in which one symbol has a special function.
class SpecialSymbolFreeSpinsData : public FreeSpinsData {
    CLASS()
public:
    RECEIVED Text specialSymbol;
};
