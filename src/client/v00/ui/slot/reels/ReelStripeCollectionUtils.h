#pragma once

#include "runtime/Runtime.h"

class ReelStripeCollection;

// Combines strips for machines on which each reel shows a strip of either set A or set B. The order is a text with a
// letter for each reel, such as "ABBAB". The combination shares its strips with the sets. A missing set causes an
// error.
class ReelStripeCollectionUtils : public Object {
    CLASS()
public:
    // The name of a combined collection begins with this text, followed by the order of the sets, such as "ABBAB".
    static constexpr const char* SWAPPABLE_REELS_REEL_STRIPE_COLLECTION_NAME = "SwappableReels_";

    // Combines the strips of set A and set B. The set for each reel is chosen at random.
    static Ref<ReelStripeCollection> generatedMixedReelStripe(Text setAName, Text setBName);
    // Combines the strips of set A and set B. `order` has a letter for each reel, such as "ABBAB"; every letter except
    // "A" selects set B.
    static Ref<ReelStripeCollection> generatedMixedReelByGivenOrder(Text setAName, Text setBName, Text order);
    // Combines the strips of "SetA" and "SetB". If the room's state doesn't say which set each reel uses, it is chosen
    // at random.
    static Ref<ReelStripeCollection> generatedMixedReelStripeByOrder();
    // Combines the strips of several sets, as the room's state says for each reel, and puts them on the reels. The
    // names of the sets consist of `setName`, "Set" and the reel's letter.
    static Ref<ReelStripeCollection> createReelStripeCollectionFromRoomState(Text setName = "");

    // Returns true for the name of a collection that was combined by a given order, but not at random.
    static bool isSwappableReelsName(Text name);
};
