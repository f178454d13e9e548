#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// What the player has set in a room.
class UserRoomData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED bool fastPlay = false;
};
