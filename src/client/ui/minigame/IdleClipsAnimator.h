#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;

// Now and then, one of the clips that wait for the player's touch plays "#Idle".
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
