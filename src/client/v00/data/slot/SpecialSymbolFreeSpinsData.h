#pragma once

#include "data/slot/FreeSpinsData.h"

class SpecialSymbolFreeSpinsData : public FreeSpinsData {
    CLASS()
public:
    RECEIVED Text specialSymbol;
};
