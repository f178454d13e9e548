#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;

// The "jets" of the message area: sparks that play once from the label "#Play".
class SlotMessageAreaJets : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit SlotMessageAreaJets(Ref<RaraClip> area) : _area(std::move(area)) {}
    void init();
    void play();
    void destroy() override { _area = _jets = nullptr; }

private:
    Ref<RaraClip> _area, _jets;
};
