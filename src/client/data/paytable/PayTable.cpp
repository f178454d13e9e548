#include "data/paytable/PayTable.h"

#include "common/utils/AspectHooks.h"

double PayTableSymbol::getPayFactorForAppearances(int appearances) const
{
    const double factors[] = {payFactor1Appearances, payFactor2Appearances, payFactor3Appearances,
        payFactor4Appearances, payFactor5Appearances, payFactor6Appearances, payFactor7Appearances,
        payFactor8Appearances, payFactor9Appearances, payFactor10Appearances, payFactor11Appearances,
        payFactor12Appearances, payFactor13Appearances, payFactor14Appearances, payFactor15Appearances};
    if (appearances < 1 || appearances > std::ssize(factors))
        throw Error("Invalid appearance parameter, must be between 1 - 15");
    return factors[appearances - 1];
}

Ref<List<Ref<PayTableSymbol>>> PayTable::getSymbols()
{
    if (notifyAspect<"PayTable.getSymbols">(this))
        return replacedResult<Ref<List<Ref<PayTableSymbol>>>>();
    return symbols;
}

Ref<PayTableSymbol> PayTable::getPayTableSymbol(Text name)
{
    if (notifyAspect<"PayTable.getPayTableSymbol">(this, name))
        return replacedResult<Ref<PayTableSymbol>>();
    for (auto symbol : symbols)
        if (symbol->symbolName == name)
            return symbol;
    return nullptr;
}
