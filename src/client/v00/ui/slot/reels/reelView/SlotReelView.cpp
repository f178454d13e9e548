/*
 * Runs a spin for reels that start and stop in groups. startSpinAnimation() queues the start of
 * each unlocked group with delays in between. stopReels() then works through _reelGroups with
 * nextReelGroupToStop as its position: a group waits for its delay, stops, and once its leading
 * reel reports a visible result, the next one has its turn. A delay of -1 stops all remaining
 * groups at once. The position, the pending delay and isCurrentlyStoppingReelGroup decide together
 * what a further stopReels() does, so they must change in step.
 */
#include "v00/ui/slot/reels/reelView/SlotReelView.h"

#include "common/geom/Dimension.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolLocation.h"
#include "data/slot/spinproperties/SpinProperties.h"
#include "platform/log/Log.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/StopReelsContext.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/IReelView.h"
#include "v00/ui/slot/reels/reelView/ReelsGroup.h"
#include "v00/ui/slot/reels/reelView/SpinStartViewAndStripBridgeHelper.h"
#include "v00/ui/slot/reels/reelView/SymbolBridgeUtils.h"
#include "v00/ui/slot/reels/reelView/ViewAndResultBridgeHelper.h"

static constinit Log logger(SlotReelView::record);

// ---- Building ----

void SlotReelView::init(
    Ref<SlotReelViewLayoutDefinition> definition, Ref<SpinProperties> spinProperties, bool filtersAllowed)
{
    this->definition = definition;
    _spinProperties = spinProperties;
    repository = SymbolBitmapRepository::getInstance();
    for (int number = 0, count = calculateReelCount(definition); number < count; ++number) {
        auto reel = addReel(number, 0, definition->lineCount, spinProperties, filtersAllowed);
        // Not every reel has this signal, so it can be null.
        if (auto bounceStarted = reel->bounceStopStarted())
            bounceStarted->add(this, &SlotReelView::onBounceStopStarted);
    }
    // The groups are built from the finished reels, and before performExtraActions(), so that a
    // machine's own initialization can already use or replace them.
    _reelGroups = createReelGroups();
    showReelsInOrder();
    performExtraActions();
    reelsContainer->setName("reelsContainer");
    addChild(reelsContainer);
}

int SlotReelView::calculateReelCount(Ref<SlotReelViewLayoutDefinition> definition) { return definition->reelCount; }

Ref<List<Ref<ReelsGroup>>> SlotReelView::createReelGroups()
{
    auto groups = make<List<Ref<ReelsGroup>>>();
    // By default each reel is a group of its own and therefore its own leader.
    for (auto reel : reels)
        groups->push(make<ReelsGroup>(Rest{reel}));
    return groups;
}

// Reels missing from the order are behind all others.
void SlotReelView::showReelsInOrder()
{
    // Adding a reel again moves it to the front. With four reels and the order 2, 0, the children
    // go from 0, 1, 2, 3 to 0, 1, 3, 2 and end as 1, 3, 2, 0.
    for (auto reel : reels)
        reelsContainer->addChild(reel->component());
    if (_reelsOrderOnContainer)
        for (int number : _reelsOrderOnContainer)
            reelsContainer->addChild(getReel(number)->component());
}

void SlotReelView::handleMask()
{
    if (!mask())
        installMask();
}

void SlotReelView::installMask()
{
    // The margin is added on both sides. Reels 600 pixels wide with a margin of 20 get a mask of
    // 640 pixels that begins at x -20.
    auto area = definition->getReelsSize()->add(2 * _maskMarginSize, 0)->asRectangle(-_maskMarginSize, 0);
    GuiUtils::setMaskByMode(reelsContainer, area, definition->maskMethod);
}

void SlotReelView::setSpinProperties(Ref<SpinProperties> spinProperties)
{
    _spinProperties = spinProperties;
    SlotReelViewBase::setSpinProperties(spinProperties);
}

void SlotReelView::destroy()
{
    // Everything that could still call back is ended before the base class destroys the reels.
    // stopWaitingForResult() also needs the leading reel's signals to remove its listeners.
    _startSequence = DestroyUtils::destroy(_startSequence);
    delayBeforeStoppingNextReelGroup = clearTimeoutInRoom(delayBeforeStoppingNextReelGroup);
    stopWaitingForResult();
    SlotReelViewBase::destroy();
    for (auto& signal : {_reelStopping, _reelStopped, _bounceStopStarted})
        signal->removeAll();
    _allReelsStopped->removeAll();
    _stripChanged->removeAll();
    _reelGroups = make<List<Ref<ReelsGroup>>>();
}

// ---- The reels and their symbols ----

Ref<IReelView> SlotReelView::getReel(int reelNumber) { return reels[reelNumber]; }

