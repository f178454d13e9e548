#pragma once

#include "runtime/Runtime.h"

// For whoever can't know what the server has paid, as an amount is only estimated or an answer was lost: shows the
// server's balance once nothing is under way that changes it. In a room of the lobby's the next answer brings it
// anyway.
class BalanceCheck : public Object {
    CLASS()
public:
    static void request();

private:
    static bool isQuiet();
    static void check();
};
