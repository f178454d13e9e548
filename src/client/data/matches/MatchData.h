#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A match between two players.
// Not built yet: its players and its outcome.
class MatchData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double matchId = 0, roomId = 0;
};

// The match that a player plays in a room, or waits for.
class RoomStateMatch : public BaseOrvixRPCObject {
    CLASS()
public:
    // -1 for none.
    RECEIVED double matchInvitationId = -1;
    RECEIVED Ref<MatchData> matchData;
};
