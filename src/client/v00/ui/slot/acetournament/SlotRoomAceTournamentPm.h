#pragma once

#include "runtime/Runtime.h"

class SlotRoomLoginResponse;
class SpinRequestExtraData;

// The ace tournament that is played in the room.
// Not built yet: all but whether there is one.
class SlotRoomAceTournamentPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomAceTournamentPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }
    HANDLES void onRoomLoginResponse(Ref<SlotRoomLoginResponse> response);

    bool isActive() const { return _isActive; }
    // What goes with the next spin; null for nothing.
    Ref<SpinRequestExtraData> getAceTournamentRequest() { return nullptr; }
    void visuallyUpdateAfterSpin() {}

private:
    bool _isActive = false;
};
