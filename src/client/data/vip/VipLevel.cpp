/*
 * Selects a VIP level's factor for an aspect and creates its badge clip.
 */
#include "data/vip/VipLevel.h"

#include "common/gui/GuiUtils.h"

double VipLevel::getFactor(Ref<VipLevelAspect> aspect) const
{
    if (aspect == VipLevelAspect::DailyBonusCoins)
        return dailyBonusFactor;
    if (aspect == VipLevelAspect::CoinsPromotion)
        return coinsPromotionFactor;
    // Reached for an aspect without a branch above, so a new constant needs its own branch.
    // getPercentage() passes the error on.
    throw Error(Text("Unknown factor for aspect ") + Value(aspect));
}

Ref<RaraClip> VipLevel::createBadgeClip() const { return GuiUtils::createClipIfExists(badgeClipFqdn()); }