Ref<ReelsGroup> SlotReelView::findReelGroup(int reelNumber)
{
    for (auto group : _reelGroups)
        if (group->contains(reelNumber))
            return group;
    return nullptr;
}

Ref<ReelSymbol> SlotReelView::getReelSymbol(int reelNumber, int lineInReel)
{
    // An unknown reel number gives null, while the line is left to the reel to judge.
    return reelNumber >= 0 && reelNumber < reels->size() ? reels[reelNumber]->getReelSymbol(lineInReel) : nullptr;
}

Ref<ReelSymbol> SlotReelView::getReelSymbolAt(Ref<SymbolLocation> symbolLocation)
{
    return getReelSymbol(symbolLocation->reel, symbolLocation->line);
}

Point SlotReelView::getCenterPoint()
{
    // The position of the reel that would follow the last one serves as the full width.
    return {definition->getReelX(definition->reelCount) / 2,
        definition->lineCount * definition->getSymbolPaddedHeight() / 2};
}

void SlotReelView::drawSymbolsForFirstTime(int lineNumber)
{
    if (notifyAspect<"SlotReelView.drawSymbolsForFirstTime">(this, lineNumber))
        return;
    for (auto group : _reelGroups) {
        // The line is drawn once per group and not per reel, so that the reels of a group show
        // matching lines.
        int line =
            lineNumber == -1 ? CollectionUtils::randomIndex(group->leadingReel()->reelStrip()->length()) : lineNumber;
        for (auto reel : group->getAllReels())
            reel->drawSymbolsForFirstTime(line);
    }
}

void SlotReelView::setResult(Ref<SpinResult> spinResult)
{
    int lineCount = definition->lineCount;
    // Surplus columns in the result or surplus reels in the view are ignored.
    for (int number = 0; number < std::min(spinResult->getReelCount(), reels->size()); ++number) {
        auto strip = reelStripeCollection->getStrip(number);
        auto column = SymbolBridgeUtils::columnOf(spinResult, number, lineCount, strip, repository);
        // The padding has to come before the ResultStrip is made, because it supplies the value of
        // `top`.
        int top = SymbolBridgeUtils::padSymbolsAboveAndBelow(column, strip, repository);
        reels[number]->setResult(make<ResultStrip>(column, top, lineCount));
    }
}

// ---- The start ----

void SlotReelView::startSpinAnimation()
{
    logger.debug(
        "prepareReelsToSpin is called and delayBeforeStoppingNextReelGroup={0}", delayBeforeStoppingNextReelGroup);
    _allReelsCompletedStart = false;
    // A start sequence left over from an earlier spin must not start groups in the new one.
    DestroyUtils::destroy(_startSequence);
    clearStopVars();
    for (auto reel : reels)
        reel->prepareToSpin();

    // The local reference is needed because onStartCompleted() clears the field.
    auto tasks = _startSequence = make<TaskSequence>();
    auto delays = createDelaysAfterReelStart();
    // Groups start in the order of their leaders' numbers, which may differ from the order of
    // _reelGroups in which they stop.
    for (int number = 0; number < reels->size(); ++number) {
        auto group = findReelGroup(number);
        // A reel that is in no group would never be stopped.
        if (!group)
            reels[number]->markAsStopped();
        // The leader starts its whole group. In a group of reels 1 and 2, the pass for reel 1
        // queues both and the pass for reel 2 does nothing.
        if (!group || !group->isGroupLeadingReel(number) || group->locked)
            continue;
        // All bridges are prepared before execute(), so before the first group of this spin
        // starts.
        auto bridge = createSpinStartViewAndStripBridgeHelper(group);
        bridge->init();
        tasks->appendMethod({this, &SlotReelView::startGroup}, {group, bridge});
        // The wait follows the group's start. With 4 for reel 0, the next group starts four frames
        // after it. Negative delays count as zero.
        tasks->appendFrameDelay(std::max(StopReelsContext::delayOf(delays, number), 0));
    }
    tasks->getCompleteSignal()->addOnce(this, &SlotReelView::onStartCompleted);
    tasks->execute();
}

void SlotReelView::startGroup(Ref<ReelsGroup> group, Ref<ISpinStartViewAndStripBridgeHelper> bridge)
{
    // Fillers are indexed by place in the group: reels 3 and 4 take fillers 0 and 1. The shared
    // line number keeps their strips aligned.
    for (int i = 0; i < group->length(); ++i)
        group->getReel(i)->startSpin(bridge->fillers()[i], bridge->topSymbolNewLineNumber());
}

void SlotReelView::onStartCompleted()
{
    _allReelsCompletedStart = true;
    _startSequence = nullptr;
}

Ref<List<int>> SlotReelView::createDelaysAfterReelStart() { return _spinProperties->delaysAfterReelStart; }

