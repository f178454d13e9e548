#pragma once

#include "runtime/Runtime.h"

// The steps of the player's journey that happen in the room.
// Not built yet: the steps.
class SlotRoomPlayerJourneyPm : public Object {
    CLASS()
};
