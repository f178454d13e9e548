/*
 * Chooses the symbols that reels with blanks insert when they start and stop, and lets single
 * reels be stopped early by button. Both factory methods return a bridge with the alternating rule
 * if the blank has art, and otherwise the base class's helper. The inherited helpers run the
 * algorithms and call the overrides here for single choices. A click reaches stopUpToReel(), which
 * calls stopReels() again with new delays, and the buttons are then set by the status of their
 * reels.
 */
#include "v00/ui/slot/reels/reelView/SlotReelView_MechanicalSlot.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/StopReelsContext.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/IReelView.h"
#include "v00/ui/slot/reels/reelView/ReelsGroup.h"
#include "v00/ui/slot/reels/reelView/SpinStartViewAndStripBridgeHelper.h"
#include "v00/ui/slot/reels/reelView/SymbolBridgeUtils.h"
#include "v00/ui/slot/reels/reelView/ViewAndResultBridgeHelper.h"

namespace {

// Returns true for two blanks, and for two symbols.
bool areAlike(const Ref<SymbolId>& a, const Ref<SymbolId>& b)
{
    return (a == SymbolId::Empty) == (b == SymbolId::Empty);
}

struct StartBridge final : DefaultSpinStartViewAndStripBridgeHelper {
    using DefaultSpinStartViewAndStripBridgeHelper::DefaultSpinStartViewAndStripBridgeHelper;

    Ref<SymbolId> symbolAbove(Ref<SymbolId> lower, int reelNumber) override
    {
        return SymbolBridgeUtils::findNeighbour(lower, _strips->getStrip(reelNumber), _repository);
    }

    bool areValidNeighbours(Ref<SymbolId> upper, Ref<SymbolId> lower) override
    {
        // Two alike neighbours are refused only if the leading reel's strip has blanks. On a strip
        // of nothing but symbols, no line could otherwise fit above a filler that is a symbol.
        if (areAlike(upper, lower) && _strips->containsSymbol(_group->ownerGroupNumber(), SymbolId::Empty))
            return false;
        return DefaultSpinStartViewAndStripBridgeHelper::areValidNeighbours(upper, lower);
    }
};

struct ResultBridge final : DefaultViewAndResultBridgeHelper {
    using DefaultViewAndResultBridgeHelper::DefaultViewAndResultBridgeHelper;

    // evenOut() takes its padding from here too, so shorter columns are filled up with blanks.
    Ref<SymbolId> modestSymbol(int) override { return SymbolId::Empty; }

    Ref<SymbolId> computeSymbolForOneLineAboveResult(Ref<SymbolList> column, int reelNumber) override
    {
        // A blank on the first result line needs a symbol above it. Otherwise the base method
        // returns the next cell of a cut-off symbol, or the blank from modestSymbol().
        if (column->first() == SymbolId::Empty)
            return SymbolBridgeUtils::findNeighbour(SymbolId::Empty, _strips->getStrip(reelNumber), _repository);
        return DefaultViewAndResultBridgeHelper::computeSymbolForOneLineAboveResult(column, reelNumber);
    }

    void padResultFromBelow(Ref<SymbolList> column, int reelNumber) override
    {
        DefaultViewAndResultBridgeHelper::padResultFromBelow(column, reelNumber);
        // The symbols now on the reel follow below this column, so both ends are compared. If the
        // result ends with a symbol and the reel's top is a symbol too, a blank goes between them.
        for (auto reel : _reels)
            if (reel->reelNumber() == reelNumber && areAlike(column->last(), reel->topSymbol()->symbolId))
                column->push(
                    SymbolBridgeUtils::findNeighbour(column->last(), _strips->getStrip(reelNumber), _repository));
    }
};

} // namespace

Ref<ISpinStartViewAndStripBridgeHelper> SlotReelView_MechanicalSlot::createSpinStartViewAndStripBridgeHelper(
    Ref<ReelsGroup> reelGroup)
{
    if (!SymbolBridgeUtils::hasBlanks())
        return SlotReelView::createSpinStartViewAndStripBridgeHelper(reelGroup);
    return make<StartBridge>(reelGroup, reelStripeCollection, repository);
}

Ref<IViewAndResultBridgeHelper> SlotReelView_MechanicalSlot::createViewAndResultBridgeHelper()
{
    // ResultBridge::modestSymbol() returns the blank without a check, so the bridge must not be
    // used where the blank has no art.
    if (!SymbolBridgeUtils::hasBlanks())
        return SlotReelView::createViewAndResultBridgeHelper();
    return make<ResultBridge>(spinResult, repository, definition, reelStripeCollection);
}

// ---- Reels with buttons to stop them ----

void SlotReelView_MechanicalSlot_StopReelButtons::handleMask()
{
    SlotReelView::handleMask();
    for (int reel = 0; reel < reels->size(); ++reel)
        if (auto button = ContainerUtils::fishSmartButton(parent(), Text("stopReelButton") + reel)) {
            // Stays disabled until stopReels() finds the reel neither stopping nor stopped.
            button->setEnabled(false);
            button->clicked()->add(this, [this, reel] { stopUpToReel(reel); });
            _buttons->set(reel, button);
        }
}

void SlotReelView_MechanicalSlot_StopReelButtons::stopReels(Ref<StopReelsContext> context)
{
    SlotReelView::stopReels(context);
    for (auto [reel, button] : _buttons) {
        auto status = getReel(reel)->status();
        button->setEnabled(status != ReelSpinningStatus::Stopping && status != ReelSpinningStatus::Stopped);
    }
}

void SlotReelView_MechanicalSlot_StopReelButtons::stopUpToReel(int reelNumber)
{
    // Ignores the click unless stopping is under way and the next group is led by this reel or an
    // earlier one.
    bool isUnderWay = isCurrentlyStoppingReelGroup || delayBeforeStoppingNextReelGroup;
    if (!isUnderWay || nextReelGroupToStop >= _reelGroups->size()
        || _reelGroups[nextReelGroupToStop]->ownerGroupNumber() > reelNumber)
        return;
    // For reel 2 of 5, reels 0 to 2 get the delay 0, while reels 3 and 4 keep theirs from
    // reelsPreStopDelays.
    auto delays = make<List<int>>();
    for (int reel = 0; reel < reels->size(); ++reel)
        delays->push(reel <= reelNumber ? 0 : StopReelsContext::delayOf(reelsPreStopDelays, reel));
    stopReels(make<StopReelsContext>(spinResult, delays, stopReelsContext->shouldLockedGroupStopNextWithDelay));
}

void SlotReelView_MechanicalSlot_StopReelButtons::onReelStopping(Ref<IReelView> reelView)
{
    if (auto button = _buttons->get(reelView->reelNumber()))
        button->setEnabled(false);
    SlotReelView::onReelStopping(reelView);
}

void SlotReelView_MechanicalSlot_StopReelButtons::destroy()
{
    DestroyUtils::destroyAll(_buttons);
    _buttons->clear();
    SlotReelView::destroy();
}
