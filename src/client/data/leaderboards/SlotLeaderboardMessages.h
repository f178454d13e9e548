#pragma once

#include "data/leaderboards/SlotLeaderboardData.h"

// ---- The standings ----

class SlotLeaderboardDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    static constexpr const char* SLOT_LEADER_BOARD = "SLOT_LEADER_BOARD";
    static constexpr const char* POPUP_LEADER_BOARD = "POPUP_LEADER_BOARD";
    static constexpr const char* UNKNOWN_SOURCE = "UNKNOWN_SOURCE";

    explicit SlotLeaderboardDataRequest(double roomId = 0, Text source = nullptr) : roomId(roomId), source(source) {}
    SENT double roomId;
    // The part of the application that asks for the leaderboard.
    Text source;
};

class SlotLeaderboardDataResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<SlotLeaderboardData> leaderboardData;
    // The part of the application that has asked for the leaderboard. It stays unknown if the data was requested
    // regularly instead of for a certain view.
    Text source = SlotLeaderboardDataRequest::UNKNOWN_SOURCE;
};

// ---- For the lobby ----

class UserSlotLeaderboardsRequest : public BaseOrvixRPCObject {
    CLASS()
};

class UserSlotLeaderboardsResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<SlotLeaderboardDefinition>>> leaderboardDefinitions;
};

// A short description of a leaderboard.
class SlotLeaderboard : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, definitionId = 0;
    RECEIVED Text name;
    RECEIVED Ref<List<double>> roomIds;
    RECEIVED double expiryTime = 0;
    RECEIVED int playerCount = 0;
    RECEIVED double prizePool = 0;

    bool containsRoom(double roomId) const { return roomIds && roomIds->contains(roomId); }
    // Puts the rooms that the player has unlocked before the others. Rooms that the lobby doesn't know count as locked.
    void sortRoomIdsByUnlockedFirst();
};

// ---- Leaderboards that have ended ----

class EndedLeaderboardsDataRequest : public BaseOrvixRPCObject {
    CLASS()
};

class EndedLeaderboardsDataResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<SlotLeaderboardData>>> leaderboards = make<List<Ref<SlotLeaderboardData>>>();
};

class EndedLeaderboardAcknowledgeRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit EndedLeaderboardAcknowledgeRequest(double leaderboardId = 0) : leaderboardId(leaderboardId) {}
    SENT double leaderboardId;
};

class EndedLeaderboardAcknowledgeResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double leaderboardId = 0, userBalance = 0;
};

class SlotLeaderboardHistoryRecord : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED_AS("tournamentId") double leaderboardId = 0;
    RECEIVED Text name;
    RECEIVED Ref<List<double>> roomIds;
    RECEIVED double expiryTime = 0;
    RECEIVED int rank = 0;
    RECEIVED double winAmount = 0;

    void sortRoomIdsByUnlockedFirst();
};

class SlotLeaderboardsHistoryRequest : public BaseOrvixRPCObject {
    CLASS()
};

class SlotLeaderboardsHistory : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<SlotLeaderboardHistoryRecord>>> historyRecords;
};
