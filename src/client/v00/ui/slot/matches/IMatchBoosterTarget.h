#pragma once

#include "runtime/Runtime.h"

class DisplayObject;
class TaskSequence;

// The part of a contest's panel to which a prize from the booster wheel flies, such as additional spins.
class IMatchBoosterTarget : public Interface {
    INTERFACE()
    virtual void onTargetAnimationStarting() = 0;
    virtual Ref<DisplayObject> getBoosterParticlesTarget() = 0;
    // Returns a task that increases the displayed number of spins left. The caller executes it.
    virtual Ref<TaskSequence> getIncreaseSpinsLeftTask(int deltaSpins) = 0;
    virtual void onTargetAnimationEnded() = 0;
};
