#pragma once

#include "runtime/Runtime.h"

class PlayerJourneyActivityData;
class RoomLoginResponse;
class SpinResponse;

// Keeps the activities of the player's journey, such as hints and gifts, that came with the room's login or the latest
// spin.
class SlotRoomPlayerJourneyPm : public Object {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<SlotRoomPlayerJourneyPm> instance;

    // The activities of the player's journey from the last response, or null if it had none.
    PROPERTY Ref<List<Ref<PlayerJourneyActivityData>>> playerJourneyActivities() const { return _activities; }
    // Returns the activities from the last response once, and null when called again. A result is displayed again after
    // its free spins, and a gift must not be paid twice.
    Ref<List<Ref<PlayerJourneyActivityData>>> takeActivities();

    HANDLES void onRoomLoginResponse(Ref<RoomLoginResponse> response);
    HANDLES void onSpinResponse(Ref<SpinResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    Ref<List<Ref<PlayerJourneyActivityData>>> _activities, _taken;
};
