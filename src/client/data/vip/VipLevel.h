#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class RaraClip;

// The factors that are shown as per cent.
class VipLevelAspect : public Enum {
    CLASS()
public:
    static Constant<VipLevelAspect> DailyBonusCoins, CoinsPromotion;
};

// A rank of the VIP programme, and the factors by which it multiplies what the player gets.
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
    // In dollars.
    RECEIVED double welcomeBonus = 0;

    double getFactor(Ref<VipLevelAspect> aspect) const;
    // What the factor adds. It is cut, not rounded: 1.2 gives 19.
    int getPercentage(Ref<VipLevelAspect> aspect) const { return toInt32((getFactor(aspect) - 1) * 100); }

    PROPERTY bool isFirstLevel() const { return levelNumber == 1; }
    PROPERTY bool isVipLevel() const { return levelNumber > 1; }

    PROPERTY Text badgeClipFqdn() const { return "com.orvanta.vip.badges.VipLevelBadge_" + programName; }
    // Null when no loaded package has it.
    Ref<RaraClip> createBadgeClip() const;
};

// A VIP score that the player holds for a while.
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
    // Ascending.
    RECEIVED Ref<List<Ref<VipLevel>>> levels;
    RECEIVED bool vipEnabled = false;
    RECEIVED bool showUpgradeMessage = false;
    RECEIVED Ref<VipBoost> vipBoost;
};
