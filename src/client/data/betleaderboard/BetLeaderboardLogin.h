#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class BetLeaderboardPlayer : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED Text playerName, profileImageUrl;
    RECEIVED double score = 0;
    RECEIVED int rank = 0;
    RECEIVED double winAmount = 0;

    PROPERTY bool isAppUser() const;
};

// The standings of those who play within a range of total bets.
class BetLeaderboardBetLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double betLevelId = 0, minBet = 0, maxBet = 0, prizePool = 0;
    RECEIVED int playersCount = 0;
    RECEIVED Ref<List<Ref<BetLeaderboardPlayer>>> appUserList;

    // Null without such a row.
    Ref<BetLeaderboardPlayer> getAppUser() const;
};

// One run of a leaderboard that ranks each bet level by itself, as it stood at `time`.
class BetLeaderboard : public BaseOrvixRPCObject {
    CLASS()
public:
    static constexpr int NO_RANK = 10000000;

    RECEIVED double leaderboardId = 0, definitionId = 0, startTime = 0, endTime = 0, time = 0;
    RECEIVED Ref<List<Ref<BetLeaderboardBetLevel>>> betLevels;

    PROPERTY bool started() const;
    PROPERTY bool ended() const;
    PROPERTY bool pending() const { return !started(); }
    PROPERTY bool active() const { return started() && !ended(); }

    // The last that the bet reaches, else the last of all; null without levels.
    Ref<BetLeaderboardBetLevel> getBetLevelByBetAmount(double bet) const;
    // Of all levels. -1 when one of the wins is no amount.
    double getAppUserTotalWin() const;
    int getAppUserBestRank() const;
};

// A run with its packages.
class BetLeaderboardLogin : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<BetLeaderboard> leaderboard;
    RECEIVED Text roomPakUrl, endPopupPakUrl, infoPopupPakUrl;
};

class BetLeaderboardDefinitionBetLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, minBet = 0, lastKnownPrizePool = 0;
};

// What all runs of a leaderboard have in common.
class BetLeaderboardDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Ref<List<double>> roomIds;
    RECEIVED Ref<List<Ref<BetLeaderboardDefinitionBetLevel>>> betLevels;
    RECEIVED Text lobbyPakUrl;
    RECEIVED int lobbyPakPriority = 0;
    RECEIVED Text programName;

    // By the rule of a run.
    Ref<BetLeaderboardDefinitionBetLevel> getBetLevelByBetAmount(double bet) const;
};

class AppLoginBetLeaderboard : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<BetLeaderboardDefinition>>> definitions;
    RECEIVED Ref<List<Ref<BetLeaderboardLogin>>> endedLeaderboards;
};
