#pragma once

#include "data/lobby/RoomLoginResponse.h"
#include "data/roulette/RouletteGameData.h"
#include "data/slot/PiggyBankSpinData.h"

class RouletteBetStatus : public Enum {
    CLASS()
public:
    static Constant<RouletteBetStatus> Succeed, RejectedBetsTimeOver, RejectedInsufficientFunds;
};

// A response that contains the current state of the game.
class RouletteProcessedObject : public Interface {
    INTERFACE()
    PROPERTY virtual Ref<RouletteGameData> gameData() const = 0;
    PROPERTY virtual Ref<List<Ref<PiggyBankSpinData>>> piggyBanks() const = 0;
};

class RouletteResponseBase : public TableResponse {
    CLASS()
};

// The response to an action at the roulette table. Contains the state of the game even if the server has refused the
// request.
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

// The response to a RouletteAckGameRequest, which says that the player has seen the result of a game. Contains the next
// game.
class RouletteAckGameResponse : public RouletteGameResponse {
    CLASS()
};

class RouletteUpdateBetsResponse : public RouletteGameResponse {
    CLASS()
public:
    RECEIVED Ref<RouletteBetStatus> betStatus;

    // Returns whether the server has rejected the player's bets. Throws an error if the status is missing.
    bool isPlayerBetsRejected() const
    {
        if (!betStatus)
            throw Error("Unknown RouletteBetStatus null");
        return betStatus != RouletteBetStatus::Succeed;
    }
};

// The state of the table when the player enters it or changes the bet level.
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
