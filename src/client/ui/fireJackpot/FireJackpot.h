#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class FeatureBarLocation;
class MiniGameData;
class ProgressiveJackpotData;

// ---- What a fire jackpot can pay ----

// A reward of a fire jackpot, which players of a slot room win with special symbols.
class FireJackpotReward : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    // The reward can only be won with a total bet of at least minBetToQualify and less than maxBetToQualify.
    RECEIVED double minBetToQualify = 0, maxBetToQualify = std::numeric_limits<double>::max();
    RECEIVED Text programName;
    RECEIVED int symbolsOnScreen = 0;
    RECEIVED Text winPopupPakUrl;

    // The packages that are loaded after the room has opened; may be null.
    virtual Ref<List<Text>> getLazyLoadingPaks() { return make<List<Text>>(); }
};

// A reward that pays a multiple of the total bet.
class BetFactorFireJackpotReward : public FireJackpotReward {
    CLASS()
public:
    RECEIVED double betFactor = 0;
};

// A reward that grows until it is won, and then starts again with its seed. The seed and the growth are given as
// multiples of the total bet.
class ProgressiveFireJackpotReward : public FireJackpotReward {
    CLASS()
public:
    RECEIVED double jackpotTotalBetAdditionFactor = 0, jackpotTotalBetSeedFactor = 0, winSoFarOnRoomLogin = 0;
};

// A progressive reward whose current value the server sends.
class BetProgressiveJackpotFireJackpotReward : public ProgressiveFireJackpotReward {
    CLASS()
};

// A progressive reward that grows with the player's own spins.
class PlayerProgressiveJackpotFireJackpotReward : public ProgressiveFireJackpotReward {
    CLASS()
};

// A reward that starts a mini-game, which pays its own prize.
class MiniGameFireJackpotReward : public FireJackpotReward {
    CLASS()
public:
    RECEIVED Ref<List<Text>> miniGamePakUrls;

    Ref<List<Text>> getLazyLoadingPaks() override { return miniGamePakUrls; }
};

// A result that pays nothing.
class NoWinFireJackpotReward : public FireJackpotReward {
    CLASS()
};

// A jackpot of a slot room that players win with special symbols.
class FireJackpot : public BaseOrvixRPCObject {
    CLASS()
public:
    static constexpr const char* WIN_POPUP_FQDN = "com.orvanta.slot.firejackpot.WinPopup";

    RECEIVED double id = 0;
    RECEIVED Text programName, lobbyPakUrl, roomPakUrl, winPopupPakUrl, roomLoginPopupPakUrl;
    RECEIVED Ref<List<Ref<FireJackpotReward>>> rewards;
    // How often the jackpot's special symbols appear while the reels are spinning.
    RECEIVED double zedSymbolRatio = 0;
    // The time at which the jackpot ends, or 0 if it has no end.
    RECEIVED double endTime = 0;
    RECEIVED Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots;
    RECEIVED bool hasStackedZedSymbol = false;
    RECEIVED Ref<FeatureBarLocation> roomFeatureBarLocation;
    RECEIVED int roomFeatureBarPriority = 0;
    // Whether the package for the room is loaded after the room has opened.
    RECEIVED bool roomPakLazyLoading = false;

    // Returns the first reward with this name, or null.
    Ref<FireJackpotReward> getRewardByProgramName(Text programName);
    // Identifies the jackpot's entry in a feature bar.
    Text getViewId() const { return Text("FireJackpot") + id; }
    // Warns developers about progressive rewards that have no popup.
    void validateWinPopups();

private:
    Ref<List<Ref<FireJackpotReward>>> getJackpotsAndBetProgressiveJackpots();
    bool isExistAndHaveLinkageForReward(Ref<FireJackpotReward> reward);
    bool isExistAndHaveLinkage(Text pakUrl, bool mustExportPopup);
};

// ---- What a spin has won ----

// A reward that the player has won.
class FireJackpotRewardData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double fireJackpotId = 0, winAmount = 0;
    // The name of the reward.
    RECEIVED Text programName;

    // Adds the reward to the player's balance, because the balance in a spin's response doesn't include it. Further
    // calls have no effect.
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

// A reward that the mini-game pays itself.
class MiniGameFireJackpotRewardData : public FireJackpotRewardData {
    CLASS()
public:
    RECEIVED Ref<MiniGameData> miniGameData;
};

class NoWinFireJackpotRewardData : public FireJackpotRewardData {
    CLASS()
};

// What the response to a spin says about the room's fire jackpots.
class FireJackpotSpinData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<FireJackpotRewardData>>> winningRewards;
    RECEIVED Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots;
    // Whether the rewards were already shown. The same response is processed again for each further result, and when
    // free spins begin or end.
    bool wasPresented = false;

    Ref<List<Ref<ProgressiveJackpotData>>> getBetProgressiveJackpots() const;
};
