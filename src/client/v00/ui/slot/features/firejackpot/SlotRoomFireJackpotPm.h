#pragma once

#include "runtime/Runtime.h"

class FireJackpot;

// The room's fire jackpots.
// Not built yet: taking them from the login and from spins; it knows none.
class SlotRoomFireJackpotPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomFireJackpotPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    // Null without any.
    PROPERTY Ref<List<Ref<FireJackpot>>> fireJackpots() { return nullptr; }
    Ref<List<double>> getFireJackpotIds() { return nullptr; }
    bool isJackpotActive(Ref<FireJackpot> jackpot) { return bool(jackpot); }
};
