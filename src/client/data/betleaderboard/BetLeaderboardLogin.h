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

// The part of a leaderboard for players whose total bets are within a certain range.
class BetLeaderboardBetLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double betLevelId = 0, minBet = 0, maxBet = 0, prizePool = 0;
    RECEIVED int playersCount = 0;
    RECEIVED Ref<List<Ref<BetLeaderboardPlayer>>> appUserList;

    // Returns the current player's entry in the list, or null if the list doesn't contain the player.
    Ref<BetLeaderboardPlayer> getAppUser() const;
};

// A leaderboard with separate standings for each bet level, as it was at `time`.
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

    // Returns the last level whose least bet is not above this bet. If there is none, it returns the last level, or
    // null if the leaderboard has no levels.
    Ref<BetLeaderboardBetLevel> getBetLevelByBetAmount(double bet) const;
    // Returns the player's wins on all levels, or -1 if one of them is not known.
    double getAppUserTotalWin() const;
    int getAppUserBestRank() const;
};

// A leaderboard and the packages with its artwork.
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

// The settings that all leaderboards of a kind have in common.
class BetLeaderboardDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Ref<List<double>> roomIds;
    RECEIVED Ref<List<Ref<BetLeaderboardDefinitionBetLevel>>> betLevels;
    RECEIVED Text lobbyPakUrl;
    RECEIVED int lobbyPakPriority = 0;
    RECEIVED Text programName;

    // Returns the last level whose least bet is not above this bet. If there is none, it returns the last level.
    Ref<BetLeaderboardDefinitionBetLevel> getBetLevelByBetAmount(double bet) const;
};

class AppLoginBetLeaderboard : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<BetLeaderboardDefinition>>> definitions;
    RECEIVED Ref<List<Ref<BetLeaderboardLogin>>> endedLeaderboards;
};
