#pragma once

#include "runtime/Runtime.h"

// A part of the lobby that plays a short animation now and then while the player does nothing.
class IdleAnimationPlayer : public Interface {
    INTERFACE()
    // Plays the animation once. Returns false if that isn't possible, for example because this part is hidden.
    virtual bool playIdleAnimation() = 0;
    // Resume and stop an animation that repeats by itself.
    virtual void resumeLoopingIdleAnimation() = 0;
    virtual void stopLoopingIdleAnimation() = 0;
};
