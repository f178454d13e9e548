#pragma once

#include "runtime/Runtime.h"

// The state of a machine that has a bonus game of its own.
class BonusGameHolder : public Interface {
    INTERFACE()
    // Null while none is won.
    virtual Ref<Object> getBonusGame() = 0;
};
