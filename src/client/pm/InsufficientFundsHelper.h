#pragma once

#include "runtime/Runtime.h"

// Shows the server's offers to a player who has run out of a currency.
class InsufficientFundsHelper : public Object {
    CLASS()
public:
    // Shows the offers with the highest priority, one after the other. Does nothing while one of them is on the screen.
    // The source says what the player couldn't pay for, such as "spin" or "join_match", and is only used for analytics.
    static void showInsufficientFundsPopups(Text source, Text currencyProgramName);

private:
    static void onPopupShown();
    static void onPopupEnded() { _isOpen = false; }

    static inline bool _isOpen = false;
};
