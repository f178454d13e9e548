/*
 * Defines what the client sends to the server during a game of blackjack. Each request carries the
 * room and the game through TableGameRequest, and the moves share BlackjackActionRequest, which
 * adds the action revision. The classes hold data only: the constructor fills the fields, and
 * those marked SENT are the payload. The answers are the response classes for the blackjack table,
 * which bring the new state of the game.
 */
#pragma once

#include "data/table/TableRecords.h"

// Asks for the current state of the game. The constructor ignores its last parameter, which exists only because similar
// requests have it.
class BlackjackPollGameDataRequest : public TableGameRequest {
    CLASS()
public:
    explicit BlackjackPollGameDataRequest(double roomId = 0, double gameId = 0, int /*actionRevision*/ = 0)
        : TableGameRequest(roomId, gameId)
    {
    }
};

// Carries its own action revision because it derives directly from TableGameRequest: a bet comes
// before the cards and is not one of the moves. The answer's betStatus tells whether the bet was
// accepted, came too late, exceeded the funds or had an old revision.
class BlackjackSetGameBetRequest : public TableGameRequest {
    CLASS()
public:
    explicit BlackjackSetGameBetRequest(
        double roomId = 0, double gameId = 0, double gameBet = 0, bool completeBets = false, int actionRevision = 0)
        : TableGameRequest(roomId, gameId), completeBets(completeBets), actionRevision(actionRevision), gameBet(gameBet)
    {
    }

    SENT bool completeBets;
    SENT int actionRevision;
    SENT double gameBet;
};

// A move of the player after the cards were dealt.
class BlackjackActionRequest : public TableGameRequest {
    CLASS()
public:
    explicit BlackjackActionRequest(double roomId = 0, double gameId = 0, int actionRevision = 0)
        : TableGameRequest(roomId, gameId), actionRevision(actionRevision)
    {
    }

    // Relates to actionRevision in the player's data, which counts the actions that the server has
    // accepted. The server can refuse a move with RejectedOldActionRevision.
    SENT int actionRevision;
};

// Carries either answer to the offer of insurance. Without an explicit wantsInsurance, the answer
// is no.
class BlackjackInsuranceRequest : public BlackjackActionRequest {
    CLASS()
public:
    explicit BlackjackInsuranceRequest(
        double roomId = 0, double gameId = 0, int actionRevision = 0, bool wantsInsurance = false)
        : BlackjackActionRequest(roomId, gameId, actionRevision), wantsInsurance(wantsInsurance)
    {
    }

    SENT bool wantsInsurance;
};

// Has no fields beyond those of its base class, so only the type of the request distinguishes a
// hit from a stand, a split or a double.
class BlackjackHitRequest : public BlackjackActionRequest {
    CLASS()
public:
    explicit BlackjackHitRequest(double roomId = 0, double gameId = 0, int actionRevision = 0)
        : BlackjackActionRequest(roomId, gameId, actionRevision)
    {
    }
};

class BlackjackStandRequest : public BlackjackActionRequest {
    CLASS()
public:
    explicit BlackjackStandRequest(double roomId = 0, double gameId = 0, int actionRevision = 0)
        : BlackjackActionRequest(roomId, gameId, actionRevision)
    {
    }
};

// BlackjackUtils::isSplitPossible holds the client's condition for offering this move: one hand in
// play with two cards of the same number.
class BlackjackSplitRequest : public BlackjackActionRequest {
    CLASS()
public:
    explicit BlackjackSplitRequest(double roomId = 0, double gameId = 0, int actionRevision = 0)
        : BlackjackActionRequest(roomId, gameId, actionRevision)
    {
    }
};

// BlackjackUtils::isDoubleHitPossible is the matching check in the client. When the response
// arrives, noteDoubleHit records in the game data whether the server agreed.
class BlackjackDoubleHitRequest : public BlackjackActionRequest {
    CLASS()
public:
    explicit BlackjackDoubleHitRequest(double roomId = 0, double gameId = 0, int actionRevision = 0)
        : BlackjackActionRequest(roomId, gameId, actionRevision)
    {
    }
};

class BlackjackAckGameRequest : public TableGameRequest {
    CLASS()
public:
    explicit BlackjackAckGameRequest(double roomId = 0, double gameId = 0) : TableGameRequest(roomId, gameId) {}
};

// Sends a like to another player. Unlike at the other tables, the id of that player is sent as a 32-bit number.
class BlackjackSendLikeRequest : public TableGameRequest {
    CLASS()
public:
    explicit BlackjackSendLikeRequest(double roomId = 0, double gameId = 0, double userId = 0)
        : TableGameRequest(roomId, gameId), userId(toInt32(userId))
    {
    }

    SENT int userId;
};

// The answer is a BlackjackRoomLoginResponse, as on entering the table, because the bet amounts
// and the game are sent anew.
class BlackjackChangeBetLevelRequest : public TableGameRequest {
    CLASS()
public:
    explicit BlackjackChangeBetLevelRequest(double roomId = 0, double gameId = 0, double betLevelId = 0)
        : TableGameRequest(roomId, gameId), betLevelId(betLevelId)
    {
    }

    SENT double betLevelId;
};

class BlackjackLeaveGameRequest : public TableGameRequest {
    CLASS()
public:
    explicit BlackjackLeaveGameRequest(double roomId = 0, double gameId = 0) : TableGameRequest(roomId, gameId) {}
};
