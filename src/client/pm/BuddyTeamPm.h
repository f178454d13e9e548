#pragma once

#include "runtime/Runtime.h"

// The player's team in the Mirtaz edition.
// Not built yet: its reading from the server, its buddies and challenges.
class BuddyTeam : public Object {
    CLASS()
public:
    bool isLuckyCardsV2() const { return false; }
    // 0 when no challenge unlocks cards.
    PROPERTY int firstCardPageUnlockLevel() const { return 0; }
    const Ref<Signal<>> cardsAlbumFeatureUnlocked = make<Signal<>>();
};

// Not built yet: there never is one.
class BuddyTeamPm : public Object {
    CLASS()
public:
    static inline Ref<BuddyTeamPm> instance;
    void init() {}
    Ref<BuddyTeam> team;
};
