#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class LotteryGame;
class MatchData;
class MatchDefinition;
class SlotLeaderboardData;
class SlotLeaderboardDefinition;
class TournamentData;
class TournamentDefinition;

// The classes in this file are parts of the response to the application login. Each belongs to a single feature.

class AppLoginLotteryData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<LotteryGame>>> games;
};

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
    // The leaderboards that have ended since the player last saw their results. Never null.
    RECEIVED Ref<List<Ref<SlotLeaderboardData>>> endedLeaderboards;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class AppLoginTournamentData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<TournamentDefinition>>> tournamentDefinitions;
    // The tournaments that have ended since the player last saw their results. Never null.
    RECEIVED Ref<List<Ref<TournamentData>>> endedTournaments;
    // How long a room waits before it points out a tournament, and how long before it may do so again.
    RECEIVED int hintDisplayDelayInSecs = 0;
    RECEIVED int hintMinDisplayIntervalInMins = 0;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};
