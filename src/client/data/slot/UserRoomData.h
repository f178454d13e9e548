#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The player's settings in a room.
class UserRoomData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED bool fastPlay = false;
};
