/*
 * Creates single reels, hands strips, speeds and decorators on to all of them, and turns their
 * signals into signals with reel numbers. A subclass sets definition and repository first and then
 * fills `reels` through addReel(). Each stopped reel is reported by its number, and
 * allReelsStopped follows when areAllReelsStopped() finds none left turning. destroy() empties the
 * shared fields, so later queries find no reels.
 */
#include "v00/ui/slot/reels/reelView/SlotReelViewBase.h"

#include "common/gui/GuiUtils.h"
#include "platform/log/Log.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/ReelView.h"

static constinit Log logger(SlotReelViewBase::record);

// A subclass can override this to supply another kind of reel for some or all numbers.
Ref<IReelView> SlotReelViewBase::createReelView(int) { return make<ReelView>(); }

Ref<IReelView> SlotReelViewBase::addReel(
    int reelNumber, int firstLine, int lineCount, Ref<SpinProperties> spinProperties, bool filtersAllowed)
{
    auto reel = createReelView(reelNumber);
    reel->init(reelNumber, lineCount, repository, definition, spinProperties, filtersAllowed);
    GuiUtils::setLocationXY(
        reel->component(), definition->getReelX(reelNumber), firstLine * definition->getSymbolPaddedHeight());
    reel->stopping()->add(this, &SlotReelViewBase::onReelStopping);
    reel->stopped()->add(this, &SlotReelViewBase::onReelStopped);
    reels->push(reel);
    return reel;
}

void SlotReelViewBase::setSpinProperties(Ref<SpinProperties> spinProperties)
{
    for (auto reel : reels)
        reel->setSpinProperties(spinProperties);
}

void SlotReelViewBase::changeStrips(Ref<ReelStripeCollection> strips)
{
    if (!strips)
        throw Error("The reels were given no strips");
    // Either all reels change their strips or none, because the bridge helpers use the strips that the reels show.
    for (auto reel : reels) {
        int number = reel->reelNumber();
        // The set must reach the reel's number and hold a strip with symbols there. A set of four
        // strips fails for reel 4, the fifth reel.
        if (auto all = strips->strips; number < all->size() && all[number] && !all[number]->isEmpty())
            continue;
        Text gap = "The strips " + strips->name + " have no symbols for reel " + number;
        // On the first call there are no older strips to fall back on, so the gap is an error.
        if (!reelStripeCollection)
            throw Error(gap);
        // The strips are only visible while the reels spin, so the old ones can be used instead.
        logger.warn("{0}", gap);
        return;
    }
    // Reached only when every reel has passed the check, so the collection and the strips on the
    // reels always change together.
    reelStripeCollection = strips;
    for (auto reel : reels)
        reel->changeStrip(strips->getStrip(reel->reelNumber()));
    _stripChanged->dispatch();
}

Text SlotReelViewBase::currentReelStripeName() { return reelStripeCollection ? reelStripeCollection->name : nullptr; }

void SlotReelViewBase::changeMaxSpinSpeed(
    double targetSpeed, double durationSeconds, Ref<EasingMethod> easeMethod, Ref<List<double>> easeParams)
{
    for (auto reel : reels)
        reel->changeMaxSpinSpeed(targetSpeed, durationSeconds, easeMethod, easeParams);
}

void SlotReelViewBase::onReelStopping(Ref<IReelView> reelView)
{
    _reelStopping->dispatchInTurns(reelView->reelNumber());
}

void SlotReelViewBase::onReelStopped(Ref<IReelView> reelView)
{
    // The reel's own stop is sent first, so listeners hear of the last reel before they hear that
    // all have stopped.
    _reelStopped->dispatchInTurns(reelView->reelNumber());
    if (areAllReelsStopped())
        _allReelsStopped->dispatchInTurns();
}

bool SlotReelViewBase::areAllReelsStopped()
{
    // Without any reels the result is true.
    for (auto reel : reels)
        if (reel->status() != ReelSpinningStatus::Stopped)
            return false;
    return true;
}

void SlotReelViewBase::abandonSpin()
{
    for (auto reel : reels) {
        // Only a ReelView has a spin to destroy here. Other kinds of reels are just marked.
        if (auto view = as<ReelView>(reel))
            view->destroyCurrentSpin();
        reel->markAsStopped();
    }
}

Ref<List<Ref<ReelSymbol>>> SlotReelViewBase::getReelSymbols()
{
    auto symbols = make<List<Ref<ReelSymbol>>>();
    // After destroy() the definition is null and the list stays empty. Positions without a symbol
    // are skipped, so an index in the list doesn't reveal reel and line.
    for (int reel = 0; definition && reel < definition->reelCount; ++reel)
        for (int line = 0; line < definition->lineCount; ++line)
            if (auto symbol = getReelSymbol(reel, line))
                symbols->push(symbol);
    return symbols;
}

void SlotReelViewBase::hideSymbol(int reelNumber, int lineInReel)
{
    if (auto symbol = getReelSymbol(reelNumber, lineInReel))
        symbol->setVisible(false);
}

void SlotReelViewBase::restoreAllSymbolsVisibility()
{
    for (auto symbol : getReelSymbols())
        symbol->setVisible(true);
}

void SlotReelViewBase::addReelSymbolDecorator(Ref<IReelSymbolDecorator> decorator)
{
    // Only reels that exist now get the decorator. Those added later don't receive it.
    for (auto reel : reels)
        reel->addReelSymbolDecorator(decorator);
}

void SlotReelViewBase::removeReelSymbolDecorator(Text id)
{
    for (auto reel : reels)
        reel->removeReelSymbolDecorator(id);
}

void SlotReelViewBase::destroy()
{
    GuiUtils::removeAllAndFromParent(this);
    // The field gets its new empty list before the first reel is destroyed, so a call that arrives
    // meanwhile meets no half-destroyed reels.
    for (auto reel : std::exchange(reels, make<List<Ref<IReelView>>>()))
        reel->destroy();
    reelsContainer->removeChildren();
    definition = nullptr;
}
