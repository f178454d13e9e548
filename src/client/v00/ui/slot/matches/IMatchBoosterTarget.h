#pragma once

#include "runtime/Runtime.h"

class DisplayObject;
class TaskSequence;

// The panel of a contest to which the prize of the booster wheel flies.
class IMatchBoosterTarget : public Interface {
    INTERFACE()
    virtual void onTargetAnimationStarting() = 0;
    virtual Ref<DisplayObject> getBoosterParticlesTarget() = 0;
    // Counts the spins that are left up by so many. The caller runs it.
    virtual Ref<TaskSequence> getIncreaseSpinsLeftTask(int deltaSpins) = 0;
    virtual void onTargetAnimationEnded() = 0;
};
