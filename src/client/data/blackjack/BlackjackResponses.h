#pragma once

#include "data/blackjack/BlackjackGameData.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/PiggyBankSpinData.h"

class BlackjackBetStatus : public Enum {
    CLASS()
public:
    static Constant<BlackjackBetStatus> Succeed, RejectedBetsTimeOver, RejectedInsufficientFunds,
        RejectedOldActionRevision;
};

class BlackjackInsuranceStatus : public Enum {
    CLASS()
public:
    static Constant<BlackjackInsuranceStatus> Succeed, RejectedNotAValidMove, RejectedInsufficientFunds,
        RejectedOldActionRevision;
};

class BlackjackPlayerMoveStatus : public Enum {
    CLASS()
public:
    static Constant<BlackjackPlayerMoveStatus> Succeed, RejectedNotPlayerTurn, RejectedNotAValidMove,
        RejectedOldActionRevision, RejectedInsufficientFunds;
};

// Every answer that carries a snapshot of the game.
class BlackjackProcessedObject : public Interface {
    INTERFACE()
    PROPERTY virtual Ref<BlackjackGameData> gameData() const = 0;
    PROPERTY virtual Ref<List<Ref<PiggyBankSpinData>>> piggyBanks() const = 0;
};

class BlackjackResponseBase : public TableResponse {
    CLASS()
};

// Also one that refuses what was asked carries the game as it stands.
class BlackjackGameResponse : public BlackjackResponseBase, public virtual BlackjackProcessedObject {
    CLASS()
public:
    PROPERTY Ref<BlackjackGameData> gameData() const override { return _gameData; }
    PROPERTY Ref<List<Ref<PiggyBankSpinData>>> piggyBanks() const override { return TableResponse::piggyBanks(); }

private:
    RECEIVED_AS("gameData") Ref<BlackjackGameData> _gameData;
};

class BlackjackPollGameDataResponse : public BlackjackGameResponse {
    CLASS()
};

// Carries the next game.
class BlackjackAckGameResponse : public BlackjackGameResponse {
    CLASS()
};

class BlackjackSetGameBetResponse : public BlackjackGameResponse {
    CLASS()
public:
    RECEIVED Ref<BlackjackBetStatus> betStatus;
};

class BlackjackInsuranceResponse : public BlackjackGameResponse {
    CLASS()
public:
    RECEIVED Ref<BlackjackInsuranceStatus> status;
};

// Answers a hit, a stand, a split and a double.
class BlackjackPlayerActionResponse : public BlackjackGameResponse {
    CLASS()
public:
    RECEIVED Ref<BlackjackPlayerMoveStatus> status;

    // For the answer to a double: marks its snapshot, unless the server refused.
    void noteDoubleHit();
};

// What the table begins with, also after a change of the bet level.
class BlackjackRoomLoginResponse : public RoomLoginResponse, public virtual BlackjackProcessedObject {
    CLASS()
public:
    PROPERTY Ref<BlackjackGameData> gameData() const override { return _gameData; }
    PROPERTY Ref<List<Ref<PiggyBankSpinData>>> piggyBanks() const override { return nullptr; }

private:
    RECEIVED_AS("gameData") Ref<BlackjackGameData> _gameData;

public:
    RECEIVED double betLevelId = 0;
    RECEIVED Ref<List<double>> betAmounts;
    RECEIVED int playerActionMaxDuration = 0;
    RECEIVED Ref<BasicUser> user;
};
