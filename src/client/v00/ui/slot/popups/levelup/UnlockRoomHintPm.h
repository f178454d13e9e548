#pragma once

#include "runtime/Runtime.h"

// Tells after a level-up which room has opened.
// Not built yet: the hint.
class UnlockRoomHintPm : public Object {
    CLASS()
};
