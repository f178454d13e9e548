#pragma once

#include "data/roulette/RouletteGameData.h"

// The reason why the player can't change the bets any more.
class RouletteCompleteBetReason : public Enum {
    CLASS()
public:
    static Constant<RouletteCompleteBetReason> UserAction, GameTimeout;
};

class RoulettePollGameDataRequest : public TableGameRequest {
    CLASS()
public:
    explicit RoulettePollGameDataRequest(double roomId = 0, double gameId = 0) : TableGameRequest(roomId, gameId) {}
};

// Sends all bets that the player has placed in this game.
class RouletteUpdateBetsRequest : public TableGameRequest {
    CLASS()
public:
    explicit RouletteUpdateBetsRequest(double roomId = 0, double gameId = 0, Ref<List<Ref<RouletteBet>>> bets = nullptr,
        int betRevision = 0, Ref<RouletteCompleteBetReason> completeBetReason = nullptr)
        : TableGameRequest(roomId, gameId), bets(bets), betRevision(betRevision), completeBetReason(completeBetReason)
    {
    }

    SENT Ref<List<Ref<RouletteBet>>> bets;
    SENT int betRevision;
    // The reason why the player can't change the bets any more. Null while the player still can.
    Ref<RouletteCompleteBetReason> completeBetReason;

    Ref<JSONObject> toJSONObject() override;
};

class RouletteAckGameRequest : public TableGameRequest {
    CLASS()
public:
    explicit RouletteAckGameRequest(double roomId = 0, double gameId = 0) : TableGameRequest(roomId, gameId) {}
};

class RouletteChangeBetLevelRequest : public TableGameRequest {
    CLASS()
public:
    explicit RouletteChangeBetLevelRequest(double roomId = 0, double gameId = 0, double betLevelId = 0)
        : TableGameRequest(roomId, gameId), betLevelId(betLevelId)
    {
    }

    SENT double betLevelId;
};

class RouletteLeaveGameRequest : public TableGameRequest {
    CLASS()
public:
    explicit RouletteLeaveGameRequest(double roomId = 0, double gameId = 0) : TableGameRequest(roomId, gameId) {}
};

class RouletteSendLikeRequest : public TableGameRequest {
    CLASS()
public:
    explicit RouletteSendLikeRequest(double roomId = 0, double gameId = 0, double userId = 0)
        : TableGameRequest(roomId, gameId), userId(userId)
    {
    }

    SENT double userId;
};
