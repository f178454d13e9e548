#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// What a symbol pays for each number of appearances, in total bets.
class PayTableSymbol : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text symbolName;
    RECEIVED double payFactor1Appearances = 0, payFactor2Appearances = 0, payFactor3Appearances = 0,
                    payFactor4Appearances = 0, payFactor5Appearances = 0, payFactor6Appearances = 0,
                    payFactor7Appearances = 0, payFactor8Appearances = 0, payFactor9Appearances = 0,
                    payFactor10Appearances = 0, payFactor11Appearances = 0, payFactor12Appearances = 0,
                    payFactor13Appearances = 0, payFactor14Appearances = 0, payFactor15Appearances = 0;

    // An error outside 1 to 15.
    double getPayFactorForAppearances(int appearances) const;
};

// Only to be shown: the server works out every win itself.
class PayTable : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<PayTableSymbol>>> symbols = make<List<Ref<PayTableSymbol>>>();
    RECEIVED Text name;

    Ref<List<Ref<PayTableSymbol>>> getSymbols();
    // By a symbol's payTableIdentifier; null when it pays nothing.
    Ref<PayTableSymbol> getPayTableSymbol(Text name);
};
