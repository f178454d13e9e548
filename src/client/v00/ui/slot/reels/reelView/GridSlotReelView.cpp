/*
 * Runs a grid in which each cell is a reel of its own that shows one symbol. init() creates the
 * cells in a fixed order, from which getReelAt() computes their index, while reelLocations leads
 * from a cell back to its position. startSpinAnimation() prepares the cells and sets them all in
 * motion. They are then stopped one by one through stopGridSymbol(), which hands each cell a strip
 * with its final symbol.
 */
#include "v00/ui/slot/reels/reelView/GridSlotReelView.h"

#include "common/geom/Dimension.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/CollectionUtils.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "data/slot/SymbolLocation.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/IReelView.h"

void GridSlotReelView::init(
    Ref<SlotReelViewLayoutDefinition> definition, Ref<SpinProperties> spinProperties, bool filtersAllowed)
{
    this->definition = definition;
    repository = SymbolBitmapRepository::getInstance();
    // The reels must form the outer loop, because getReelAt() expects all lines of reel 0 first,
    // then those of reel 1.
    for (int reel = 0; reel < definition->reelCount; ++reel)
        for (int line = 0; line < definition->lineCount; ++line)
            reelLocations->set(
                addReel(reel, line, 1, spinProperties, filtersAllowed), make<SymbolLocation>(reel, line));
    positionReelsOnContainer();
    addChild(reelsContainer);
}

void GridSlotReelView::positionReelsOnContainer()
{
    for (auto cell : reels)
        reelsContainer->addChild(cell->component());
}

void GridSlotReelView::handleMask()
{
    // Each cell gets a mask with the size of one symbol, because its strip moves independently of
    // its neighbours.
    for (auto cell : reels)
        GuiUtils::setMaskByMode(cell->component(), definition->getSymbolSize()->asRectangle(), definition->maskMethod);
}

Ref<IReelView> GridSlotReelView::getReelAt(int reelNumber, int lineNumber)
{
    return reels[reelNumber * definition->lineCount + lineNumber];
}

Ref<ReelSymbol> GridSlotReelView::getReelSymbol(int reelNumber, int lineInReel)
{
    if (reelNumber < 0 || reelNumber >= definition->reelCount || lineInReel < 0 || lineInReel >= definition->lineCount)
        return nullptr;
    // A cell has a single line, so its symbol has the index 0.
    return getReelAt(reelNumber, lineInReel)->getReelSymbol(0);
}

void GridSlotReelView::drawSymbolsForFirstTime(int)
{
    for (auto cell : reels)
        cell->drawSymbolsForFirstTime();
}

void GridSlotReelView::setResult(Ref<SpinResult> spinResult)
{
    for (auto [cell, location] : reelLocations)
        if (location->reel < spinResult->getReelCount() && location->line < spinResult->getLineCount())
            cell->setResult(resultStripFor(location->reel, location->line, spinResult));
}

Ref<ResultStrip> GridSlotReelView::resultStripFor(int reelNumber, int lineNumber, const Ref<SpinResult>& spinResult)
{
    auto symbols = make<SymbolList>();
    // The random symbol takes index 0 and the symbol of the result index 1.
    symbols->push(reelStripeCollection->getRandomSymbolId(reelNumber));
    symbols->push(spinResult->getSymbolId(reelNumber, lineNumber));
    return make<ResultStrip>(symbols, 1, 1);
}

void GridSlotReelView::startSpinAnimation()
{
    if (notifyAspect<"GridSlotReelView.startSpinAnimation">(this))
        return;
    prepareReelsToSpin();
    // The start index is drawn for each cell separately, so the cells of one reel don't normally
    // run in step.
    for (auto cell : reels)
        cell->startSpin(make<SymbolList>(), CollectionUtils::randomIndex(cell->reelStrip()->length()));
}

void GridSlotReelView::prepareReelsToSpin()
{
    if (notifyAspect<"GridSlotReelView.prepareReelsToSpin">(this))
        return;
    for (int i = 0; i < reels->size(); ++i)
        if (shouldSpinReel(i))
            reels[i]->prepareToSpin();
}

bool GridSlotReelView::shouldSpinReel(int reelIndex)
{
    // Cells spin unless an aspect says otherwise. The index is the one that getReelAt() computes.
    return notifyAspect<"GridSlotReelView.shouldSpinReel", bool>(this, reelIndex).value_or(true);
}

void GridSlotReelView::stopGridSymbol(int reelNumber, int lineNumber, Ref<SpinResult> spinResult)
{
    auto cell = getReelAt(reelNumber, lineNumber);
    // A cell that is stopping or has stopped keeps the result it was given, so repeated calls do
    // no harm.
    if (cell->status() != ReelSpinningStatus::Stopped && cell->status() != ReelSpinningStatus::Stopping)
        cell->stopWithResult(resultStripFor(reelNumber, lineNumber, spinResult));
}

void GridSlotReelView::onReelStopping(Ref<IReelView> reelView)
{
    // Listeners receive the position of the cell, and they do so before the base class handles the
    // event.
    _reelLocationStopping->dispatch(reelLocations->get(reelView));
    SlotReelViewBase::onReelStopping(reelView);
}

void GridSlotReelView::stopReels(Ref<StopReelsContext>) { throw Error("Unsupported: use stopGridSymbol"); }

// handleMask() masks each cell separately, so there is no common layer to return.
Ref<Container> GridSlotReelView::maskedLayer() { throw Error("Unsupported (yet)"); }
