#pragma once

#include "data/dynamiccontent/DynamicAsset.h"

// What a progressive reward of a fire jackpot stands at.
class ProgressiveJackpotData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text model;
    // "anything.JACKPOT.REWARD", with the two program names.
    RECEIVED Text id;
    RECEIVED double prizeAmount = 0;
    RECEIVED Text rewardProgramName;
    // Of the total bet.
    RECEIVED double seed = 0;

    // Once only: an answer with several results is delivered again for each.
    void addSeed(double totalBet);

private:
    bool _isSeeded = false;
};

// A fire jackpot with one of its rewards, as the lobby shows it.
class FireJackpotLobbyData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text fireJackpotProgramName;
    RECEIVED Ref<List<double>> roomIds;
    RECEIVED Text lobbyPakUrl;
    RECEIVED int lobbyPakPriority = 0;
    RECEIVED Text lobbyGeneralIndicatorPakUrl;
    // Below 0 it has no end.
    RECEIVED double endTime = 0;
    RECEIVED double highestJackpotTotalBetSeedFactor = 0, highestJackpotWinSoFar = 0;
    RECEIVED Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots;
    // Of the reward.
    RECEIVED Text programName;
    RECEIVED double factor = 0;
    RECEIVED Ref<DynamicAsset> dynamicAsset;
};

// The fire jackpots of all rooms. A search gives the first that fits, or null.
class AppLoginFireJackpot : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<FireJackpotLobbyData>>> fireJackpots;

    Ref<List<Ref<FireJackpotLobbyData>>> getFireJackpotsForRoom(double roomId) const;
    Ref<FireJackpotLobbyData> getFireJackpotById(double id) const;
    Ref<FireJackpotLobbyData> getFireJackpotByProgramName(Text programName) const;
    void updateWinSoFar(Ref<ProgressiveJackpotData> progressiveJackpotData);
};
