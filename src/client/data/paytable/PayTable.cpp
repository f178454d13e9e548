/*
 * Looks up payouts in the received pay table. Aspect hooks can replace both the symbol list and a
 * single lookup; without a replacement, the object's own data answers.
 */
#include "data/paytable/PayTable.h"

#include "common/utils/AspectHooks.h"

double PayTableSymbol::getPayFactorForAppearances(int appearances) const
{
    const double factors[] = {payFactor1Appearances, payFactor2Appearances, payFactor3Appearances,
        payFactor4Appearances, payFactor5Appearances, payFactor6Appearances, payFactor7Appearances,
        payFactor8Appearances, payFactor9Appearances, payFactor10Appearances, payFactor11Appearances,
        payFactor12Appearances, payFactor13Appearances, payFactor14Appearances, payFactor15Appearances};
    // The count is one-based and the array zero-based: 1 reads factors[0], 15 reads factors[14].
    if (appearances < 1 || appearances > std::ssize(factors))
        throw Error("Invalid appearance parameter, must be between 1 - 15");
    return factors[appearances - 1];
}

Ref<List<Ref<PayTableSymbol>>> PayTable::getSymbols()
{
    return notifyAspect<"PayTable.getSymbols", Ref<List<Ref<PayTableSymbol>>>>(this).value_or(symbols);
}

Ref<PayTableSymbol> PayTable::getPayTableSymbol(Text name)
{
    if (auto replaced = notifyAspect<"PayTable.getPayTableSymbol", Ref<PayTableSymbol>>(this, name))
        return *replaced;
    // Searches the member itself, not getSymbols(), so a list replaced there has no effect here.
    for (auto symbol : symbols)
        if (symbol->symbolName == name)
            return symbol;
    return nullptr;
}
