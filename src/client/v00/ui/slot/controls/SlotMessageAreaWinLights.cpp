/*
 * Shows the lights for a win and keeps them until stopLights() hides them again; without the clip,
 * the calls do nothing.
 */
#include "v00/ui/slot/controls/SlotMessageAreaWinLights.h"

#include "common/utils/ClipUtils.h"
#include "data/slot/WinScale.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/controls/LedPanelView.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"

void SlotMessageAreaWinLights::init()
{
    _lights = _area->fishRaraClip("winLights");
    // The lights must not be seen before the first win.
    stopLights();
}

void SlotMessageAreaWinLights::playOnWin(Ref<WinScale> winScale)
{
    if (!_lights)
        return;
    _lights->setVisible(true);
    _lights->gotoAndPlayIfExists("#" + winScale->name(), "#Play");
}

void SlotMessageAreaWinLights::stopLights()
{
    if (!_lights)
        return;
    _lights->stop();
    _lights->setVisible(false);
}

void SlotMessageAreaWinLights::destroy() { stopLights(); }
