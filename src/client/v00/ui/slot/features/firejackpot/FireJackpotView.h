#pragma once

#include "runtime/Runtime.h"

// A fire jackpot and its rewards, above the reels.
// Not built yet: all that it shows.
class FireJackpotView : public Object {
    CLASS()
public:
    // Builds it, once.
    void initOnPakLoaded() {}
};