Ref<ISpinStartViewAndStripBridgeHelper> SlotReelView::createSpinStartViewAndStripBridgeHelper(Ref<ReelsGroup> reelGroup)
{
    return make<DefaultSpinStartViewAndStripBridgeHelper>(reelGroup, reelStripeCollection, repository);
}

// ---- The stop ----

void SlotReelView::clearStopVars()
{
    if (notifyAspect<"SlotReelView.clearStopVars">(this))
        return;
    // Both a new start and abandonSpin() come through here, so no delay or listener of the
    // previous stop survives into the next spin.
    isCurrentlyStoppingReelGroup = false;
    nextReelGroupToStop = 0;
    delayBeforeStoppingNextReelGroup = clearTimeoutInRoom(delayBeforeStoppingNextReelGroup);
    stopWaitingForResult();
}

void SlotReelView::stopReels(Ref<StopReelsContext> context)
{
    // The new context replaces the old one even when a stop is under way, so the groups still to
    // come use the new delays.
    stopReelsContext = context;
    spinResult = context->spinResult;
    reelsPreStopDelays = context->stopDelayMillis;
    // Nothing more to do here, because onReelResultBecameVisible() goes on with the next group. A
    // new delay of -1 takes effect at that point.
    if (isCurrentlyStoppingReelGroup) {
        logger.debug(
            "'stopReels' is exiting as 'isCurrentlyStoppingReelGroup' is true, we'll wait for this reel to stop");
    } else if (delayBeforeStoppingNextReelGroup) {
        logger.debug("'stopReel's is canceling current 'pre-stop' delay and directly stopping the next reel");
        delayBeforeStoppingNextReelGroup = clearTimeoutInRoom(delayBeforeStoppingNextReelGroup);
        stopNextSpinningReelGroup(false);
    } else {
        logger.debug("'stopReels' is stopping next reel");
        stopNextSpinningReelGroup(true);
    }
}

void SlotReelView::stopNextSpinningReelGroup(bool withDelay)
{
    logger.debug("'stopNextSpinningReelGroup' is called for Reel {0}", nextReelGroupToStop);
    if (nextReelGroupToStop >= _reelGroups->size())
        return;
    // A single -1 anywhere in the list is enough, so delays of 0, 200 and -1 also stop everything
    // together.
    if (reelsPreStopDelays && reelsPreStopDelays->contains(-1)) {
        slamStop();
        return;
    }
    if (singleReelStopRequested()) {
        stopSingleReelGroup();
        return;
    }

    isCurrentlyStoppingReelGroup = false;
    auto group = _reelGroups[nextReelGroupToStop];
    if (group->locked) {
        skipLockedGroup(group);
        stopNextSpinningReelGroup(stopReelsContext->shouldLockedGroupStopNextWithDelay);
        return;
    }
    if (performBeforeStop({this, &SlotReelView::onPreStopDelayTimeout}, group))
        return;
    // The delay is looked up by the leader's reel number, not by the group's position. With the
    // groups 0, 1 and 2 together, and 3, the third group uses the delay of reel 3.
    int delay = withDelay ? StopReelsContext::delayOf(reelsPreStopDelays, group->ownerGroupNumber()) : 0;
    if (delay > 0)
        delayBeforeStoppingNextReelGroup =
            invokeLaterInRoom({this, &SlotReelView::onPreStopDelayTimeout}, delay, {group});
    else
        onPreStopDelayTimeout(group);
}

void SlotReelView::skipLockedGroup(const Ref<ReelsGroup>& reelGroup)
{
    logger.debug("'Reel {0} is locked and will be skipped from 'stop' sequence", nextReelGroupToStop);
    // Marking the reels lets areAllReelsStopped() become true although these never report a stop.
    for (auto reel : reelGroup->getAllReels())
        reel->markAsStopped();
    // If no reel is spinning, none will report its stop. So this reports it, one frame later, as the reels would.
    if (++nextReelGroupToStop == _reelGroups->size() && areAllReelsStopped())
        invokeLaterInRoom({_allReelsStopped.get(), &Signal<>::dispatchInTurns}, 1);
}

bool SlotReelView::performBeforeStop(Function<void(Ref<ReelsGroup>)> onPreStopDelayTimeout, Ref<ReelsGroup> reelGroup)
{
    // The hook is looked up under a different name than the method's. Without an answer the group
    // stops after its normal delay.
    return notifyAspect<"SlotReelView.stopWithSpeedChangers", bool>(this, onPreStopDelayTimeout, reelGroup)
        .value_or(false);
}

bool SlotReelView::singleReelStopRequested()
{
    return notifyAspect<"SlotReelView.singleReelStopRequested", bool>(this).value_or(false);
}

