#pragma once

#include "runtime/Runtime.h"

// Scrambles the receipt of a purchase in the way that the server expects. The key is the value "receiptScramblingKey"
// of the launch configuration.
class OrvixLoom : public Object {
    CLASS()
public:
    static Text weave(Text text);
};
