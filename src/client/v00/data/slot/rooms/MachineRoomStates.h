/*
 * Declares what each machine's room remembers between spins, mostly as fields that are filled from
 * the received JSON. Several rooms keep separate values for the main game and the free spins. A
 * few rooms add behaviour: they look up wild symbols or jackpot amounts, or hold a bonus game that
 * keeps the spin session open until it is over.
 */
#pragma once

#include "runtime/Enum.h"
#include "v00/data/slot/bonusGames/BonusGameHolder.h"
#include "v00/data/slot/rooms/SwappableRoomState.h"

// Forward declarations are enough for the Ref fields below; the code that calls into these games
// includes their headers.
class DoubleOrNothingGame;
class JacksOrBetterGame;
class LuckyBoxGame;
class RoamingWildSpinResultFeature;
class ScoreJackpot;

// The room states of the older machines, which are kept from one spin to the next.

class Blast3RMFeatureMode : public Enum {
    CLASS(in blast3rm)
public:
    static Constant<Blast3RMFeatureMode> None, WildReels, Multiplier;
};

// Inherits the ten optional swappable symbols, which BlastRoomState does without.
class Blast3RMRoomState : public SwappableRoomState {
    CLASS(in blast3rm)
public:
    RECEIVED int featureSpinsCount = 0;
    RECEIVED Ref<Blast3RMFeatureMode> currentFeatureMode, nextFeatureMode;
    RECEIVED Ref<List<int>> wildReels;
};

class GrabRoomState : public SwappableRoomState {
    CLASS(in grab)
public:
    RECEIVED int respinsLeft = 0;
    RECEIVED Ref<SpinResult> originalSpinResult;
};

// Repeats the two fields of GrabRoomState but has no swappable symbols. Neither class derives from
// the other, so a change to these fields has to be made in both.
class GrabRespinsRoomState : public RoomState {
    CLASS(in grab)
public:
    RECEIVED int respinsLeft = 0;
    RECEIVED Ref<SpinResult> originalSpinResult;
};

class RainbowRoomState : public SwappableRoomState {
    CLASS(in rainbow)
public:
    RECEIVED Ref<List<int>> nextRainbowReels;
    RECEIVED Text nextRainbowSymbol;
};

class AztecRoomState : public RoomState {
    CLASS(in aztec)
public:
    RECEIVED Ref<List<Text>> endOfTimeSymbols;
    RECEIVED bool isEndOfTimeFeatureOn = false;
};

// Has the same fields as AztecRoomState, yet is a separate type, so one can't stand in for the
// other.
class FruitsRoomState : public RoomState {
    CLASS(in fruits)
public:
    RECEIVED Ref<List<Text>> endOfTimeSymbols;
    RECEIVED bool isEndOfTimeFeatureOn = false;
};

class BollywoodRoomState : public RoomState {
    CLASS(in bollywood)
public:
    RECEIVED Ref<List<int>> nextMainGameStickyReels, nextFreeSpinsStickyReels;
};

class HiddenTigersRoomState : public RoomState {
    CLASS(in hiddentigers)
public:
    // One wild reel for the main game, but two for the free spins.
    RECEIVED int mainGameNextWildReel = 0, freeSpinsNextWildReel0 = 0, freeSpinsNextWildReel1 = 0;
};

class FunkyRoomState : public RoomState {
    CLASS(in funky)
public:
    RECEIVED int winningSpinCount = 0;
};

class IceRoomState : public RoomState {
    CLASS(in ice)
public:
    RECEIVED Ref<RoamingWildSpinResultFeature> nextRoamingWildMainGame, nextRoamingWildFreeSpins;
};

class CatsRoomState : public RoomState {
    CLASS(in cats)
public:
    // Symbol names stay plain text here, unlike SymbolName fields, so whoever needs the symbol has
    // to look it up.
    RECEIVED Text nextMainGameLuckySymbolId;
    RECEIVED double nextMainGameLuckySymbolMultiplier = 0;
    RECEIVED Text nextFreeSpinsLuckySymbolId;
    RECEIVED double nextFreeSpinsLuckySymbolMultiplier = 0;
};

class WondersRoomState : public RoomState {
    CLASS(in wonders)
public:
    RECEIVED Text mainGameLuckySymbolId;
    RECEIVED double mainGameLuckySymbolMultiplier = 0;
    RECEIVED Text freeSpinsLuckySymbolId;
    RECEIVED double freeSpinsLuckySymbolMultiplier = 0;
};

