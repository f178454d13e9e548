/*
 * Keeps the clip "jets" stopped and hidden until play() shows it; an area without that clip is
 * accepted and nothing happens.
 */
#include "v00/ui/slot/controls/SlotMessageAreaJets.h"

#include "common/utils/ClipUtils.h"
#include "starpak/ui/RaraClip.h"

void SlotMessageAreaJets::init()
{
    _jets = _area->fishRaraClip("jets");
    if (!_jets)
        return;
    _jets->stop();
    _jets->setVisible(false);
}

void SlotMessageAreaJets::play()
{
    if (!_jets)
        return;
    _jets->setVisible(true);
    ClipUtils::gotoAndPlayAndHide(_jets, "#Play");
}
