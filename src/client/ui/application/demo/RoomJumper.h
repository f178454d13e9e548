#pragma once

#include "runtime/Runtime.h"

// Takes testers from room to room. Not built yet: all of it.
class RoomJumper : public Object {
    CLASS()
public:
    static void initRecentRooms() {}
};
