#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class WinScale;

// The strip's "winLights". They play from "#" and the name of the win's scale, else from "#Play", until they are
// stopped.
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
