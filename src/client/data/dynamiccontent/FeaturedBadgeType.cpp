/*
 * Finds a badge's display text by using its ordinal as an index.
 */
#include "data/dynamiccontent/FeaturedBadgeType.h"

Text FeaturedBadgeType::displayName() const
{
    // Must keep the order of the constants in the header: PlayNow is third, like "Play Now".
    constexpr const char* names[] = {"New", "Featured", "Play Now", "VIP", "Sneak Peek", "Last Chance", "Video Slot",
        "High Roller", "Favorite", "Lucky", "Recently Unlocked", "Recommended"};
    return names[ordinal()];
}
