#pragma once

#include "data/minigame/MiniGame.h"
#include "data/minigame/MiniGameData.h"

class PrizeQuest;

class PrizeQuestSquare : public BaseOrvixRPCObject {
    CLASS()
public:
    // Chooses its art.
    RECEIVED Text programName;
    // What it pays who lands on it, in bets.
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

// What the squares pay by, while the player has more moves than `minMoves`.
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

// A board game for a time: each move takes the player some squares on, and the square pays.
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
    // Null when it has none of that name.
    Ref<PrizeQuestPower> getPowerByName(Text name) const;
    // The one level that fits the moves left; an error without any.
    Ref<PrizeQuestBetLevel> getBetLevels() const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// One move.
class PrizeQuestRound : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int steps = 0;
    RECEIVED double winAmount = 0;
    // Null for most.
    RECEIVED Ref<MiniGameData> miniGameData;
};

class PrizeQuestPlayResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<PrizeQuestRound>>> rounds;
    // As it is afterwards.
    RECEIVED Ref<PrizeQuest> prizeQuest;
};

// Moves, as an offer promises them.
class PrizeQuestMiniGame : public MiniGame {
    CLASS()
public:
    RECEIVED int moves = 0;

    void decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType) override;
};

// The way on the board was cleared.
class PrizeQuestUnblockMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED Ref<PrizeQuest> prizeQuest;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }
};
