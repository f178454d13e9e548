#pragma once

#include "runtime/Runtime.h"

class FireJackpot;
class SlotRoomLoginResponse;

// The room's fire jackpots.
// Not built yet: their wins; spins are not told of them.
class SlotRoomFireJackpotPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomFireJackpotPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }
    HANDLES void onRoomLoginResponse(Ref<SlotRoomLoginResponse> response);

    // Null without any.
    PROPERTY Ref<List<Ref<FireJackpot>>> fireJackpots() { return _fireJackpots; }
    Ref<List<double>> getFireJackpotIds() { return nullptr; }
    bool isJackpotActive(Ref<FireJackpot> jackpot) { return bool(jackpot); }

private:
    Ref<List<Ref<FireJackpot>>> _fireJackpots;
};
