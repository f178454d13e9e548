#pragma once

#include "runtime/Runtime.h"

// Takes testers from room to room. It does not yet.
class RoomJumper : public Object {
    CLASS()
public:
    static void initRecentRooms() {}
};
