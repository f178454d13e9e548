#pragma once

#include "data/lobby/RoomLoginResponse.h"
#include "data/roulette/RouletteGameData.h"
#include "data/slot/PiggyBankSpinData.h"

class RouletteBetStatus : public Enum {
    CLASS()
public:
    static Constant<RouletteBetStatus> Succeed, RejectedBetsTimeOver, RejectedInsufficientFunds;
};

// Every answer that carries a snapshot of the game.
class RouletteProcessedObject : public Interface {
    INTERFACE()
    PROPERTY virtual Ref<RouletteGameData> gameData() const = 0;
    PROPERTY virtual Ref<List<Ref<PiggyBankSpinData>>> piggyBanks() const = 0;
};

class RouletteResponseBase : public TableResponse {
    CLASS()
};

// Also one that refuses what was asked carries the game as it stands.
class RouletteGameResponse : public RouletteResponseBase, public virtual RouletteProcessedObject {
    CLASS()
public:
    PROPERTY Ref<RouletteGameData> gameData() const override { return _gameData; }
    PROPERTY Ref<List<Ref<PiggyBankSpinData>>> piggyBanks() const override { return TableResponse::piggyBanks(); }

private:
    RECEIVED_AS("gameData") Ref<RouletteGameData> _gameData;
};

class RoulettePollGameDataResponse : public RouletteGameResponse {
    CLASS()
};

// Carries the next game.
class RouletteAckGameResponse : public RouletteGameResponse {
    CLASS()
};

class RouletteUpdateBetsResponse : public RouletteGameResponse {
    CLASS()
public:
    RECEIVED Ref<RouletteBetStatus> betStatus;

    // An error without a status.
    bool isPlayerBetsRejected() const;
};

// What the table begins with, also after a change of the bet level.
class RouletteRoomLoginResponse : public RoomLoginResponse, public virtual RouletteProcessedObject {
    CLASS()
public:
    PROPERTY Ref<RouletteGameData> gameData() const override { return _gameData; }
    PROPERTY Ref<List<Ref<PiggyBankSpinData>>> piggyBanks() const override { return nullptr; }

private:
    RECEIVED_AS("gameData") Ref<RouletteGameData> _gameData;

public:
    RECEIVED double gameId = 0, betLevelId = 0;
    RECEIVED Ref<List<double>> betAmounts;
    RECEIVED double maxTotalBetInGame = 0;
    RECEIVED int betRevision = 0;
    RECEIVED Ref<List<int>> previousWinningNumbers;
    RECEIVED Ref<BasicUser> user;
};
