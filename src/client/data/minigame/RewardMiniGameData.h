#pragma once

// The data of rewards that the player receives without playing a game.

#include "data/minigame/MiniGameData.h"

class Currency;
class DailyBonusClaimResponse;
class FeatureBarLocation;
class PrizeQuest;

// Implemented by rewards that don't depend on a purchase.
class PurchasedIndependentMiniGame : public Interface {
    INTERFACE()
};

class CurrencyAwardMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    // The amount that the player sees, and the amount that the player receives, which can be lower if the currency has
    // a limit. Both are whole numbers.
    RECEIVED double awardedAmount = 0;
    RECEIVED double actualAwardedAmount = 0;
    RECEIVED double newBalance = 0;
    RECEIVED Ref<Currency> currency;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// A popup with content and offers from the server.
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

// Another spin on the bonus wheel of a slot machine. The machine itself presents this reward.
class Wheel3RMSpinAgainMiniGameData : public MiniGameData, public virtual PurchasedIndependentMiniGame {
    CLASS()
public:
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};

// The daily bonus, which the server has already claimed for the player.
class DailyBonusMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Ref<DailyBonusClaimResponse> dailyBonus;

    Ref<List<Text>> pakUrls() override { return make<List<Text>>(); }
    double winAmount() override { return 0; }
};

// A reward that adds an entry to a feature bar, which is a group of buttons in a corner of the screen.
class FeatureBarMiniGameData : public MiniGameData {
    CLASS()
public:
    // The package of the popup that announces the new entry of the feature bar.
    RECEIVED Text pakUrl;
    RECEIVED Text featureBarEntryPakUrl;
    RECEIVED Ref<FeatureBarLocation> location;
    RECEIVED Ref<DynamicAsset> dynamicAsset;
    RECEIVED bool openPopupOnActivation = false;
    // How long the entry stays in the feature bar; 0 if there is no limit.
    RECEIVED int durationMillis = 0;
    RECEIVED Ref<List<Ref<ProductOffer>>> productOffers;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }
};

// Free spins in a slot room. Scripts can replace all of the functions.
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

// A gift that was put into the player's inbox.
class InboxDeliveryMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    // The package of the tooltip at the inbox button that tells the player about the gift. If it is null, the tooltip
    // stays the same.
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
    // The state of the quest after the moves were added.
    RECEIVED Ref<PrizeQuest> prizeQuest;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }
};
