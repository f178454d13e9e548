#pragma once

#include "runtime/Runtime.h"

class FireJackpotLobbyData;

// The fire jackpots of all rooms.
// Not built yet: taking them from the login; it knows none.
class ApplicationFireJackpotPm : public Object {
    CLASS()
public:
    static inline Ref<ApplicationFireJackpotPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    Ref<FireJackpotLobbyData> getJackpotById(double) { return nullptr; }
};
