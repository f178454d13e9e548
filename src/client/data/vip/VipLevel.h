#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class RaraClip;

// The factors of a VIP level that the player sees as a percentage.
class VipLevelAspect : public Enum {
    CLASS()
public:
    static Constant<VipLevelAspect> DailyBonusCoins, CoinsPromotion;
};

// A level of the VIP programme. Its factors multiply several of the player's rewards.
class VipLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text displayName, shortName;
    RECEIVED int levelNumber = 0;
    RECEIVED double minimalVipScore = 0;
    RECEIVED Text programName, propertyName;
    RECEIVED double dailyGiftCoinsAmount = 0;
    RECEIVED double dailyBonusFactor = 0;
    RECEIVED double periodicBonusFactor = 0;
    RECEIVED double crmUserId = 0;
    RECEIVED double coinsPromotionFactor = 0;
    RECEIVED double coinsScratchCardPromotionFactor = 0;
    RECEIVED double vipScoreAdditionFactor = 0;
    RECEIVED double friendGiftFactor = 0;
    RECEIVED double purchaseCoinsFactor = 0;
    RECEIVED double videoAdCoinsFactor = 0;
    // The value of the welcome bonus, in dollars.
    RECEIVED double welcomeBonus = 0;

    double getFactor(Ref<VipLevelAspect> aspect) const;
    // Returns how much the factor adds, as a percentage without decimals. It is not rounded, so a factor of 1.2 becomes
    // 19.
    int getPercentage(Ref<VipLevelAspect> aspect) const { return toInt32((getFactor(aspect) - 1) * 100); }

    PROPERTY bool isFirstLevel() const { return levelNumber == 1; }
    PROPERTY bool isVipLevel() const { return levelNumber > 1; }

    PROPERTY Text badgeClipFqdn() const { return "com.orvanta.vip.badges.VipLevelBadge_" + programName; }
    // Creates the clip of the level's badge. Returns null if no loaded package contains it.
    Ref<RaraClip> createBadgeClip() const;
};

// VIP points that the player has for a limited time.
class VipBoost : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit VipBoost(int vipScore = 0, double expiryDate = 0) : vipScore(vipScore), expiryDate(expiryDate) {}

    RECEIVED double vipScore;
    RECEIVED double expiryDate;
};

class AppLoginVipData : public BaseOrvixRPCObject {
    CLASS()
public:
    // The VIP levels, in ascending order.
    RECEIVED Ref<List<Ref<VipLevel>>> levels;
    RECEIVED bool vipEnabled = false;
    RECEIVED bool showUpgradeMessage = false;
    RECEIVED Ref<VipBoost> vipBoost;
};
