#pragma once

#include "runtime/Runtime.h"

class PlayerJourneyActivityData;
class RoomLoginResponse;
class SpinResponse;

// The steps of the player's journey that the room's login, or the latest spin, has brought.
class SlotRoomPlayerJourneyPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomPlayerJourneyPm> instance;

    // Null when that answer had none.
    PROPERTY Ref<List<Ref<PlayerJourneyActivityData>>> playerJourneyActivities() const { return _activities; }
    // Null when they were taken before: a result is shown again after its free spins, and a gift would be paid again.
    Ref<List<Ref<PlayerJourneyActivityData>>> takeActivities();

    HANDLES void onRoomLoginResponse(Ref<RoomLoginResponse> response);
    HANDLES void onSpinResponse(Ref<SpinResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    Ref<List<Ref<PlayerJourneyActivityData>>> _activities, _taken;
};
