#pragma once

// The data of mini-games in which the player has to tap quickly. The client tells the server what the player has won.

#include "data/minigame/MiniGameData.h"

class WeightList;

// ---- Flying prizes ----

class FlyingPrizesPrize : public BaseOrvixRPCObject {
    CLASS()
public:
    // The name of the prize's artwork.
    RECEIVED Text programName;
    RECEIVED Text prizeType;
    // A multiple of the bet, an amount in dollars, or energy, depending on the type.
    RECEIVED double prizeValue = 0;
    RECEIVED int count = 0;

    bool isMultiplier() const { return prizeType == "Multiplier"; }
    bool isEnergy() const { return prizeType == "Mirtaz_Energy"; }
    // Returns the coins or the energy that the player gets for one tap.
    double computeAmount(double gameBet) const;
};

class FlyingPrizesMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Ref<List<Text>> allProgramNames;
    RECEIVED Text pakUrl;
    RECEIVED double miniGameId = 0;
    RECEIVED Text sessionId;
    // The duration in seconds.
    RECEIVED int gameDuration = 0;
    RECEIVED double gameBet = 0;

    // Returns all prizes that fly across the screen, in a random order that stays the same.
    PROPERTY Ref<List<Ref<FlyingPrizesPrize>>> prizes();
    Ref<FlyingPrizesPrize> getPrizeByName(Text name) const;
    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }

private:
    RECEIVED_AS("prizes") Ref<List<Ref<FlyingPrizesPrize>>> _kinds;
    Ref<List<Ref<FlyingPrizesPrize>>> _flyingPrizes;
};

class FlyingPrizesClaimRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit FlyingPrizesClaimRequest(Text sessionId = nullptr, Ref<List<Text>> prizeProgramNames = nullptr)
        : sessionId(std::move(sessionId)), prizeProgramNames(std::move(prizeProgramNames))
    {
    }

    SENT Text sessionId;
    SENT Ref<List<Text>> prizeProgramNames;
};

class FlyingPrizesClaimResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<MiniGameSessionData>>> prizedMiniGameSessionDatas;
};

// ---- The clicker ----

class ClickerMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED Text sessionId;
    RECEIVED double gameBet = 0;
    // The points that are necessary to defeat an enemy.
    RECEIVED int targetScore = 0;
    RECEIVED int enemyBeatCountTarget = 0;
    // The duration in seconds.
    RECEIVED int duration = 0;
    RECEIVED int hitIntervalInMs = 0;
    // The coins for each point of a tap. The second factor applies to the tap that defeats an enemy.
    RECEIVED double coinsFactor = 0;
    RECEIVED double coinsFactorLastClick = 0;
    // The possible points for a tap, and for the automatic hits at regular intervals, before they are multiplied by the
    // bet. Null if there are none.
    Ref<WeightList> playerPointsPerClick, timedHitPointsPerHit;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

private:
    // The possible points for a tap, and for the automatic hits at regular intervals. In both lists, each number of
    // points is followed by its weight.
    RECEIVED_AS("playerPointsPerClick") Ref<List<int>> _tapWeights;
    RECEIVED_AS("timedHitPointsPerHit") Ref<List<int>> _timedHitWeights;
};

class ClickerMiniGameClaimResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<MiniGameData> miniGameData;
};
