#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The player's team in the Mirtaz edition.
// Not built yet: its reading from the server, its buddies and challenges; there never is one.
class BuddyTeam : public BaseOrvixRPCObject {
    CLASS()
public:
    // Null in the other editions.
    static inline Ref<BuddyTeam> team;

    bool isLuckyCardsV2() const { return false; }
    // 0 when no challenge unlocks cards.
    PROPERTY int firstCardPageUnlockLevel() const { return 0; }
    const Ref<Signal<>> cardsAlbumFeatureUnlocked = make<Signal<>>();
};
