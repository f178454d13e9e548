#pragma once

#include "common/tasks/ITask.h"

class Container;

// A machine's bonus game. It is a task, which completes when the game has ended.
class IBonusGameMediator : public virtual ITask {
    INTERFACE()
    virtual void onSpinEndedWithBonus() = 0;
    // `container` may be null.
    virtual void setup(Ref<Container> container) = 0;
    // Called instead of setup() if the player returns to an unfinished game.
    virtual void restoreState() = 0;
    virtual void dispose() = 0;
    PROPERTY virtual double winAmount() = 0;
};
