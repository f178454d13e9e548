#pragma once

#include "data/baccarat/BaccaratGameData.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/PiggyBankSpinData.h"

class BaccaratBetStatus : public Enum {
    CLASS()
public:
    static Constant<BaccaratBetStatus> Succeed, RejectedBetsTimeOver, RejectedInsufficientFunds, RejectedOldBetRevision;
};

// A response that contains the current state of the game.
class BaccaratProcessedObject : public Interface {
    INTERFACE()
    PROPERTY virtual Ref<BaccaratGameData> gameData() const = 0;
    PROPERTY virtual Ref<List<Ref<PiggyBankSpinData>>> piggyBanks() const = 0;
};

class BaccaratResponseBase : public TableResponse {
    CLASS()
};

// The response to an action at the baccarat table. Contains the state of the game even if the server has refused the
// request.
class BaccaratGameResponse : public BaccaratResponseBase, public virtual BaccaratProcessedObject {
    CLASS()
public:
    PROPERTY Ref<BaccaratGameData> gameData() const override { return _gameData; }
    PROPERTY Ref<List<Ref<PiggyBankSpinData>>> piggyBanks() const override { return TableResponse::piggyBanks(); }

private:
    RECEIVED_AS("gameData") Ref<BaccaratGameData> _gameData;
};

class BaccaratPollGameDataResponse : public BaccaratGameResponse {
    CLASS()
};

// The response to a BaccaratAckGameRequest, which says that the player has seen the result of a game. Contains the next
// game.
class BaccaratAckGameResponse : public BaccaratGameResponse {
    CLASS()
};

class BaccaratSetBetResponse : public BaccaratGameResponse {
    CLASS()
public:
    RECEIVED Ref<BaccaratBetStatus> betStatus;
};

// The state of the table when the player enters it or changes the bet level.
class BaccaratRoomLoginResponse : public RoomLoginResponse, public virtual BaccaratProcessedObject {
    CLASS()
public:
    PROPERTY Ref<BaccaratGameData> gameData() const override { return _gameData; }
    PROPERTY Ref<List<Ref<PiggyBankSpinData>>> piggyBanks() const override
    {
        return make<List<Ref<PiggyBankSpinData>>>();
    }

private:
    RECEIVED_AS("gameData") Ref<BaccaratGameData> _gameData;

public:
    RECEIVED double betLevelId = 0;
    RECEIVED Ref<List<double>> betAmounts;
    RECEIVED int playerActionMaxDuration = 0;
    RECEIVED Ref<BasicUser> user;
};