class MultiplierLineRoomState : public RoomState {
    CLASS(in multiplierline)
public:
    RECEIVED Ref<List<int>> multipliers;
};

class TikiRoomState : public RoomState {
    CLASS(in tiki)
public:
    RECEIVED Ref<List<int>> nextMainGameWildReels, nextFreeSpinsWildReels;
};

class FireworksRoomState : public RoomState {
    CLASS(in fireworks)
public:
    // The names of the wild symbols on each reel. A state without them causes an error.
    Ref<List<Ref<List<Text>>>> reelWildValues;

    // Overridden because reelWildValues has no RECEIVED mark and must be read separately.
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
    // reelNumber counts from 0, and the state must have been read before, as reelWildValues is
    // null until then.
    Ref<List<Ref<SymbolId>>> getWildSymbolIdsForReel(int reelNumber) const;
};

// ---- Machines with a jackpot ----

class CarsRoomState : public RoomState {
    CLASS(in cars)
public:
    RECEIVED Ref<ScoreJackpot> jackpot;
};

class Cars2RoomState : public RoomState {
    CLASS(in cars2)
public:
    RECEIVED Ref<ScoreJackpot> jackpot;
};

class TreeRoomState : public RoomState {
    CLASS(in tree)
public:
    RECEIVED Ref<ScoreJackpot> jackpot;
};

class ParisRoomState : public RoomState {
    CLASS(in paris)
public:
    WIRE Ref<ScoreJackpot> jackpot;
};

class BlastFeatureMode : public Enum {
    CLASS(in blast)
public:
    // The same three constants as in Blast3RMFeatureMode, but values of one enum don't fit fields
    // of the other.
    static Constant<BlastFeatureMode> None, WildReels, Multiplier;
};

class BlastRoomState : public RoomState {
    CLASS(in blast)
public:
    RECEIVED int featureSpinsCount = 0;
    RECEIVED Ref<BlastFeatureMode> currentFeatureMode, nextFeatureMode;
    RECEIVED Ref<ScoreJackpot> jackpot;
    RECEIVED double previousFeatureAverageBets = 0;
    RECEIVED Ref<List<int>> wildReels;
};

class TripleWildJackpotType : public Enum {
    CLASS(in triplewild)
public:
    static Constant<TripleWildJackpotType> SMALL, BIG;
    // Returns the jackpot type with this name, or null if the name is unknown.
    static Ref<TripleWildJackpotType> fromName(Text name);
};

class TripleWildRoomState : public RoomState {
    CLASS(in triplewild)
public:
    RECEIVED double smallJackpotAmount = 0, bigJackpotAmount = 0;
    // The JSON key is winningName, so the member can be renamed but the string can't.
    RECEIVED_AS("winningName") Ref<TripleWildJackpotType> winningType;

    // Returns the small amount for SMALL and also for null.
    double getJackpotAmountByType(Ref<TripleWildJackpotType> jackpotType) const;
};

// ---- Machines with a bonus game ----

class BeachRoomState : public RoomState, public virtual BonusGameHolder {
    CLASS(in beach)
public:
    // Holds no game, and leaves isSpinSessionFinished() as it is inherited.
    Ref<Object> getBonusGame() override { return nullptr; }
};

class NYCRoomState : public RoomState, public virtual BonusGameHolder {
    CLASS(in nyc)
public:
    RECEIVED Ref<LuckyBoxGame> luckyBoxGame;

    Ref<Object> getBonusGame() override;
    // Combines the inherited answer with the gameOver flag of the box game.
    bool isSpinSessionFinished() override;
};

class HarvaleRoomState : public RoomState, public virtual BonusGameHolder {
    CLASS(in harvale)
public:
    RECEIVED bool jackpotWon = false;
    RECEIVED Ref<JacksOrBetterGame> bonusGame;
    // The game in which the player can bet the win on the next card. getBonusGame() doesn't return it, because the
    // player may leave it.
    RECEIVED Ref<DoubleOrNothingGame> doubleOrNothingGame;

    Ref<Object> getBonusGame() override;
    // Adds a check of bonusGame to the inherited answer; doubleOrNothingGame isn't consulted here.
    bool isSpinSessionFinished() override;
};
