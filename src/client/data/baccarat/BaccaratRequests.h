#pragma once

#include "data/baccarat/BaccaratGameData.h"

// Asks for the current state of the game. The constructor ignores its last parameter, which exists only because similar
// requests have it.
class BaccaratPollGameDataRequest : public TableGameRequest {
    CLASS()
public:
    explicit BaccaratPollGameDataRequest(double roomId = 0, double gameId = 0, int /*actionRevision*/ = 0)
        : TableGameRequest(roomId, gameId)
    {
    }
};

// Sends all bets that the player has placed in this game.
class BaccaratSetBetRequest : public TableGameRequest {
    CLASS()
public:
    explicit BaccaratSetBetRequest(
        double roomId = 0, double gameId = 0, Ref<List<Ref<BaccaratBet>>> bets = nullptr, int actionRevision = 0)
        : TableGameRequest(roomId, gameId), bets(bets), actionRevision(actionRevision)
    {
    }

    SENT Ref<List<Ref<BaccaratBet>>> bets;
    SENT int actionRevision;
};

class BaccaratAckGameRequest : public TableGameRequest {
    CLASS()
public:
    explicit BaccaratAckGameRequest(double roomId = 0, double gameId = 0) : TableGameRequest(roomId, gameId) {}
};

class BaccaratLeaveGameRequest : public TableGameRequest {
    CLASS()
public:
    explicit BaccaratLeaveGameRequest(double roomId = 0, double gameId = 0) : TableGameRequest(roomId, gameId) {}
};

class BaccaratSendLikeRequest : public TableGameRequest {
    CLASS()
public:
    explicit BaccaratSendLikeRequest(double roomId = 0, double gameId = 0, double userId = 0)
        : TableGameRequest(roomId, gameId), userId(userId)
    {
    }

    SENT double userId;
};

class BaccaratChangeBetLevelRequest : public TableGameRequest {
    CLASS()
public:
    explicit BaccaratChangeBetLevelRequest(double roomId = 0, double gameId = 0, double betLevelId = 0)
        : TableGameRequest(roomId, gameId), betLevelId(betLevelId)
    {
    }

    SENT double betLevelId;
};