void SlotReelView::stopSingleReelGroup() { notifyAspect<"SlotReelView.stopSingleReelGroup">(this); }

// After a slam stop nextReelGroupToStop equals the number of groups, so a late call for any group
// is ignored.
void SlotReelView::onPreStopDelayTimeout(Ref<ReelsGroup> reelGroup)
{
    // The hook that has delayed the stop may call this after a quick stop has already stopped the group.
    if (isCurrentlyStoppingReelGroup || _reelGroups->indexOf(reelGroup) < nextReelGroupToStop)
        return;
    stopReelGroup(reelGroup);
    // Only the leader is listened to, so a group advances the sequence once however many reels it
    // has.
    _leadingReel = reelGroup->leadingReel();
    _leadingReel->resultBecameVisible()->add(this, &SlotReelView::onReelResultBecameVisible);
    // A reel with one line dispatches only this signal.
    _leadingReel->stopping()->add(this, &SlotReelView::onReelResultBecameVisible);
}

void SlotReelView::stopReelGroup(Ref<ReelsGroup> reelGroup)
{
    logger.debug("Stopping Reel {0}", reelGroup->ownerGroupNumber());
    // A handle left here would make the next stopReels() believe that a delay is still pending.
    delayBeforeStoppingNextReelGroup = nullptr;
    stopTogether(reelGroup->getAllReels());
}

void SlotReelView::stopTogether(const Ref<List<Ref<IReelView>>>& reelViews)
{
    isCurrentlyStoppingReelGroup = true;
    // One bridge is built for all given reels, and its strips come in the same order as the reels.
    auto strips = createViewAndResultBridgeHelper()->createViewAndResultBridge(reelViews);
    for (int i = 0; i < reelViews->size(); ++i)
        reelViews[i]->stopWithResult(strips[i]);
}

Ref<IViewAndResultBridgeHelper> SlotReelView::createViewAndResultBridgeHelper()
{
    return make<DefaultViewAndResultBridgeHelper>(spinResult, repository, definition, reelStripeCollection);
}

void SlotReelView::onReelResultBecameVisible(Ref<IReelView> reelView)
{
    if (reelView != _leadingReel)
        return;
    logger.debug("onReelResultBecameVisible for reel {0}", reelView->reelNumber());
    // Listeners and flag are cleared before the next group's turn, because that group may stop
    // immediately and set both again. It also keeps the reel's second signal from advancing the
    // sequence twice.
    stopWaitingForResult();
    isCurrentlyStoppingReelGroup = false;
    if (++nextReelGroupToStop < _reelGroups->size())
        stopNextSpinningReelGroup(true);
}

void SlotReelView::stopWaitingForResult()
{
    if (auto reel = std::exchange(_leadingReel, nullptr))
        for (auto& signal : {reel->resultBecameVisible(), reel->stopping()})
            signal->remove(this, &SlotReelView::onReelResultBecameVisible);
}

void SlotReelView::slamStop()
{
    logger.debug("'stopNextSpinningReelGroup' is going for a 'slam stop'");
    auto turning = make<List<Ref<IReelView>>>();
    // Groups before the current position have already been stopped and are left out. With five
    // groups, position 2 and group 3 locked, groups 2 and 4 stop together and the loop below moves
    // the position to 5.
    for (auto group : _reelGroups->slice(nextReelGroupToStop))
        if (!group->locked)
            turning->append(*group->getAllReels());
    // No leading reel is set here, so isCurrentlyStoppingReelGroup stays true until
    // clearStopVars(), and further calls of stopReels() only store their context.
    stopTogether(turning);
    while (nextReelGroupToStop < _reelGroups->size()) {
        if (auto group = _reelGroups[nextReelGroupToStop]; group->locked)
            skipLockedGroup(group);
        else
            ++nextReelGroupToStop;
    }
}

void SlotReelView::abandonSpin()
{
    _startSequence = DestroyUtils::destroy(_startSequence);
    clearStopVars();
    // This must follow clearStopVars(), which sets the position to 0. At the end of the list, late
    // calls find no group to stop until the next start.
    nextReelGroupToStop = _reelGroups->size();
    SlotReelViewBase::abandonSpin();
}

void SlotReelView::onBounceStopStarted(Ref<IReelView> reelView)
{
    if (notifyAspect<"SlotReelView.onBounceStopStarted">(this))
        return;
    _bounceStopStarted->dispatch(reelView->reelNumber());
}

bool SlotReelView::areAllReelsStopped()
{
    // The base class asks this method after each stop, so a hook's answer also decides when
    // allReelsStopped is dispatched.
    if (auto replaced = notifyAspect<"SlotReelView.areAllReelsStopped", bool>(this))
        return *replaced;
    return SlotReelViewBase::areAllReelsStopped();
}
