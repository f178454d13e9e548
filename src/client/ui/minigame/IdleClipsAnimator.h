#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;

// Base class that plays the animation "#Idle" now and then on one of the clips that are waiting for the player's touch.
class IdleClipsAnimator : public Object, public virtual Destroyable {
    CLASS()
public:
    void start();
    void stop();
    void destroy() override { stop(); }

protected:
    virtual std::vector<Ref<RaraClip>> waitingClips() const = 0;

private:
    void animate();

    unsigned _timeoutId = 0;
};
