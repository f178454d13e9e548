#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class WinScale;

// The "winLights" of the message area. They play from the label named after the size of the win, such as "#Big", or
// else from "#Play", until they are stopped.
class SlotMessageAreaWinLights : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit SlotMessageAreaWinLights(Ref<RaraClip> area) : _area(std::move(area)) {}
    void init();
    void playOnWin(Ref<WinScale> winScale);
    void stopLights();
    void destroy() override;

private:
    Ref<RaraClip> _area, _lights;
};
