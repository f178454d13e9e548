/*
 * Finds the background clip inside the main clip; without one, component() and holder() return
 * null.
 */
#include "v00/ui/slot/SlotBackground.h"

#include "starpak/ui/RaraClip.h"

void SlotBackground::processClip(Ref<RaraClip> mainClip)
{
    _component = mainClip->fishRaraClip("_gameBackground");
    if (_component)
        _component->setTouchable(false);
}

Ref<Container> SlotBackground::holder() const { return _component ? _component->parent() : nullptr; }
