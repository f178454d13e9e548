#pragma once

#include "runtime/Runtime.h"

// The badge on an entry of the lobby.
class FeaturedBadgeType : public Enum {
    CLASS()
public:
    static Constant<FeaturedBadgeType> New, Featured, PlayNow, VIP, SneakPeek, LastChance, VideoSlot, HighRoller,
        Favorite, Lucky, RecentlyUnlocked, Recommended;

    PROPERTY Text displayName() const;
};
