#pragma once

#include "runtime/Runtime.h"

// Makes the server's offers to a player who has run out of a currency.
class InsufficientFundsHelper : public Object {
    CLASS()
public:
    // Those that matter most, one after the other; nothing while one of them is on the screen. The source tells the
    // analysts what could not be paid: "spin", "join_match" ...
    static void showInsufficientFundsPopups(Text source, Text currencyProgramName);

private:
    static void onPopupShown();
    static void onPopupEnded() { _isOpen = false; }

    static inline bool _isOpen = false;
};
