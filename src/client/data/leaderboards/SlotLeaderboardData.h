#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The leaderboard of a slot room.
// Not built yet: all but the package of its view in the room.
class SlotLeaderboardData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text roomPakUrl;
};
