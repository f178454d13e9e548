#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The payout for a symbol for each number of appearances, as a multiple of the total bet.
class PayTableSymbol : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text symbolName;
    RECEIVED double payFactor1Appearances = 0, payFactor2Appearances = 0, payFactor3Appearances = 0,
                    payFactor4Appearances = 0, payFactor5Appearances = 0, payFactor6Appearances = 0,
                    payFactor7Appearances = 0, payFactor8Appearances = 0, payFactor9Appearances = 0,
                    payFactor10Appearances = 0, payFactor11Appearances = 0, payFactor12Appearances = 0,
                    payFactor13Appearances = 0, payFactor14Appearances = 0, payFactor15Appearances = 0;

    // Returns the payout for this number of appearances. Throws an error if the number is not between 1 and 15.
    double getPayFactorForAppearances(int appearances) const;
};

// The payouts of all symbols. The client only shows them, and the server calculates the wins.
class PayTable : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<PayTableSymbol>>> symbols = make<List<Ref<PayTableSymbol>>>();
    RECEIVED Text name;

    Ref<List<Ref<PayTableSymbol>>> getSymbols();
    // Returns the payouts of a symbol, or null if it has none. The name is the symbol's payTableIdentifier.
    Ref<PayTableSymbol> getPayTableSymbol(Text name);
};
