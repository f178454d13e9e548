#pragma once

#include "runtime/Runtime.h"

class ReelStripeCollection;

// Combines strips for machines on which each reel shows a strip of either set A or set B. The order is a text with a
// letter for each reel, such as "ABBAB". The combination shares its strips with the sets. A missing set causes an
// error.
class ReelStripeCollectionUtils : public Object {
    CLASS()
public:
    // The name of a combined collection begins with this text, followed by the order.
    static constexpr const char* SWAPPABLE_REELS_REEL_STRIPE_COLLECTION_NAME = "SwappableReels_";

    // Chooses the set of each reel at random.
    static Ref<ReelStripeCollection> generatedMixedReelStripe(Text setAName, Text setBName);
    // Combines the strips in the given order. Every letter except "A" selects set B.
    static Ref<ReelStripeCollection> generatedMixedReelByGivenOrder(Text setAName, Text setBName, Text order);
    // Combines "SetA" and "SetB" in the order of the room's state, or at random if the state has no order.
    static Ref<ReelStripeCollection> generatedMixedReelStripeByOrder();
    // Combines the strips in the order of the room's state, and puts them on the reels. The names of the sets consist
    // of `setName`, "Set" and the reel's letter.
    static Ref<ReelStripeCollection> createReelStripeCollectionFromRoomState(Text setName = "");

    // Returns true for the name of a collection that was combined by a given order, but not at random.
    static bool isSwappableReelsName(Text name);
};
