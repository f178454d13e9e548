#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A jackpot that all players of a room fill with stars.
// Not built yet: all but the package of its view in the room.
class RaraJackpotData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text roomPakUrl;
};
