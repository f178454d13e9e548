/*
 * Puts the dimmer over the reels and completes at once; only uninstall() removes it again.
 */
#include "v00/ui/slot/reels/painters/DimmerPainter.h"

#include "v00/ui/slot/reels/ISlotReelsManager.h"

void DimmerPainter::executeImpl(Ref<ExecutionContext>)
{
    _slotReelsManager->installDimmer(0);
    dispatchComplete();
}

void DimmerPainter::uninstall() { _slotReelsManager->uninstallDimmer(0); }
