#pragma once

#include "runtime/Runtime.h"

class ReelStripeCollection;

// Mixes the strips of machines whose reels each show either a set A or a set B. An order has one letter for each
// reel, "ABBAB". A mix holds the very strips of its sets; a set that the room lacks is an error.
class ReelStripeCollectionUtils : public Object {
    CLASS()
public:
    // With the order behind it.
    static constexpr const char* SWAPPABLE_REELS_REEL_STRIPE_COLLECTION_NAME = "SwappableReels_";

    // By chance.
    static Ref<ReelStripeCollection> generatedMixedReelStripe(Text setAName, Text setBName);
    // Any letter but "A" takes set B.
    static Ref<ReelStripeCollection> generatedMixedReelByGivenOrder(Text setAName, Text setBName, Text order);
    // "SetA" and "SetB" in the order of the room's state, or by chance when that has none.
    static Ref<ReelStripeCollection> generatedMixedReelStripeByOrder();
    // In the order of the room's state, from the sets of the name, "Set" and each letter. The reels get them at once.
    static Ref<ReelStripeCollection> createReelStripeCollectionFromRoomState(Text setName = "");

    // Not so for a mix by chance.
    static bool isSwappableReelsName(Text name);
};
