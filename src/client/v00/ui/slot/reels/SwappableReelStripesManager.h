#pragma once

#include "runtime/Runtime.h"

class ReelStripeCollection;

class ISwappableReelStripesManager : public Interface {
    INTERFACE()
    // By chance without an order.
    virtual Ref<ReelStripeCollection> getMainGameRandomStripes(Text reelsOrder = nullptr) = 0;
    virtual Ref<ReelStripeCollection> getFreeSpinsRandomStripes() = 0;
};

// Knows the names of the sets that a machine mixes in its main game and in its free spins.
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

// The classic machines have one pair of sets for all their games, and the room's state says how they are mixed.
class SwappableReelStripesManager_Mechanical : public SwappableReelStripesManager {
    CLASS()
public:
    Ref<ReelStripeCollection> getMainGameRandomStripes(Text reelsOrder = nullptr) override;
    Ref<ReelStripeCollection> getFreeSpinsRandomStripes() override { return getMainGameRandomStripes(); }
};
