#pragma once

#include "common/tasks/ITask.h"

class Container;

// A machine's bonus game. Run as a task, it is played to its end.
class IBonusGameMediator : public virtual ITask {
    INTERFACE()
    virtual void onSpinEndedWithBonus() = 0;
    // The container may be null.
    virtual void setup(Ref<Container> container) = 0;
    // In place of the first: the player has come back to a game that is not over.
    virtual void restoreState() = 0;
    virtual void dispose() = 0;
    PROPERTY virtual double winAmount() = 0;
};
