#pragma once

// The records of the rewards that are only shown, and not played.

#include "data/minigame/MiniGameData.h"

class Currency;
class DailyBonusClaimResponse;
class FeatureBarLocation;
class PrizeQuest;

// Marks a reward that does not come with a purchase.
class PurchasedIndependentMiniGame : public Interface {
    INTERFACE()
};

class CurrencyAwardMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    // Whole numbers. The first is shown, the second is added: a currency may have a ceiling.
    RECEIVED double awardedAmount = 0;
    RECEIVED double actualAwardedAmount = 0;
    RECEIVED double newBalance = 0;
    RECEIVED Ref<Currency> currency;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// Scheduled content, and the offers that it sells.
class PopupMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Ref<DynamicAsset> dynamicAsset;
    RECEIVED Ref<List<Ref<ProductOffer>>> productOffers;

    Ref<List<Text>> pakUrls() override;
};

class ShopCouponMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED double expiryTime = 0;
    RECEIVED double coinsFactor = 0;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }
};

// Of a machine's bonus wheel, which shows it itself.
class Wheel3RMSpinAgainMiniGameData : public MiniGameData, public virtual PurchasedIndependentMiniGame {
    CLASS()
public:
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};

// The server has claimed the daily bonus for the player.
class DailyBonusMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Ref<DailyBonusClaimResponse> dailyBonus;

    Ref<List<Text>> pakUrls() override { return make<List<Text>>(); }
    double winAmount() override { return 0; }
};

// Scheduled content that gets an entry in a feature bar.
class FeatureBarMiniGameData : public MiniGameData {
    CLASS()
public:
    // Of the announcement.
    RECEIVED Text pakUrl;
    RECEIVED Text featureBarEntryPakUrl;
    RECEIVED Ref<FeatureBarLocation> location;
    RECEIVED Ref<DynamicAsset> dynamicAsset;
    RECEIVED bool openPopupOnActivation = false;
    // With 0 the entry stays.
    RECEIVED int durationMillis = 0;
    RECEIVED Ref<List<Ref<ProductOffer>>> productOffers;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }
};

// Free spins wait in a room. Scripts can answer in place of each of its members.
class FreeSpinsMiniGameData : public MiniGameData {
    CLASS()
public:
    PROPERTY Text pakUrl();
    PROPERTY double roomId();
    PROPERTY int quantity();
    PROPERTY double betInCoins();
    PROPERTY Text info();

    Ref<List<Text>> pakUrls() override;
    double winAmount() override;
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

private:
    RECEIVED_AS("pakUrl") Text _pakUrl;
    RECEIVED_AS("roomId") double _roomId = 0;
    RECEIVED_AS("quantity") int _quantity = 0;
    RECEIVED_AS("betInCoins") double _betInCoins = 0;
    RECEIVED_AS("info") Text _info;
};

// A gift has been put into the inbox.
class InboxDeliveryMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    // Of the tooltip with which the inbox's button tells of it; null leaves that as it is.
    RECEIVED Text indicatorPakUrl;
    RECEIVED double autoGiftBet = 0;
    RECEIVED double giftId = 0;
    RECEIVED int multiplier = 0;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
};

class PrizeQuestMovesMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED int quantity = 0;
    // With these moves.
    RECEIVED Ref<PrizeQuest> prizeQuest;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }
};
