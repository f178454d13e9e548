/*
 * Varies BasicPainter to present a win around the middle reel: the symbol there is animated, grows
 * most and lies on top. The base class drives the order: onInit() fixes the showcased reel, then
 * the sprites are made through the overridden hooks, and the start and end of the run are
 * announced through the room's signals. Those signals carry the paying symbol and are left out if
 * there is none.
 */
#include "v00/ui/slot/reels/painters/ShowcaseWinFeaturePainter.h"

#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/painters/AnimatedPainter.h"

static Ref<List<int>> reelsOf(std::initializer_list<int> reels) { return make<List<int>>(reels); }

ShowcaseWinFeaturePainter::ShowcaseWinFeaturePainter(Ref<ISlotReelsManager> slotReelsManager,
    Ref<SpinResult> spinResult, Ref<SpinResultFeature> spinResultFeature, Ref<SlotRoomSignals> slotRoomSignals)
    : BasicPainter(slotReelsManager, spinResult, spinResultFeature, slotRoomSignals)
{
    // Makes the base class skip paintWinAmount(), so no amount covers the showcased symbol.
    shouldDisplayWinAmountTicker = false;
}

Ref<SymbolId> ShowcaseWinFeaturePainter::payingSymbol() const
{
    auto payout = as<PayoutSpinResultFeature>(resultSpinFeature);
    return payout ? payout->getPayingSymbol() : nullptr;
}

// Integer division: five reels give reel 2.
void ShowcaseWinFeaturePainter::onInit() { showcasedReelNumber = slotReelsManager->getReelCount() / 2; }

void ShowcaseWinFeaturePainter::executePainterCompleteHelper()
{
    BasicPainter::executePainterCompleteHelper();
    if (auto symbol = payingSymbol())
        SlotRoomManager::instance->signals()->symbolShowcaseStarted()->dispatch(symbol);
}

void ShowcaseWinFeaturePainter::painterAnimationCompleted()
{
    // Read first, because the step after this painter may leave the room.
    auto symbol = payingSymbol();
    auto finished = SlotRoomManager::instance->signals()->symbolShowcaseFinished();
    // The painter is uninstalled and its task completed before the finished signal goes out.
    BasicPainter::painterAnimationCompleted();
    if (symbol)
        finished->dispatch(symbol);
}

Ref<List<int>> ShowcaseWinFeaturePainter::createZOrder()
{
    // Later reels in the list are drawn above earlier ones, so reel 2 ends on top.
    return resultSpinFeature->isLeftToRightWin() ? reelsOf({0, 4, 1, 3, 2}) : reelsOf({4, 0, 3, 1, 2});
}

Ref<SymbolId> ShowcaseWinFeaturePainter::getWinPainterSymbolIdAtLocation(int reelNumber, int lineInReel)
{
    auto symbol = BasicPainter::getWinPainterSymbolIdAtLocation(reelNumber, lineInReel);
    auto paying = reelNumber == showcasedReelNumber && symbol->type == SymbolType::Wild ? payingSymbol() : nullptr;
    return paying ? paying : symbol;
}

void ShowcaseWinFeaturePainter::onSymbolCreationCompleted(Ref<Container> symbolSprite, int reelNumber, int)
{
    // Tweens last 0.25 seconds, so each symbol starts 0.08 seconds after the one before.
    grow(symbolSprite, findSymbolGrowAmount(reelNumber), 0.17);
}

double ShowcaseWinFeaturePainter::findSymbolGrowAmount(int reelNumber)
{
    // From scale 1, a royal reaches 1.1 on the showcased reel; another symbol reaches 1.6.
    if (auto symbol = payingSymbol(); symbol && symbol->type == SymbolType::Royal)
        return reelNumber == showcasedReelNumber ? 0.1 : 0.05;
    return reelNumber == showcasedReelNumber ? SCALE2 : SCALE1;
}
