#pragma once

#include "data/betleaderboard/BetLeaderboardLogin.h"

// ---- The standings ----

class BetLeaderboardRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    // The ids of the leaderboards in the room, and those of the definitions (kinds of leaderboards) for which the room
    // has no leaderboard yet.
    SENT Ref<List<double>> definitionIds = make<List<double>>();
    SENT Ref<List<double>> leaderboardIds = make<List<double>>();
};

class BetLeaderboardResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<BetLeaderboard>>> betLeaderboards;
};

// The prize for each rank within a range.
class BetLeaderboardRankPrize : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int minRank = 0, maxRank = 0;
    RECEIVED double prize = 0;
};

class BetLeaderboardMoreDataResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double leaderboardId = 0, betLevelId = 0, prizePool = 0;
    RECEIVED Ref<List<Ref<BetLeaderboardPlayer>>> top3UsersList;
    RECEIVED Ref<List<Ref<BetLeaderboardRankPrize>>> prizes;
};

// Asks for the leading players and the prizes of one bet level.
class BetLeaderboardMoreDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit BetLeaderboardMoreDataRequest(double leaderboardId = 0, double betLevelId = 0,
        Ref<Signal<Ref<BetLeaderboardMoreDataResponse>>> completeSignal = nullptr)
        : leaderboardId(leaderboardId), betLevelId(betLevelId), completeSignal(completeSignal)
    {
    }
    SENT double leaderboardId, betLevelId;
    // Dispatched with the response when it has arrived.
    Ref<Signal<Ref<BetLeaderboardMoreDataResponse>>> completeSignal;
};

// ---- For the lobby ----

class BetLeaderboardDefinitionRequest : public BaseOrvixRPCObject {
    CLASS()
};

class BetLeaderboardDefinitionResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<BetLeaderboardDefinition>>> definitions;
};

// ---- Leaderboards that have ended ----

class EndedBetLeaderboardsRequest : public BaseOrvixRPCObject {
    CLASS()
};

class EndedBetLeaderboardsResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<BetLeaderboardLogin>>> endedBetLeaderboards;
};

class BetLeaderboardAckRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit BetLeaderboardAckRequest(double betLeaderboardId = 0) : betLeaderboardId(betLeaderboardId) {}
    SENT double betLeaderboardId;
};

// The response to a BetLeaderboardAckRequest. Its additional value "challengeDataList" contains the challenges that the
// result has changed.
class BetLeaderboardAckResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};
