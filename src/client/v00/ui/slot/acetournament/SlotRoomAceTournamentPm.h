#pragma once

#include "runtime/Runtime.h"

class SpinRequestExtraData;

// The ace tournament that is played in the room.
// Not built yet: all; none is ever active.
class SlotRoomAceTournamentPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomAceTournamentPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    bool isActive() const { return false; }
    // What goes with the next spin; null for nothing.
    Ref<SpinRequestExtraData> getAceTournamentRequest() { return nullptr; }
    void visuallyUpdateAfterSpin() {}
};
