#pragma once

#include "common/utils/WeightList.h"
#include "data/slot/SpinResultFeature.h"

class FeatureBarLocation;
class MiniGameData;
class SpinResult;

// One of the symbols that are collected, and how far the player is with it.
class LingoJackpotSymbol : public BaseOrvixRPCObject, public virtual HasWeight {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED int matchesSoFar = 0, matchesToComplete = 0;

    PROPERTY int weight() override { return _weight; }
    PROPERTY void setWeight(int weight) { _weight = weight; }
    bool isFullyMatched() const { return matchesSoFar >= matchesToComplete; }

private:
    RECEIVED_AS("weight") int _weight = 0;
};

// A jackpot that is won by collecting symbols.
class LingoJackpotData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, totalBetFactor = 0;
    RECEIVED Text roomPakUrl;
    RECEIVED double endTime = 0, winSoFar = 0;
    RECEIVED Ref<MiniGameData> miniGameData;
    RECEIVED double newPrizeSeedAfterWin = 0;
    // Beside the weights of the symbols.
    RECEIVED int noSymbolWeight = 0;
    RECEIVED Ref<List<Ref<LingoJackpotSymbol>>> symbols;
    RECEIVED Ref<List<Text>> miniGamePakUrlsForRoomLogin;
    RECEIVED Text programName;
    RECEIVED Ref<FeatureBarLocation> roomFeatureBarLocation;
    RECEIVED int roomFeatureBarPriority = 0;

    // Null when there is none.
    Ref<LingoJackpotSymbol> getSymbol(Text symbolName) const;
    bool hasMiniGameData() const { return bool(miniGameData); }
    // Also without any symbols.
    bool isWin() const;
};

class LingoJackpotRoomLoginData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<LingoJackpotData> jackpotData;
    RECEIVED Ref<List<Text>> miniGamePakUrls;
    RECEIVED Text symbolSource;

    static Ref<List<Ref<LingoJackpotData>>> getJackpots(Ref<List<Ref<LingoJackpotRoomLoginData>>> loginData);
};

// The symbols that a spin has brought: a name for each of its cells.
class LingoJackpotSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Ref<List<Text>> symbolNames;
    RECEIVED double jackpotId = 0;

    Ref<SpinResultFeatureType> getType() const override { return SpinResultFeatureType::LingoJackpot; }
    // Null when the result has none for that jackpot.
    static Ref<LingoJackpotSpinResultFeature> searchSpindResult(Ref<SpinResult> spinResult, double jackpotId);
};

// ---- In the lobby ----

class LingoJackpotLobbyData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Ref<List<double>> roomIds;
    RECEIVED Text lobbyPakUrl;
    RECEIVED int lobbyPakPriority = 0;
    RECEIVED double endTime = 0, winSoFar = 0;
    RECEIVED Text programName;
};

// The lingo jackpots of all rooms. A search gives the first that fits, or null.
class AppLoginLingoJackpot : public BaseOrvixRPCObject {
    CLASS()
public:
    Ref<List<Ref<LingoJackpotLobbyData>>> getJackpotsForRoom(double roomId) const;
    Ref<LingoJackpotLobbyData> getJackpotById(double id) const;
    Ref<LingoJackpotLobbyData> getJackpotByProgramName(Text programName) const;
    // Of all with that id.
    void updateWinSoFar(double jackpotId, double winSoFar);

private:
    RECEIVED_AS("jackpots") Ref<List<Ref<LingoJackpotLobbyData>>> _jackpots;
};
