#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// What a fire jackpot can pay.
// Not built yet: the progressive and mini-game kinds; a jackpot is read without them.
class FireJackpotReward : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    // A total bet qualifies from the one up to the other, without that.
    RECEIVED double minBetToQualify = 0, maxBetToQualify = std::numeric_limits<double>::max();
    RECEIVED Text programName;
    RECEIVED int symbolsOnScreen = 0;
    RECEIVED Text winPopupPakUrl;

    virtual Ref<List<Text>> getLazyLoadingPaks() { return make<List<Text>>(); }
};

class BetFactorFireJackpotReward : public FireJackpotReward {
    CLASS()
public:
    // Of the total bet.
    RECEIVED double betFactor = 0;
};

class NoWinFireJackpotReward : public FireJackpotReward {
    CLASS()
};

// A jackpot of a slot room that is won with symbols of its own.
// Not built yet: its progressive values, its end, its place in a feature bar and the check of its popups.
class FireJackpot : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text programName, roomPakUrl, winPopupPakUrl, roomLoginPopupPakUrl;
    RECEIVED Ref<List<Ref<FireJackpotReward>>> rewards;
    RECEIVED double zedSymbolRatio = 0;
    // Whether its room package comes after the room has opened.
    RECEIVED bool roomPakLazyLoading = false;

    // The first; null when there is none.
    Ref<FireJackpotReward> getRewardByProgramName(Text programName);
    void validateWinPopups() {}
};

// A reward that a spin has won.
// Not built yet: the kind that brings a mini-game.
class FireJackpotRewardData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double fireJackpotId = 0, winAmount = 0;
    // Of the reward.
    RECEIVED Text programName;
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

class NoWinFireJackpotRewardData : public FireJackpotRewardData {
    CLASS()
};

// What the answer to a spin tells of the room's fire jackpots.
// Not built yet: their progressive values.
class FireJackpotSpinData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<FireJackpotRewardData>>> winningRewards;
};
