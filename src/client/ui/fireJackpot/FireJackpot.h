#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class FeatureBarLocation;
class MiniGameData;
class ProgressiveJackpotData;

// ---- What a fire jackpot can pay ----

class FireJackpotReward : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    // A total bet qualifies from the one up to the other, without that.
    RECEIVED double minBetToQualify = 0, maxBetToQualify = std::numeric_limits<double>::max();
    RECEIVED Text programName;
    RECEIVED int symbolsOnScreen = 0;
    RECEIVED Text winPopupPakUrl;

    // What it needs after the room has opened; may be null.
    virtual Ref<List<Text>> getLazyLoadingPaks() { return make<List<Text>>(); }
};

class BetFactorFireJackpotReward : public FireJackpotReward {
    CLASS()
public:
    // Of the total bet.
    RECEIVED double betFactor = 0;
};

// It pays its seed, and what has been gathered since it was last won. Both factors are of the total bet.
class ProgressiveFireJackpotReward : public FireJackpotReward {
    CLASS()
public:
    RECEIVED double jackpotTotalBetAdditionFactor = 0, jackpotTotalBetSeedFactor = 0, winSoFarOnRoomLogin = 0;
};

// The server tells how it grows.
class BetProgressiveJackpotFireJackpotReward : public ProgressiveFireJackpotReward {
    CLASS()
};

// It grows with the player's own spins.
class PlayerProgressiveJackpotFireJackpotReward : public ProgressiveFireJackpotReward {
    CLASS()
};

class MiniGameFireJackpotReward : public FireJackpotReward {
    CLASS()
public:
    RECEIVED Ref<List<Text>> miniGamePakUrls;

    Ref<List<Text>> getLazyLoadingPaks() override { return miniGamePakUrls; }
};

class NoWinFireJackpotReward : public FireJackpotReward {
    CLASS()
};

// A jackpot of a slot room that is won with symbols of its own.
class FireJackpot : public BaseOrvixRPCObject {
    CLASS()
public:
    static constexpr const char* WIN_POPUP_FQDN = "com.orvanta.slot.firejackpot.WinPopup";

    RECEIVED double id = 0;
    RECEIVED Text programName, lobbyPakUrl, roomPakUrl, winPopupPakUrl, roomLoginPopupPakUrl;
    RECEIVED Ref<List<Ref<FireJackpotReward>>> rewards;
    // How many of its symbols spin past.
    RECEIVED double zedSymbolRatio = 0;
    // 0 when it has no end.
    RECEIVED double endTime = 0;
    RECEIVED Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots;
    RECEIVED bool hasStackedZedSymbol = false;
    RECEIVED Ref<FeatureBarLocation> roomFeatureBarLocation;
    RECEIVED int roomFeatureBarPriority = 0;
    // Whether its room package comes after the room has opened.
    RECEIVED bool roomPakLazyLoading = false;

    // The first; null when there is none.
    Ref<FireJackpotReward> getRewardByProgramName(Text programName);
    // Of its entry in a feature bar.
    Text getViewId() const { return Text("FireJackpot") + id; }
    // Tells developers of progressive rewards that have no popup.
    void validateWinPopups();

private:
    Ref<List<Ref<FireJackpotReward>>> getJackpotsAndBetProgressiveJackpots();
    bool isExistAndHaveLinkageForReward(Ref<FireJackpotReward> reward);
    bool isExistAndHaveLinkage(Text pakUrl, bool mustExportPopup);
};

// ---- What a spin has won ----

class FireJackpotRewardData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double fireJackpotId = 0, winAmount = 0;
    // Of the reward.
    RECEIVED Text programName;

    // The balance in a spin's answer lacks the reward. This adds it to the model's, once however often it is called.
    void credit();

private:
    bool _isCredited = false;
};

class BetFactorFireJackpotRewardData : public FireJackpotRewardData {
    CLASS()
public:
    RECEIVED double betFactor = 0;
};

class BetProgressiveJackpotFireJackpotRewardData : public FireJackpotRewardData {
    CLASS()
};

class PlayerProgressiveJackpotFireJackpotRewardData : public FireJackpotRewardData {
    CLASS()
};

// The game pays its own prize.
class MiniGameFireJackpotRewardData : public FireJackpotRewardData {
    CLASS()
public:
    RECEIVED Ref<MiniGameData> miniGameData;
};

class NoWinFireJackpotRewardData : public FireJackpotRewardData {
    CLASS()
};

// What the answer to a spin tells of the room's fire jackpots.
class FireJackpotSpinData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<FireJackpotRewardData>>> winningRewards;
    RECEIVED Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots;
    // The flow passes one answer again with each further result of it, and on the way into free spins and out.
    bool wasPresented = false;

    Ref<List<Ref<ProgressiveJackpotData>>> getBetProgressiveJackpots() const;
};
