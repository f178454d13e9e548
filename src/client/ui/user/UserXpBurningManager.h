#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;

// Shows a glow at the tip of the XP bar while it advances. Does nothing if the bar has no child "xpBurningGuide".
class UserXpBurningManager : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit UserXpBurningManager(Ref<RaraClip> progressBar);

    void startLoop();
    void stopLoop();
    void stopLoopWithExplosion();
    void destroy() override { _loop = _explosion = nullptr; }

private:
    void hideUnlessBurning();

    Ref<RaraClip> _loop, _explosion;
    bool _burning = false;
};
