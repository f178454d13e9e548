#pragma once

#include "runtime/Runtime.h"

// Runs the bonus game of a machine that has one.
// Not built yet: all; no machine has one yet.
class BonusGameHandler : public Object {
    CLASS()
public:
    virtual void onSpinEnded() {}
    // For a player who comes back to a game that is not over.
    virtual void restoreState() {}
};
