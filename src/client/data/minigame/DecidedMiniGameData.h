#pragma once

// The records of the games whose whole course the server has decided.

#include "data/minigame/MiniGameData.h"

class PrizeWheelPrize;

// What they have in common.
class DecidedMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    // What the amounts of its prizes multiply.
    RECEIVED double bet = 0;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};

// ---- One prize of a set ----

class InstantPayoutPrizeType : public Enum {
    CLASS()
public:
    static Constant<InstantPayoutPrizeType> Multiplier, Coins, MiniGame;
};

class InstantPayoutPrize : public BaseOrvixRPCObject {
    CLASS()
public:
    // Chooses its art.
    RECEIVED Text programName;
    RECEIVED Ref<InstantPayoutPrizeType> prizeType;
    RECEIVED double amount = 0;

    bool isMiniGame() const { return prizeType == InstantPayoutPrizeType::MiniGame; }
    double computeWinAmount(double bet) const;
};

class InstantPayoutMiniGameData : public DecidedMiniGameData {
    CLASS()
public:
    RECEIVED int multiplier = 0;
    RECEIVED int prizeIndex = 0;
    RECEIVED Ref<List<Ref<InstantPayoutPrize>>> prizes;
    RECEIVED Ref<List<Ref<MiniGameSessionData>>> prizedMiniGameSessionDatas;

    // Both are null when the index is outside the set.
    PROPERTY Ref<InstantPayoutPrize> winningPrize() const;
    PROPERTY Text prizeProgramName() const;
    bool winsMiniGame() const;
};

// ---- The wheel ----

class PrizeWheelMiniGameData : public DecidedMiniGameData {
    CLASS()
public:
    // One a slice.
    RECEIVED Ref<List<Ref<PrizeWheelPrize>>> prizes;
    RECEIVED int initialSpins = 0;
    // One for every spin, also for those that are won.
    RECEIVED Ref<List<double>> winningPrizeIds;
    RECEIVED Ref<List<Ref<MiniGameSessionData>>> prizedMiniGameSessionDatas;
    // The win holds it already.
    RECEIVED int multiplier = 0;

    // Null, and -1, for a spin that has none.
    Ref<PrizeWheelPrize> getWinningPrizeBySpinIndex(int spinIndex) const;
    int getWinningPrizeIndexBySpinIndex(int spinIndex) const;
    // Null unless one of the spins wins a mini-game.
    Ref<MiniGameSessionData> wonSession() const;
};

// ---- Scratch cards ----

class ScratcherSymbolDefinitionType : public Enum {
    CLASS()
public:
    static Constant<ScratcherSymbolDefinitionType> Multiplier, MiniGame;
};

class ScratchCardSymbolDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED Ref<ScratcherSymbolDefinitionType> symbolType;
    // So many bets for a match.
    RECEIVED double amount = 0;

    bool isMiniGame() const { return symbolType == ScratcherSymbolDefinitionType::MiniGame; }
};

class ScratcherMiniGameData : public DecidedMiniGameData {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ScratchCardSymbolDefinition>>> symbolDefinitions;
    // A name for each cell.
    RECEIVED Ref<List<Text>> symbolsOrder;
    RECEIVED int cardSize = 0;
    RECEIVED int matchCountToWin = 0;
    RECEIVED Text winningSymbol;
    RECEIVED double value = 0;
    RECEIVED Ref<MiniGameSessionData> prizedMiniGameSessionData;

    // Null when there is none.
    Ref<ScratchCardSymbolDefinition> getSymbolDefinitionByName(Text name) const;
    Ref<ScratchCardSymbolDefinition> getWinningSymbolDefinition() const
    {
        return getSymbolDefinitionByName(winningSymbol);
    }
    // Null unless the winning symbol is a mini-game.
    Ref<MiniGameSessionData> wonSession() const;
};

// The symbols come out in their order, whichever cells are touched.
class ScratcherFirstMatchMiniGameData : public ScratcherMiniGameData {
    CLASS()
};

// The symbols lie on the card in their order.
class ScratcherScratchAllMiniGameData : public ScratcherMiniGameData {
    CLASS()
};

// ---- Gift boxes ----

// A terminator pays as a win does, and ends the game.
class PickAndWinPrizeType : public Enum {
    CLASS()
public:
    static Constant<PickAndWinPrizeType> Win, Terminator, MultiplierUp, PlusPick, MiniGame;
};

class PickAndWinPrize : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<PickAndWinPrizeType> prizeType;
    // Bets, steps of the multiplier, or picks.
    RECEIVED double amount = 0;

    bool isWinOrTerminator() const { return prizeType == PickAndWinPrizeType::Win || isTerminator(); }
    bool isTerminator() const { return prizeType == PickAndWinPrizeType::Terminator; }
    bool isMultiplierUp() const { return prizeType == PickAndWinPrizeType::MultiplierUp; }
    bool isPlusPick() const { return prizeType == PickAndWinPrizeType::PlusPick; }
    bool isMiniGame() const { return prizeType == PickAndWinPrizeType::MiniGame; }
};

class PickAndWinMiniGameData : public DecidedMiniGameData {
    CLASS()
public:
    RECEIVED int initialPicks = 0;
    RECEIVED Ref<MiniGameSessionData> prizedMiniGameSessionData;
    // One a box, in the order in which they are found.
    RECEIVED_AS("pickPrizes") Ref<List<Ref<PickAndWinPrize>>> prizes;
    RECEIVED int symbolCountToWinMiniGame = 0;

    // Null unless the picks find enough symbols for it.
    Ref<MiniGameSessionData> wonSession() const;
};
