#pragma once

#include "v00/ui/table/TableSignals.h"

// The signals that blackjack and baccarat have, but not roulette.
class CardTableSignals : public TableSignals {
    CLASS()
public:
    // Dispatched with the new balance whenever coins are bet or given back.
    PROPERTY Ref<Signal<double>> appUserBalanceDeducted() { return signalNamed<double>("appUserBalanceDeducted"); }
};
