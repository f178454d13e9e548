#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class BasicUser;
class CashRaceGameData;
class ChallengeDataList;
class FeatureBarLocation;
class HashMap;
class HashSet2;

// In a cash race groups of players spin for a score, and share a pool by their ranks. A definition is one kind of race,
// of which one game follows the other. What is not found is null.

// The prize of the ranks from this one up to that of the next band.
class CashRacePrizeDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int rank = 0;
    // Its share of the pool.
    RECEIVED double prizePoolFactor = 0;
};

class CashRaceDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    // Only who has won something is told of the end.
    RECEIVED bool leaderboardMode = false;
    RECEIVED double gameDefinitionId = 0;
    RECEIVED Text roomPakUrl, lobbyPakUrl, endPopupPakUrl;
    RECEIVED Ref<List<double>> roomIds;
    // The higher comes first.
    RECEIVED int lobbyPakPriority = 0;
    RECEIVED Text programName;
    // By ascending rank.
    RECEIVED Ref<List<Ref<CashRacePrizeDefinition>>> prizes;
    RECEIVED Ref<FeatureBarLocation> roomFeatureBarLocation;
    RECEIVED int roomFeatureBarPriority = 0;
    // Whether its room package comes after the room has opened.
    RECEIVED bool roomPakLazyLoading = false;

    // What scripts are told of it.
    static Ref<HashMap> toSharedMap(Ref<CashRaceDefinition> definition);
    Ref<CashRacePrizeDefinition> getPrizeDefinitionForRank(int rank) const;
    // -1 without one.
    int getPrizeDefinitionIndexForRank(int rank) const;
    Text getViewId() const { return Text("CashRace") + gameDefinitionId; }
};

class CashRaceGameStatus : public Enum {
    CLASS()
public:
    static Constant<CashRaceGameStatus> Waiting, Running, Ended;
};

// What counts for the score.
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
    // In a mission of stars: the symbol that carries one.
    RECEIVED Text symbolName;
};

// The stars that one symbol of the last spin has brought.
class CashRaceSymbolStars : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int stars = 0;
    // Where it stands, from 0.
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
    // Groups may share one.
    RECEIVED int rank = 0;

    Ref<CashRaceGameData> gameData;
    // Its own place among the rows, from 1.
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

// One game, as it stood at a moment.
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

    // The player has been told of its end.
    bool isEndShown = false;

    Ref<CashRacePlayerData> getAppUser() const;
    // -1 without one.
    int getAppUserGroupIndex() const;
    Ref<CashRaceGroupData> getAppUserGroup() const;
    bool isAppUserInGame() const { return getAppUserGroupIndex() != -1; }
    Ref<CashRaceGroupData> getGroup(int index) const;
    // New lists.
    Ref<List<Ref<CashRaceGroupData>>> getGroupsSortedByRank() const;
    Ref<List<Ref<CashRaceGroupData>>> getGroupsSortedByViewRank() const;
    bool shouldDisplayEndPopup(Ref<CashRaceDefinition> definition) const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// ---- Within other answers and requests ----

class AppLoginCashRace : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<CashRaceDefinition>>> definitions;
    // Those that the player has not been told of.
    RECEIVED Ref<List<Ref<CashRaceGameData>>> endedGames;
};

class CashRaceRoomLoginData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<CashRaceDefinition> cashRaceDefinition;
    RECEIVED Ref<CashRaceGameData> gameData;
};

// Goes with a spin. It names each race of the room once: by its game, or else by itself.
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

// ---- Requests and answers ----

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

// The likes that the winners of a game have got. The room keeps one for each game that it asks about.
class CashRaceWinnerLikes : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double gameId = 0;
    RECEIVED Ref<List<Ref<CashRaceLike>>> likes;

    Ref<CashRaceGameData> gameData;
    // Of the asking, in milliseconds since the program began.
    int startTime = 0;
    // The ids of those that were shown.
    Ref<HashSet2> processedLikes;
};

class CashRaceWinnerLikesResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<CashRaceWinnerLikes>>> winnerLikesList;
};
