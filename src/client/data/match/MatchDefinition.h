#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A kind of match between two players.
// Not built yet: all but its id and its room.
class MatchDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, roomId = 0;
};
