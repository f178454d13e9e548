#pragma once

#include "data/baccarat/BaccaratGameData.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/PiggyBankSpinData.h"

class BaccaratBetStatus : public Enum {
    CLASS()
public:
    static Constant<BaccaratBetStatus> Succeed, RejectedBetsTimeOver, RejectedInsufficientFunds, RejectedOldBetRevision;
};

// Every answer that carries a snapshot of the game.
class BaccaratProcessedObject : public Interface {
    INTERFACE()
    PROPERTY virtual Ref<BaccaratGameData> gameData() const = 0;
    PROPERTY virtual Ref<List<Ref<PiggyBankSpinData>>> piggyBanks() const = 0;
};

class BaccaratResponseBase : public TableResponse {
    CLASS()
};

// Also one that refuses what was asked carries the game as it stands.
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

// Carries the next game.
class BaccaratAckGameResponse : public BaccaratGameResponse {
    CLASS()
};

class BaccaratSetBetResponse : public BaccaratGameResponse {
    CLASS()
public:
    RECEIVED Ref<BaccaratBetStatus> betStatus;
};

// What the table begins with, also after a change of the bet level.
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
