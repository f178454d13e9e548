#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class LotteryGame;
class MatchData;
class MatchDefinition;
class SlotLeaderboardData;
class SlotLeaderboardDefinition;
class TournamentData;
class TournamentDefinition;

// What some features know at login.

class AppLoginLotteryData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<LotteryGame>>> games;
};

// Matches between friends.
class AppLoginMatchData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<MatchData>>> activeMatches;
    RECEIVED Ref<List<double>> openInvitationIds;
    RECEIVED int matchMaxBetMultiplier = 0;
    RECEIVED Ref<List<Ref<MatchDefinition>>> matchDefinitions;
};

class AppLoginSlotLeaderboardData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<SlotLeaderboardDefinition>>> leaderboardDefinitions;
    // Since the player last saw them. Never null.
    RECEIVED Ref<List<Ref<SlotLeaderboardData>>> endedLeaderboards;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class AppLoginTournamentData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<TournamentDefinition>>> tournamentDefinitions;
    // Since the player last saw them. Never null.
    RECEIVED Ref<List<Ref<TournamentData>>> endedTournaments;
    // Until a room tells of a tournament, and from then until it may do so again.
    RECEIVED int hintDisplayDelayInSecs = 0;
    RECEIVED int hintMinDisplayIntervalInMins = 0;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};
