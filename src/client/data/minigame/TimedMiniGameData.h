#pragma once

// The records of the games in which the player taps against the clock, and the client reports what was won.

#include "data/minigame/MiniGameData.h"

class WeightList;

// ---- Flying prizes ----

class FlyingPrizesPrize : public BaseOrvixRPCObject {
    CLASS()
public:
    // Chooses its art.
    RECEIVED Text programName;
    RECEIVED Text prizeType;
    // A multiplier of the bet, dollars or energy, by its type.
    RECEIVED double prizeValue = 0;
    RECEIVED int count = 0;

    bool isMultiplier() const { return prizeType == "Multiplier"; }
    bool isEnergy() const { return prizeType == "Mirtaz_Energy"; }
    // The coins or the energy of one tap.
    double computeAmount(double gameBet) const;
};

class FlyingPrizesMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Ref<List<Text>> allProgramNames;
    RECEIVED Text pakUrl;
    RECEIVED double miniGameId = 0;
    RECEIVED Text sessionId;
    // Duration in seconds.
    RECEIVED int gameDuration = 0;
    RECEIVED double gameBet = 0;

    // Each kind as often as it flies, shuffled once.
    PROPERTY Ref<List<Ref<FlyingPrizesPrize>>> prizes();
    Ref<FlyingPrizesPrize> getPrizeByName(Text name) const;
    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }

private:
    RECEIVED_AS("prizes") Ref<List<Ref<FlyingPrizesPrize>>> _kinds;
    Ref<List<Ref<FlyingPrizesPrize>>> _flights;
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
    // The points that beat one enemy.
    RECEIVED int targetScore = 0;
    RECEIVED int enemyBeatCountTarget = 0;
    // Duration in seconds.
    RECEIVED int duration = 0;
    RECEIVED int hitIntervalInMs = 0;
    // Coins for each point of a tap, and of the tap that beats an enemy.
    RECEIVED double coinsFactor = 0;
    RECEIVED double coinsFactorLastClick = 0;
    // Points before the bet; null when there is nothing to draw.
    Ref<WeightList> playerPointsPerClick, timedHitPointsPerHit;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

private:
    // Value, weight, value, weight ...
    RECEIVED_AS("playerPointsPerClick") Ref<List<int>> _tapPairs;
    RECEIVED_AS("timedHitPointsPerHit") Ref<List<int>> _blowPairs;
};

class ClickerMiniGameClaimResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<MiniGameData> miniGameData;
};
