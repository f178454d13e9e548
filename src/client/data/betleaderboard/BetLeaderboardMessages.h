#pragma once

#include "data/betleaderboard/BetLeaderboardLogin.h"

// ---- The standings ----

class BetLeaderboardRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    // Those of which the room knows no run yet, and the runs that it knows.
    SENT Ref<List<double>> definitionIds = make<List<double>>();
    SENT Ref<List<double>> leaderboardIds = make<List<double>>();
};

class BetLeaderboardResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<BetLeaderboard>>> betLeaderboards;
};

// What each rank of a range pays.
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

// Asks for the leaders and the prizes of one bet level.
class BetLeaderboardMoreDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit BetLeaderboardMoreDataRequest(double leaderboardId = 0, double betLevelId = 0,
        Ref<Signal<Ref<BetLeaderboardMoreDataResponse>>> completeSignal = nullptr)
        : leaderboardId(leaderboardId), betLevelId(betLevelId), completeSignal(completeSignal)
    {
    }
    SENT double leaderboardId, betLevelId;
    // For whoever handles the answer.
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

// ---- Those that have ended ----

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

// What the result did for the challenges is in its appendix "challengeDataList".
class BetLeaderboardAckResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};
