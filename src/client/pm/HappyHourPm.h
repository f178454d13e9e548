#pragma once

#include "runtime/Runtime.h"

// An offer that lasts for a short time.
// Not built yet: its clock; there never is one.
class HappyHourPm : public Object {
    CLASS()
public:
    static inline Ref<HappyHourPm> instance;

    bool shouldShowHappyHourOnScreen() const { return false; }

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
