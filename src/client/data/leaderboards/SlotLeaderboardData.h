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

// What each rank of a range pays.
class SlotLeaderboardRanksPrize : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int minRank = 0, maxRank = 0;
    RECEIVED double winAmount = 0;
};

// One run of a leaderboard, for which all spins in a group of rooms count.
class SlotLeaderboardData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, definitionId = 0;
    // The player and those around, and the leaders.
    RECEIVED Ref<List<Ref<SlotLeaderboardPlayer>>> appUserList, top3List;
    RECEIVED int playerCount = 0;
    RECEIVED double startTime = 0, expiryTime = 0, closedTime = 0;
    RECEIVED bool ended = false;
    RECEIVED double prizePool = 0;
    RECEIVED Ref<List<Ref<SlotLeaderboardRanksPrize>>> prizes;
    RECEIVED Text roomPakUrl, infoPopupPakUrl, endPopupPakUrl;

    bool isPending() const;
    // With at least that much time left.
    bool isRunning(double limitSeconds = 0) const;
    // Null unless `appUserList` has the row.
    PROPERTY Ref<SlotLeaderboardPlayer> appUser();
    Ref<SlotLeaderboardPlayer> getPlayer(double userId) const;

    Text toString() const override { return Text("SlotLeaderboardData{_id=") + id + "}"; }

private:
    Ref<SlotLeaderboardPlayer> _appUser;
};

// A leaderboard as the lobby knows it.
class SlotLeaderboardDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    // -1 unless it came from the server.
    RECEIVED double lastKnownPrizePool = -1;
    RECEIVED Text name;
    RECEIVED Ref<List<double>> roomIds;
    RECEIVED Text lobbyPakUrl;
    RECEIVED int lobbyPakPriority = 0;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};
