#pragma once

#include "common/utils/WeightList.h"
#include "data/slot/SpinResultFeature.h"

class FeatureBarLocation;
class MiniGameData;
class SpinResult;

// A symbol that the player collects for the jackpot, with the current progress.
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

// A jackpot that the player wins by collecting symbols.
class LingoJackpotData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, totalBetFactor = 0;
    RECEIVED Text roomPakUrl;
    RECEIVED double endTime = 0, winSoFar = 0;
    RECEIVED Ref<MiniGameData> miniGameData;
    RECEIVED double newPrizeSeedAfterWin = 0;
    // How likely it is that the player gets no symbol, compared to the weights of the symbols.
    RECEIVED int noSymbolWeight = 0;
    RECEIVED Ref<List<Ref<LingoJackpotSymbol>>> symbols;
    RECEIVED Ref<List<Text>> miniGamePakUrlsForRoomLogin;
    RECEIVED Text programName;
    RECEIVED Ref<FeatureBarLocation> roomFeatureBarLocation;
    RECEIVED int roomFeatureBarPriority = 0;

    // Returns the symbol with this name, or null if there is none.
    Ref<LingoJackpotSymbol> getSymbol(Text symbolName) const;
    bool hasMiniGameData() const { return bool(miniGameData); }
    // Returns whether no symbol is left to collect. This is also true if the jackpot has no symbols at all.
    bool isWin() const;
    // Returns true if the player has collected all symbols. A jackpot without symbols can't be won.
    UNLISTED bool hasBeenWon() const { return symbols && !symbols->isEmpty() && isWin(); }
};

class LingoJackpotRoomLoginData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<LingoJackpotData> jackpotData;
    RECEIVED Ref<List<Text>> miniGamePakUrls;
    RECEIVED Text symbolSource;

    static Ref<List<Ref<LingoJackpotData>>> getJackpots(Ref<List<Ref<LingoJackpotRoomLoginData>>> loginData);
};

// The symbols that the player has collected with a spin, with one name for each position of the reels.
class LingoJackpotSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Ref<List<Text>> symbolNames;
    RECEIVED double jackpotId = 0;

    Ref<SpinResultFeatureType> getType() const override { return SpinResultFeatureType::LingoJackpot; }
    // Returns what the spin has brought for this jackpot, or null if there is nothing.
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

// The lingo jackpots of all rooms. Functions that return a single jackpot return the first one that fits, or null.
class AppLoginLingoJackpot : public BaseOrvixRPCObject {
    CLASS()
public:
    Ref<List<Ref<LingoJackpotLobbyData>>> getJackpotsForRoom(double roomId) const;
    Ref<LingoJackpotLobbyData> getJackpotById(double id) const;
    Ref<LingoJackpotLobbyData> getJackpotByProgramName(Text programName) const;
    // Sets the current prize (`winSoFar`) of all jackpots with this id.
    void updateWinSoFar(double jackpotId, double winSoFar);

private:
    RECEIVED_AS("jackpots") Ref<List<Ref<LingoJackpotLobbyData>>> _jackpots;
};
