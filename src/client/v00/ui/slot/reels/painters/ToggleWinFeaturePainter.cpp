/*
 * Adapts BasicPainter to a single payout by choosing the order of the reels, whether symbols are
 * animated, and whether they grow once they have been created.
 */
#include "v00/ui/slot/reels/painters/ToggleWinFeaturePainter.h"

#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeature.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/painters/AnimatedPainter.h"

static constexpr double kGrowSeconds = 0.25;

static Ref<List<int>> reelsOf(std::initializer_list<int> reels) { return make<List<int>>(reels); }

ToggleWinFeaturePainter::ToggleWinFeaturePainter(Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult,
    bool scaleSymbols, bool animateSymbols, int displayMs, Ref<SpinResultFeature> spinResultFeature,
    Ref<SlotRoomSignals> slotRoomSignals)
    : BasicPainter(slotReelsManager, spinResult, spinResultFeature, slotRoomSignals), scaleSymbols(scaleSymbols),
      animateSymbols(animateSymbols)
{
    // This field is inherited, so it can't be set in the initializer list.
    nonAnimatedSymbolDisplayDuration = displayMs;
}

Ref<List<int>> ToggleWinFeaturePainter::createZOrder()
{
    // Both orders go from the outer reels inwards, with reel 5 last. The direction of the win
    // decides who leads each pair: 0 before 4, or 4 before 0.
    return resultSpinFeature->isLeftToRightWin() ? reelsOf({0, 4, 1, 3, 2, 5}) : reelsOf({4, 0, 3, 1, 2, 5});
}

void ToggleWinFeaturePainter::onSymbolCreationCompleted(Ref<Container> symbolSprite, int, int)
{
    if (scaleSymbols)
        grow(symbolSprite, SCALE_GROW, kGrowSeconds);
}
