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

// A response that contains the current state of the game.
class BlackjackProcessedObject : public Interface {
    INTERFACE()
    PROPERTY virtual Ref<BlackjackGameData> gameData() const = 0;
    PROPERTY virtual Ref<List<Ref<PiggyBankSpinData>>> piggyBanks() const = 0;
};

class BlackjackResponseBase : public TableResponse {
    CLASS()
};

// The response to an action at the blackjack table. Contains the state of the game even if the server has refused the
// request.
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

// The response to a BlackjackAckGameRequest, which says that the player has seen the result of a game. Contains the
// next game.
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

// The response to a hit, a stand, a split or a double.
class BlackjackPlayerActionResponse : public BlackjackGameResponse {
    CLASS()
public:
    RECEIVED Ref<BlackjackPlayerMoveStatus> status;

    // Notes in the game data whether the server has accepted a "double". Called when the response to it has arrived.
    void noteDoubleHit()
    {
        if (auto game = gameData())
            game->doubleHitApproved = status == BlackjackPlayerMoveStatus::Succeed;
    }
};

// The state of the table when the player enters it or changes the bet level.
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
