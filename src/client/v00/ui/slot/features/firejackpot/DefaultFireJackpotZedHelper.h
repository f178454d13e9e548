#pragma once

#include "runtime/Runtime.h"

class FireJackpot;
class ReelStripeCollection;

// Puts the symbols of a fire jackpot on the reels.
// Not built yet: the symbols.
class DefaultFireJackpotZedHelper : public Object {
    CLASS()
public:
    explicit DefaultFireJackpotZedHelper(Ref<FireJackpot>) {}
    virtual void createSymbolsAndAddToRepository(int /*reelCount*/) {}
    // Changes the strips that it is given.
    virtual void createNewReelStripeCollection(Ref<ReelStripeCollection>, double /*ratio*/) {}
};
