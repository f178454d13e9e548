#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class BasicUser;
class CashRaceGameData;
class ChallengeDataList;
class FeatureBarLocation;
class HashMap;
class HashSet2;

// In a cash race, groups of players collect points with their spins and share a prize pool according to their ranks. A
// definition describes one kind of race, and its games follow one another.

// The prize for a range of ranks, which begins with `rank` and ends before the rank of the next definition.
class CashRacePrizeDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int rank = 0;
    // The part of the prize pool that the group receives.
    RECEIVED double prizePoolFactor = 0;
};

class CashRaceDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    // Whether only players who have won a prize see a popup at the end.
    RECEIVED bool leaderboardMode = false;
    RECEIVED double gameDefinitionId = 0;
    RECEIVED Text roomPakUrl, lobbyPakUrl, endPopupPakUrl;
    RECEIVED Ref<List<double>> roomIds;
    // The priority of the race in the lobby, which shows the race with the highest one.
    RECEIVED int lobbyPakPriority = 0;
    RECEIVED Text programName;
    // The prizes, in ascending order of ranks.
    RECEIVED Ref<List<Ref<CashRacePrizeDefinition>>> prizes;
    RECEIVED Ref<FeatureBarLocation> roomFeatureBarLocation;
    RECEIVED int roomFeatureBarPriority = 0;
    // Whether the room opens without waiting for the race's package.
    RECEIVED bool roomPakLazyLoading = false;

    // Returns a map with some of the definition's values for scripts.
    static Ref<HashMap> toSharedMap(Ref<CashRaceDefinition> definition);
    Ref<CashRacePrizeDefinition> getPrizeDefinitionForRank(int rank) const;
    // Returns the position of this rank's prize in the list of prizes, or -1 if there is no prize for the rank.
    int getPrizeDefinitionIndexForRank(int rank) const;
    Text getViewId() const { return Text("CashRace") + gameDefinitionId; }
};

class CashRaceGameStatus : public Enum {
    CLASS()
public:
    static Constant<CashRaceGameStatus> Waiting, Running, Ended;
};

// What players have to do to get points in a cash race.
class CashRaceMissionType : public Enum {
    CLASS()
public:
    static Constant<CashRaceMissionType> Spins, Wins, Stars;
};

class CashRaceMissionDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text programName;
    RECEIVED int targetScore = 0;
    RECEIVED_AS("missionTypeString") Ref<CashRaceMissionType> missionType;
    // The symbol that brings stars, if the mission is to collect them.
    RECEIVED Text symbolName;
};

// The stars that one symbol of the latest spin has brought.
class CashRaceSymbolStars : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int stars = 0;
    // The position of the symbol, starting at 0.
    RECEIVED int reel = 0, row = 0;
};

class CashRaceGroupMissionData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int score = 0;

    PROPERTY int appUserSpinScore() const { return _appUserSpinScore; }

protected:
    int _appUserSpinScore = 0;
};

class CashRaceGroupStarsMissionData : public CashRaceGroupMissionData {
    CLASS()
public:
    RECEIVED Ref<List<Ref<CashRaceSymbolStars>>> appUserStars;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class CashRacePlayerData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED Text firstName, lastName, profileImageUrl;
    RECEIVED double balance = 0;
    RECEIVED Ref<BasicUser> user;
    RECEIVED int levelNumber = 0;
    RECEIVED Text country, programName;
    RECEIVED double score = 0;
    RECEIVED double prize = 0, prizeInDollars = 0;
    RECEIVED int energyPrize = 0;
    RECEIVED int spinCount = 0;
    RECEIVED double multiplier = 0;

    int groupRank = 0;

    bool isAppUser() const;
    PROPERTY Text fullName() const { return firstName + " " + lastName; }
};

class CashRaceGroupData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int index = 0;
    RECEIVED Text name;
    RECEIVED Ref<List<Ref<CashRacePlayerData>>> players;
    RECEIVED Ref<CashRaceGroupMissionData> missionData;
    // The group's rank. Several groups can have the same one.
    RECEIVED int rank = 0;

    Ref<CashRaceGameData> gameData;
    // The position of the group in the list, starting at 1. No two groups have the same.
    int viewRank = 0;

    bool isAppUserGroup() const;
    Text getGroupName() const;
};

