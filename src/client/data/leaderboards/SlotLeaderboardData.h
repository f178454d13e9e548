#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class SlotLeaderboardPlayer : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED Text fullName, profileImageUrl;
    RECEIVED int rank = 0;
    RECEIVED double score = 0, winAmount = 0;

    PROPERTY bool isAppUser() const;
};

// The prize for each rank within a range.
class SlotLeaderboardRanksPrize : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int minRank = 0, maxRank = 0;
    RECEIVED double winAmount = 0;
};

// A leaderboard that counts all spins in a group of rooms.
class SlotLeaderboardData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, definitionId = 0;
    // The first list contains the player and those with similar ranks, the second one the leaders.
    RECEIVED Ref<List<Ref<SlotLeaderboardPlayer>>> appUserList, top3List;
    RECEIVED int playerCount = 0;
    RECEIVED double startTime = 0, expiryTime = 0, closedTime = 0;
    RECEIVED bool ended = false;
    RECEIVED double prizePool = 0;
    RECEIVED Ref<List<Ref<SlotLeaderboardRanksPrize>>> prizes;
    RECEIVED Text roomPakUrl, infoPopupPakUrl, endPopupPakUrl;

    bool isPending() const;
    // Whether the leaderboard is running and has at least this much time left.
    bool isRunning(double limitSeconds = 0) const;
    // The current player's entry in `appUserList`. Null if the list doesn't contain the player.
    PROPERTY Ref<SlotLeaderboardPlayer> appUser();
    Ref<SlotLeaderboardPlayer> getPlayer(double userId) const;

    Text toString() const override { return Text("SlotLeaderboardData{_id=") + id + "}"; }

private:
    Ref<SlotLeaderboardPlayer> _appUser;
};

// The data about a leaderboard for the lobby.
class SlotLeaderboardDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    // The latest prize pool that the server has sent; -1 if it has not sent any.
    RECEIVED double lastKnownPrizePool = -1;
    RECEIVED Text name;
    RECEIVED Ref<List<double>> roomIds;
    RECEIVED Text lobbyPakUrl;
    RECEIVED int lobbyPakPriority = 0;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};
