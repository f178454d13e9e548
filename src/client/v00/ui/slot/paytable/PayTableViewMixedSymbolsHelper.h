#pragma once

#include "runtime/Runtime.h"

class Container;
class PayTableSymbol;
class SlotMachinePm;

// Displays the payouts of combinations of different symbols, such as "any three sevens", in the clips
// "symbol_m_<name>".
class PayTableViewMixedSymbolsHelper : public Object {
    CLASS()
public:
    PayTableViewMixedSymbolsHelper(Ref<List<Text>> mixedSymbols, Ref<Container> popup);
    void init();

private:
    void initPaytableSymbol(Text name);
    void setFactor(Text labelName, double factor);
    Ref<PayTableSymbol> getPaytableSymbolForName(Text name);

    Ref<SlotMachinePm> _slotPm;
    Ref<List<Text>> _mixedSymbols;
    Ref<List<Ref<PayTableSymbol>>> symbols;
    double currentTotalBet = 0;
    Ref<Container> _popup;
    // The clip of the combination whose payouts are being filled in.
    Ref<Container> symbol;
};
