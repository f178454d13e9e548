#pragma once

#include "data/minigame/MiniGame.h"
#include "data/minigame/MiniGameData.h"

class PrizeQuest;

class PrizeQuestSquare : public BaseOrvixRPCObject {
    CLASS()
public:
    // The name of the square's artwork.
    RECEIVED Text programName;
    // The prize for a player who lands on this square, as a multiple of the bet.
    RECEIVED double betFactor = 0;

    Ref<PrizeQuest> quest;
    int index = 0;

    void onCreated(Ref<PrizeQuest> itsQuest, int itsIndex);
};

class PrizeQuestPower : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text programName;
    RECEIVED int quantity = 0;
};

// The bet that determines the prizes while the player has more than `minMoves` moves left.
class PrizeQuestBetLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int minMoves = 0;
    RECEIVED double bet = 0;
};

class PrizeQuestPromotion : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text description;
    RECEIVED double endTime = 0;
};

// A board game that is available for a limited time. With each move the player advances by some squares and wins the
// prize of the last one.
class PrizeQuest : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED int movesLeft = 0;
    RECEIVED int currentSquare = 0;
    RECEIVED Text pakUrl;
    RECEIVED Text programName;
    RECEIVED double endTime = 0;
    RECEIVED Ref<List<Ref<PrizeQuestSquare>>> squares;
    RECEIVED Ref<List<Ref<PrizeQuestBetLevel>>> betLevels;
    RECEIVED Ref<List<Ref<PrizeQuestPower>>> powers;
    RECEIVED Ref<PrizeQuestPromotion> promotion;
    RECEIVED Ref<DynamicAsset> dynamicAsset;
    RECEIVED bool downloadAhead = false;

    PROPERTY int numSquares() const { return squares ? squares->size() : 0; }
    // Returns the power with this name, or null if there is none.
    Ref<PrizeQuestPower> getPowerByName(Text name) const;
    // Returns the only level that applies to the number of moves left. Throws an error if there are no levels.
    Ref<PrizeQuestBetLevel> getBetLevels() const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// A single move on the board.
class PrizeQuestRound : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int steps = 0;
    RECEIVED double winAmount = 0;
    // The mini-game that the player has won with this move. Null if there is none.
    RECEIVED Ref<MiniGameData> miniGameData;
};

class PrizeQuestPlayResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<PrizeQuestRound>>> rounds;
    // The state of the quest after the player's moves.
    RECEIVED Ref<PrizeQuest> prizeQuest;
};

// Moves in a prize quest (a board game) that the player gets with an offer.
class PrizeQuestMiniGame : public MiniGame {
    CLASS()
public:
    RECEIVED int moves = 0;

    void decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType) override;
};

// A reward that clears the player's path on the board of a prize quest.
class PrizeQuestUnblockMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED Ref<PrizeQuest> prizeQuest;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }
};
