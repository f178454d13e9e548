#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class WinScale;

// Controls the clip "winLights", which decorates the message area during a win. It plays from the label named after the
// size of the win, such as "#Big", or else from "#Play", until it is stopped.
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
