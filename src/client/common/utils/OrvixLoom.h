#pragma once

#include "runtime/Runtime.h"

// Scrambles a purchase's receipt the way the server's shop reads it. The key is the launch value
// "receiptScramblingKey".
class OrvixLoom : public Object {
    CLASS()
public:
    static Text weave(Text text);
};
