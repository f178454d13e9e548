#pragma once

#include "common/tasks/ITask.h"

class Container;

// A machine's bonus game. It is a task, which completes when the game has ended.
class IBonusGameMediator : public virtual ITask {
    INTERFACE()
    virtual void onSpinEndedWithBonus() = 0;
    // Prepares a new game, which is displayed in `container`. The container may be null.
    virtual void setup(Ref<Container> container) = 0;
    // Continues an unfinished game. Called instead of setup() if the player returns to it.
    virtual void restoreState() = 0;
    virtual void dispose() = 0;
    PROPERTY virtual double winAmount() = 0;
};
