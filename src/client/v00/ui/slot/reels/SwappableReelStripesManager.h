#pragma once

#include "runtime/Runtime.h"

class ReelStripeCollection;

// Combines strips for machines on which each reel shows a strip of either set A or set B.
class ISwappableReelStripesManager : public Interface {
    INTERFACE()
    // Returns strips for the main game. `reelsOrder` says which set each reel uses, such as "ABBAB". Without it, the
    // sets are chosen at random.
    virtual Ref<ReelStripeCollection> getMainGameRandomStripes(Text reelsOrder = nullptr) = 0;
    virtual Ref<ReelStripeCollection> getFreeSpinsRandomStripes() = 0;
};

// Knows the names of the two sets of strips that a machine combines in its main game, and of those for its free spins.
class SwappableReelStripesManager : public Object, public virtual ISwappableReelStripesManager {
    CLASS()
public:
    static constexpr const char* REEL_STRIPES_SET_A = "SetA";
    static constexpr const char* REEL_STRIPES_SET_B = "SetB";
    static constexpr const char* REEL_STRIPES_MAIN_GAME_SET_A = "MainGameSetA";

    Ref<ReelStripeCollection> getMainGameRandomStripes(Text reelsOrder = nullptr) override;
    Ref<ReelStripeCollection> getFreeSpinsRandomStripes() override;
    Ref<ReelStripeCollection> getRandomStripesByName(Text name);
};

// Combines strips for classic machines, which use the same two sets for all their games. Without an order, they are
// combined as the room's state says.
class SwappableReelStripesManager_Mechanical : public SwappableReelStripesManager {
    CLASS()
public:
    Ref<ReelStripeCollection> getMainGameRandomStripes(Text reelsOrder = nullptr) override;
    Ref<ReelStripeCollection> getFreeSpinsRandomStripes() override { return getMainGameRandomStripes(); }
};
