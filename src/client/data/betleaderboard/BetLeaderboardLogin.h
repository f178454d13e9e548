#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A leaderboard that the bets in a room count for.
// Not built yet: all but the package of its view in the room.
class BetLeaderboardLogin : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text roomPakUrl;
};