class CashRaceLike : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double sourceUserId = 0, targetUserId = 0;

    PROPERTY Text likeId() const { return Text::of(sourceUserId) + "_" + targetUserId; }
};

// The state of a single cash race at the time `timestamp`.
class CashRaceGameData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double timestamp = 0;
    RECEIVED double gameDefinitionId = 0;
    RECEIVED double gameId = 0;
    RECEIVED Ref<List<Ref<CashRaceGroupData>>> groups;
    RECEIVED Ref<CashRaceMissionDefinition> mission;
    RECEIVED Ref<CashRaceGameStatus> gameStatus;
    RECEIVED double startTime = 0, endTime = 0;
    RECEIVED double prizePool = 0;
    RECEIVED double nextGameStartTime = 0;
    RECEIVED Ref<List<Ref<CashRaceLike>>> likes;

    // Whether the player has already seen the end of this game.
    bool isEndShown = false;

    Ref<CashRacePlayerData> getAppUser() const;
    // Returns the position of the player's group in the list of groups, or -1 if the player is in none.
    int getAppUserGroupIndex() const;
    Ref<CashRaceGroupData> getAppUserGroup() const;
    bool isAppUserInGame() const { return getAppUserGroupIndex() != -1; }
    Ref<CashRaceGroupData> getGroup(int index) const;
    // These functions return the groups as a new list, in the order of their ranks.
    Ref<List<Ref<CashRaceGroupData>>> getGroupsSortedByRank() const;
    Ref<List<Ref<CashRaceGroupData>>> getGroupsSortedByViewRank() const;
    bool shouldDisplayEndPopup(Ref<CashRaceDefinition> definition) const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// ---- Parts of other requests and responses ----

class AppLoginCashRace : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<CashRaceDefinition>>> definitions;
    // The games that have ended but whose results the player has not seen yet.
    RECEIVED Ref<List<Ref<CashRaceGameData>>> endedGames;
};

class CashRaceRoomLoginData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<CashRaceDefinition> cashRaceDefinition;
    RECEIVED Ref<CashRaceGameData> gameData;
};

// Asks for the state of the room's cash races. It is sent with each spin. `gameIds` contains the games that the client
// knows, and `gameDefinitionIds` the kinds of races (definitions) that have no game yet.
class CashRaceDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    SENT Ref<List<double>> gameIds = make<List<double>>();
    SENT Ref<List<double>> gameDefinitionIds = make<List<double>>();
};

class CashRaceSpinData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<CashRaceGameData>>> gameDatas;
};

// ---- Requests and responses ----

class CashRacePollGamesRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit CashRacePollGamesRequest(Ref<List<double>> gameIds = nullptr) : gameIds(std::move(gameIds)) {}
    SENT Ref<List<double>> gameIds;
};

class CashRacePollGamesResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<CashRaceGameData>>> gameDatas;
};

class CashRaceGameAckRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit CashRaceGameAckRequest(double gameId = 0) : gameId(gameId) {}
    SENT double gameId;
};

class CashRaceGameAckResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double gameId = 0, gameDefinitionId = 0;
    RECEIVED double winAmount = 0;
    RECEIVED int energyPrize = 0;
    RECEIVED Ref<CashRaceGameData> nextGameData;
    RECEIVED Ref<ChallengeDataList> challengeDataList;
};

class CashRaceSendLikeRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit CashRaceSendLikeRequest(double gameId = 0, double userId = 0) : gameId(gameId), userId(userId) {}
    SENT double gameId, userId;
};

class CashRaceWinnerLikesRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit CashRaceWinnerLikesRequest(Ref<List<double>> gameIds = nullptr) : gameIds(std::move(gameIds)) {}
    SENT Ref<List<double>> gameIds;
};

// The likes that the winners of one cash race have received. The room keeps one such object for each race whose likes
// it shows.
class CashRaceWinnerLikes : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double gameId = 0;
    RECEIVED Ref<List<Ref<CashRaceLike>>> likes;

    Ref<CashRaceGameData> gameData;
    // The time at which the room began to ask for likes, in milliseconds since the application has started.
    int startTime = 0;
    // The ids of the likes that the room has already shown.
    Ref<HashSet2> processedLikes;
};

class CashRaceWinnerLikesResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<CashRaceWinnerLikes>>> winnerLikesList;
};
