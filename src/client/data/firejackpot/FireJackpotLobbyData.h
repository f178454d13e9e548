#pragma once

#include "data/dynamiccontent/DynamicAsset.h"

// The current amount of a reward that grows over time.
class ProgressiveJackpotData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text model;
    // The jackpot's id in the form "….JACKPOT.REWARD", with the program names of the fire jackpot and of the reward.
    RECEIVED Text id;
    RECEIVED double prizeAmount = 0;
    RECEIVED Text rewardProgramName;
    // The amount that addSeed() adds to the prize, as a multiple of the total bet.
    RECEIVED double seed = 0;

    // Adds the seed to the prize. Further calls have no effect, because a response with several results is processed
    // once for each of them.
    void addSeed(double totalBet);

private:
    bool _isSeeded = false;
};

// What the lobby shows about a fire jackpot (a jackpot of a slot room that is won with special symbols) and one of its
// rewards.
class FireJackpotLobbyData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text fireJackpotProgramName;
    RECEIVED Ref<List<double>> roomIds;
    RECEIVED Text lobbyPakUrl;
    RECEIVED int lobbyPakPriority = 0;
    RECEIVED Text lobbyGeneralIndicatorPakUrl;
    // The time at which the jackpot ends. Negative if it doesn't end.
    RECEIVED double endTime = 0;
    RECEIVED double highestJackpotTotalBetSeedFactor = 0, highestJackpotWinSoFar = 0;
    RECEIVED Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots;
    // The name of the reward.
    RECEIVED Text programName;
    RECEIVED double factor = 0;
    RECEIVED Ref<DynamicAsset> dynamicAsset;
};

// The fire jackpots of all rooms. Functions that return a single jackpot return the first one that fits, or null.
class AppLoginFireJackpot : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<FireJackpotLobbyData>>> fireJackpots;

    Ref<List<Ref<FireJackpotLobbyData>>> getFireJackpotsForRoom(double roomId) const;
    Ref<FireJackpotLobbyData> getFireJackpotById(double id) const;
    Ref<FireJackpotLobbyData> getFireJackpotByProgramName(Text programName) const;
    void updateWinSoFar(Ref<ProgressiveJackpotData> progressiveJackpotData);
};
