/*
 * Creates the painters that show wins and the ticker that shows the amount. BasicPainter gets its
 * ticker from the room's helper instead of constructing one itself. Each call makes a new object,
 * and a painter is returned without being executed, which is left to the caller.
 */
#include "v00/ui/slot/reels/painters/DefaultWinPainterHelper.h"

#include "data/slot/SpinResult.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/painters/ShowcaseWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/ToggleWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/WinAmountTicker.h"

Ref<WinAmountTicker> DefaultWinPainterHelper::createWinAmountTicker() { return make<WinAmountTicker>(); }

Ref<ShowcaseWinFeaturePainter> DefaultWinPainterHelper::createShowcaseWinFeaturePainter(
    Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult, Ref<SpinResultFeature> resultSpinFeature,
    Ref<SlotRoomSignals> slotRoomSignals)
{
    return make<ShowcaseWinFeaturePainter>(slotReelsManager, spinResult, resultSpinFeature, slotRoomSignals);
}

Ref<ToggleWinFeaturePainter> DefaultWinPainterHelper::createToggleWinFeaturePainter(
    Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult, bool scaleSymbols, bool animateSymbols,
    int displayMs, Ref<SpinResultFeature> resultSpinFeature, Ref<SlotRoomSignals> slotRoomSignals)
{
    // The feature comes after the display options here, whereas the showcase painter takes it
    // directly after the result.
    return make<ToggleWinFeaturePainter>(
        slotReelsManager, spinResult, scaleSymbols, animateSymbols, displayMs, resultSpinFeature, slotRoomSignals);
}
