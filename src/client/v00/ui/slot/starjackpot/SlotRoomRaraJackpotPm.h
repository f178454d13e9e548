#pragma once

#include "runtime/Runtime.h"

class RaraJackpotData;

// The room's jackpot of stars.
// Not built yet: all; none is ever active.
class SlotRoomRaraJackpotPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomRaraJackpotPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    void setActiveJackpotOnRoomLogin(Ref<RaraJackpotData>) {}
    // 0 for none.
    PROPERTY double requestRaraJackpotId() const { return 0; }
};
