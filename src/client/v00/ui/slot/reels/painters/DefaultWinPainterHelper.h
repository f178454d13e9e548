/*
 * Supplies the stock implementation of the painter factory: a win amount ticker, a showcase
 * painter and a toggle painter. Each call makes a new object from its arguments, so the helper
 * holds no state between wins and neither runs nor uninstalls what it returns.
 */
#pragma once

#include "v00/ui/slot/reels/painters/IWinPainterHelper.h"

// Creates the painters of machines that have none of their own.
class DefaultWinPainterHelper : public Object, public virtual IWinPainterHelper {
    CLASS()
public:
    Ref<WinAmountTicker> createWinAmountTicker() override;
    Ref<ShowcaseWinFeaturePainter> createShowcaseWinFeaturePainter(Ref<ISlotReelsManager> slotReelsManager,
        Ref<SpinResult> spinResult, Ref<SpinResultFeature> resultSpinFeature,
        Ref<SlotRoomSignals> slotRoomSignals) override;
    Ref<ToggleWinFeaturePainter> createToggleWinFeaturePainter(Ref<ISlotReelsManager> slotReelsManager,
        Ref<SpinResult> spinResult, bool scaleSymbols, bool animateSymbols, int displayMs,
        Ref<SpinResultFeature> resultSpinFeature, Ref<SlotRoomSignals> slotRoomSignals) override;
};
