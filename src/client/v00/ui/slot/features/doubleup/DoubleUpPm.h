#pragma once

#include "runtime/Runtime.h"

// The offer to double a win by guessing the colour of a card.
// Not built yet: the game; it is never on.
class DoubleUpPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<DoubleUpPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    PROPERTY bool enabled() const { return false; }
    void showDoubleUpButton() {}
};
