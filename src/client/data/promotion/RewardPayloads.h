#pragma once

#include "data/minigame/RewardMiniGameData.h"

class FireJackpotRewardData;
class LotteryGame;
class UserPeriodicBonus;
class VipBoost;

// The data of rewards from promotions, purchases, jackpots and the player journey. All times are the server's.

// A reward that opens all slot rooms to the player for a limited time.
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
    // Content and offers for the higher VIP level.
    RECEIVED Ref<List<Ref<DynamicAsset>>> assets;
    RECEIVED Ref<List<Ref<ProductOffer>>> productOffers;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
};

// A reward that lets the player claim the next periodic bonus earlier.
class PeriodicBonusAcceleratorMiniGameData : public MiniGameData, public virtual PurchasedIndependentMiniGame {
    CLASS()
public:
    RECEIVED double bet = 0;
    // The periodic bonus, with the new time at which the player can claim it.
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
    // Returns the coins that the player has won, or 0 if there is no reward.
    double winAmount() override;
};

// An object that is hidden on the screen and pays a prize when the player touches it.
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

// Free spins in the slot machine "Julius".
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
    // The new tickets, and all tickets that the player now has for this lottery.
    RECEIVED int ticketAmount = 0;
    RECEIVED int playerTotalTicketCount = 0;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return _winAmount; }
    void configureBenefitRaraClip(Ref<RaraClip> clip) override;

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};

// A lottery game for this player alone, whose raffle starts immediately.
class PlayKenoMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Ref<LotteryGame> lotteryGame;

    // Returns the package of the raffle, or null if there is no lottery game.
    PROPERTY Text pakUrl() const;
    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl()); }
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};
