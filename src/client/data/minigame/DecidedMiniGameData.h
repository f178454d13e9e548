#pragma once

// The data of mini-games whose result the server has decided in advance.

#include "data/minigame/MiniGameData.h"

class PrizeWheelPrize;

class DecidedMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    // The bet by which the amounts of the prizes are multiplied.
    RECEIVED double bet = 0;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};

// ---- Instant payout: the player wins one of several prizes ----

class InstantPayoutPrizeType : public Enum {
    CLASS()
public:
    static Constant<InstantPayoutPrizeType> Multiplier, Coins, MiniGame;
};

class InstantPayoutPrize : public BaseOrvixRPCObject {
    CLASS()
public:
    // The name of the prize's artwork.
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

    // The prize that the player wins, and the name of its artwork. Both are null if there is no such prize.
    PROPERTY Ref<InstantPayoutPrize> winningPrize() const;
    PROPERTY Text prizeProgramName() const;
    bool winsMiniGame() const;
};

// ---- Prize wheel ----

class PrizeWheelMiniGameData : public DecidedMiniGameData {
    CLASS()
public:
    // The prizes in the order of the wheel's segments.
    RECEIVED Ref<List<Ref<PrizeWheelPrize>>> prizes;
    RECEIVED int initialSpins = 0;
    // The prize of each spin, including the extra spins that the player wins.
    RECEIVED Ref<List<double>> winningPrizeIds;
    RECEIVED Ref<List<Ref<MiniGameSessionData>>> prizedMiniGameSessionDatas;
    // The factor that has multiplied the win. The amount of the win already includes it.
    RECEIVED int multiplier = 0;

    // These functions return the prize of a spin, and its position in the list of prizes. If there is no such spin,
    // they return null and -1.
    Ref<PrizeWheelPrize> getWinningPrizeBySpinIndex(int spinIndex) const;
    int getWinningPrizeIndexBySpinIndex(int spinIndex) const;
    // Returns the mini-game that the player wins on the wheel, or null if there is none.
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
    // The prize for finding enough of these symbols, as a multiple of the bet.
    RECEIVED double amount = 0;

    bool isMiniGame() const { return symbolType == ScratcherSymbolDefinitionType::MiniGame; }
};

class ScratcherMiniGameData : public DecidedMiniGameData {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ScratchCardSymbolDefinition>>> symbolDefinitions;
    // The name of the symbol at each position of the scratch card.
    RECEIVED Ref<List<Text>> symbolsOrder;
    RECEIVED int cardSize = 0;
    RECEIVED int matchCountToWin = 0;
    RECEIVED Text winningSymbol;
    RECEIVED double value = 0;
    RECEIVED Ref<MiniGameSessionData> prizedMiniGameSessionData;

    // Returns the symbol with this name, or null if there is none.
    Ref<ScratchCardSymbolDefinition> getSymbolDefinitionByName(Text name) const;
    Ref<ScratchCardSymbolDefinition> getWinningSymbolDefinition() const
    {
        return getSymbolDefinitionByName(winningSymbol);
    }
    // Returns the mini-game that the player wins with the card, or null if there is none.
    Ref<MiniGameSessionData> wonSession() const;
};

// A scratch card on which each position that the player scratches shows the next symbol, so the symbols have no fixed
// positions.
class ScratcherFirstMatchMiniGameData : public ScratcherMiniGameData {
    CLASS()
};

// A scratch card on which the symbols have fixed positions.
class ScratcherScratchAllMiniGameData : public ScratcherMiniGameData {
    CLASS()
};

// ---- Gift boxes ----

// The types of prizes in a game in which the player opens gift boxes. A "Terminator" pays like a "Win", but also ends
// the game.
class PickAndWinPrizeType : public Enum {
    CLASS()
public:
    static Constant<PickAndWinPrizeType> Win, Terminator, MultiplierUp, PlusPick, MiniGame;
};

class PickAndWinPrize : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<PickAndWinPrizeType> prizeType;
    // A multiple of the bet, an increase of the multiplier, or a number of picks, depending on the type.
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
    // The prizes in the order in which the player finds them, whichever boxes are opened.
    RECEIVED_AS("pickPrizes") Ref<List<Ref<PickAndWinPrize>>> prizes;
    RECEIVED int symbolCountToWinMiniGame = 0;

    // Returns the mini-game that the player wins, or null if the player doesn't find enough symbols for it.
    Ref<MiniGameSessionData> wonSession() const;
};
