#pragma once

#include "runtime/Runtime.h"

// A part of the lobby that moves a little, now and then, while nobody touches it.
class IdleAnimationPlayer : public Interface {
    INTERFACE()
    // Answers whether it plays: it can't while it is hidden, for one.
    virtual bool playIdleAnimation() = 0;
    // Of an animation that repeats by itself.
    virtual void resumeLoopingIdleAnimation() = 0;
    virtual void stopLoopingIdleAnimation() = 0;
};
