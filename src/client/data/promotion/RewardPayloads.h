#pragma once

#include "data/minigame/RewardMiniGameData.h"

class FireJackpotRewardData;
class LotteryGame;
class UserPeriodicBonus;
class VipBoost;

// What promotions, purchases, jackpots and the player's journey grant. Times are the server's.

// Every slot room is open for a time.
class AllSlotsOpenMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED double expiryDate = 0;
    RECEIVED Text pakUrl;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
};

class DoubleXpMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED double expiryDate = 0;
    RECEIVED Text pakUrl;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
};

class TurboBonusMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED double earliestTimeToClaim = 0;
    RECEIVED Text pakUrl;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
};

class VipBoostMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Ref<VipBoost> vipBoost;
    RECEIVED Text pakUrl;
    RECEIVED int activeMinutes = 0;
    // What the higher VIP level is shown and offered.
    RECEIVED Ref<List<Ref<DynamicAsset>>> assets;
    RECEIVED Ref<List<Ref<ProductOffer>>> productOffers;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
};

// Brings the periodic bonus forward.
class PeriodicBonusAcceleratorMiniGameData : public MiniGameData, public virtual PurchasedIndependentMiniGame {
    CLASS()
public:
    RECEIVED double bet = 0;
    // As it is afterwards.
    RECEIVED Ref<UserPeriodicBonus> userPeriodicBonus;

    Ref<List<Text>> pakUrls() override { return make<List<Text>>(); }
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};

class FireJackpotRewardMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Ref<FireJackpotRewardData> rewardData;
    RECEIVED Text pakUrl;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    // 0 without a reward.
    double winAmount() override;
};

// An object hidden on the screen, which pays who touches it.
class HiddenObjectsMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED double bet = 0;
    RECEIVED Text pakUrl;
    RECEIVED Text sessionId;
    RECEIVED double onClickWinAmount = 0;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};

// Free spins on the machine of that name.
class JuliusMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED_AS("freeSpinsMode") Text freeSpinsModeName;
    RECEIVED int freeSpinsCount = 0;
    RECEIVED int wildReel = 0;
    RECEIVED int multiplier = 0;

    Ref<List<Text>> pakUrls() override { return make<List<Text>>(); }
};

class LotteryTicketMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED double bet = 0;
    RECEIVED double lotteryDefinitionId = 0;
    // Granted now, and all that the player then has in that lottery.
    RECEIVED int ticketAmount = 0;
    RECEIVED int playerTotalTicketCount = 0;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return _winAmount; }
    void configureBenefitRaraClip(Ref<RaraClip> clip) override;

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};

// A lottery game that is drawn at once, for this player alone.
class PlayKenoMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Ref<LotteryGame> lotteryGame;

    // That of the game's raffle; null without a game.
    PROPERTY Text pakUrl() const;
    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl()); }
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};
