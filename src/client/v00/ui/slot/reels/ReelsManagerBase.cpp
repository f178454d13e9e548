/*
 * Builds the reels of a slot machine, connects them to the manager and takes them apart again.
 * initWithContainer() creates the reel view and the frame view around it; the strips and the first
 * symbols follow in onFullyInit(), once the room is ready. _reelsFrameView is the link to
 * everything on screen: slotReelView(), definition() and the layers are all reached through it.
 * Most accessors at the end therefore need an installed frame view. Many choices can be replaced
 * by an aspect hook, with the code after it as the default.
 */
#include "v00/ui/slot/reels/ReelsManagerBase.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/slot/ReelsSnapshotSize.h"
#include "data/slot/SymbolLocation.h"
#include "platform/log/Log.h"
#include "services/slot/messages/SlotMachineSpinRequestMessage.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/PaylinesView.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/ReelStripeCollectionUtils.h"
#include "v00/ui/slot/reels/ReelsFrameView.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/reelView/ReelView.h"
#include "v00/ui/slot/reels/reelView/ReelsGroup.h"
#include "v00/ui/slot/reels/reelView/SlotReelView.h"

static constinit Log logger(ReelsManagerBase::record);

// ---- Building the reels ----

ReelsManagerBase::ReelsManagerBase() = default;
ReelsManagerBase::~ReelsManagerBase() = default;

void ReelsManagerBase::initWithContainer(Ref<RaraClip> mainContainer)
{
    auto frameClip = as<RaraClip>(mainContainer->fish("_reelsFrameView"));
    auto reels = createDefaultSlotReelView();
    // The order of the reels and the margin of the mask are set before the frame view receives the
    // reels; their groups are changed only after it has been installed.
    applyOnSRVBeforeInit(reels);
    changeReelFrameView(createReelsFrameView(frameClip, reels));
    applyOnSRVAfterInit(reels);
    // The strips can't be chosen yet; that waits for this signal.
    signals->roomFullyInitialized()->add(this, &ReelsManagerBase::onFullyInit);
}

Ref<ISlotReelView> ReelsManagerBase::createDefaultSlotReelView()
{
    if (auto replaced = notifyAspect<"ReelsManagerBase.createDefaultSlotReelView", Ref<ISlotReelView>>(this))
        return *replaced;
    return make<SlotReelView>();
}

void ReelsManagerBase::applyOnSRVBeforeInit(Ref<ISlotReelView> slotReelView)
{
    if (notifyAspect<"ReelsManagerBase.applyOnSRVBeforeInit">(this, slotReelView))
        return;
    // Other kinds of reel views are left as they are.
    if (auto reels = as<SlotReelView>(slotReelView)) {
        reels->setReelsOrderOnContainer(getReelsZOrderOnContainer());
        reels->setMaskMarginSize(getMarginSize());
    }
}

Ref<List<int>> ReelsManagerBase::getReelsZOrderOnContainer()
{
    auto order = make<List<int>>();
    // The default is the order of the reels themselves: five reels give 0, 1, 2, 3, 4.
    for (int reel = 0; reel < getReelCount(); ++reel)
        order->push(reel);
    return order;
}

int ReelsManagerBase::getMarginSize() { return notifyAspect<"ReelsManagerBase.getMarginSize", int>(this).value_or(15); }

Ref<ReelsFrameView> ReelsManagerBase::createReelsFrameView(Ref<RaraClip> comp, Ref<ISlotReelView> slotReelView)
{
    // The default properties serve only for building; startSlotSpinImpl() sets the ones for each
    // spin.
    return make<ReelsFrameView>(comp, getReelCount(), getLineCount(), slotPm, slotReelView,
        slotPm->defaultSpinProperties(), getPaylinesViewBuilder());
}

Ref<IPaylinesViewBuilder> ReelsManagerBase::getPaylinesViewBuilder()
{
    return make<DefaultPaylinesViewBuilder>(slotPm);
}

void ReelsManagerBase::changeReelFrameView(Ref<IReelsFrameView> reelFrameView)
{
    // The old listeners have to go first, because slotReelView() gives the reels of the new frame
    // as soon as the field changes.
    uninstallReelsFrameView();
    installReelsFrameView(reelFrameView);
}

void ReelsManagerBase::uninstallReelsFrameView()
{
    // Nothing is connected yet when the first frame view is installed.
    if (!_reelsFrameView)
        return;
    slotReelView()->allReelsStopped()->remove(this, &ReelsManagerBase::onAllReelsStopped);
    slotReelView()->reelStopping()->remove(this, &ReelsManagerBase::onReelStopping);
}

void ReelsManagerBase::installReelsFrameView(Ref<IReelsFrameView> reelFrameView)
{
    // Assigned before the rest, since slotReelView() and definition() below read through this
    // field.
    _reelsFrameView = reelFrameView;
    // Clears the new view but doesn't ask it to remove its dimmer.
    reelFrameView->test123();
    slotReelView()->allReelsStopped()->add(this, &ReelsManagerBase::onAllReelsStopped);
    slotReelView()->reelStopping()->add(this, &ReelsManagerBase::onReelStopping);

    auto reels = as<SlotReelView>(slotReelView());
    // The shapes are optional. If there are some, the list needs an entry for each reel of the
    // definition, because it is indexed by the number of the reel.
    auto shapes = definition()->spin3D;
    if (!reels || !shapes)
        return;
    for (int number = 0; number < definition()->reelCount; ++number)
        if (auto reel = as<ReelView>(reels->getReel(number)))
            reel->setSpin3D(shapes[number]);
}

void ReelsManagerBase::applyOnSRVAfterInit(Ref<ISlotReelView> slotReelView)
{
    if (notifyAspect<"ReelsManagerBase.applyOnSRVAfterInit">(this, slotReelView))
        return;
    if (auto reels = as<SlotReelView>(slotReelView))
        if (auto groups = getOverriddenReelGroups(reels))
            reels->setReelGroups(groups);
}

Ref<List<Ref<ReelsGroup>>> ReelsManagerBase::getOverriddenReelGroups(Ref<SlotReelView> srv)
{
    return notifyAspect<"ReelsManagerBase.getOverriddenReelGroups", Ref<List<Ref<ReelsGroup>>>>(this, srv).value_or(
        nullptr);
}

Ref<ISlotReelView> ReelsManagerBase::slotReelView()
{
    // Null until a frame view is installed, so code that may run earlier has to check the result.
    return _reelsFrameView ? _reelsFrameView->slotReelView() : nullptr;
}

Ref<ISlotMainStage> ReelsManagerBase::slotMainStage() { return SlotRoomManager::instance->slotMainStage(); }

// Clears the screen first, while the frame view still exists, then cuts the ways back into this
// object and destroys what it owns. The listeners are removed before the tasks they might belong
// to are destroyed.
void ReelsManagerBase::destroy()
{
    logger.info("#$# Destroying");
    try {
        clearPreviousWinAnimations();
    } catch (const std::exception&) {
        // The reels have to be destroyed even if this fails.
    }
    _phase = Phase::Resting;
    _minimalTimeBeforeStop_Timeout = clearTimeoutInRoom(_minimalTimeBeforeStop_Timeout);
    // Unlike abandonTask(), this doesn't cancel the task, which is destroyed below. The returned
    // next step is dropped on purpose, so the spin doesn't go on.
    stopAwaitingTask();
    _reelsFrameView = DestroyUtils::destroy(_reelsFrameView);
    // Handled apart from the others because it carries the number of a reel, so its type doesn't
    // fit into the same list.
    _reelStopping->removeAll();
    for (auto& signal : {_allSlotReelsStopped, _clearingPreviousWinAnimations, _spinStarted, _slotSpinTaskStarting,
             _beforeStoppingReels, _anticipationStarted})
        signal->removeAll();
    preStopTask = DestroyUtils::destroy(preStopTask);
    postStopTask = DestroyUtils::destroy(postStopTask);
    startSlotSpinTask = DestroyUtils::destroy(startSlotSpinTask);
}

// ---- The strips ----

void ReelsManagerBase::onFullyInit()
{
    if (notifyAspect<"ReelsManagerBase.onFullyInit">(this))
        return;
    // The strips come before the first drawing, so the reels already have them when they are asked
    // for symbols.
    slotReelView()->changeStrips(getReelStripeOnFullyInit());
    slotReelView()->drawSymbolsForFirstTime();
    // Swappable strips can change between spins, so they are read again for each spin request.
    // Other machines don't need this listener.
    if (hasSwappableReels())
        signals->beforeDispatchingSpinRequest()->add(this, &ReelsManagerBase::beforeDispatchingSpinRequest);
}

// The first source that applies wins: the hook, then the swappable strips in the state of the
// room, then the strips stored under an id, which is that of the main game by default.
Ref<ReelStripeCollection> ReelsManagerBase::getReelStripeOnFullyInit()
{
    if (auto replaced = notifyAspect<"ReelsManagerBase.getReelStripeOnFullyInit", Ref<ReelStripeCollection>>(this))
        return *replaced;
    if (hasSwappableReels())
        return updateStripsFromRoomStateSwappableReelsData();
    return SlotRoomManager::instance->getReelStripes(getReelStripeIdOnFullyInit());
}

Text ReelsManagerBase::getReelStripeIdOnFullyInit()
{
    if (auto replaced = notifyAspect<"ReelsManagerBase.getReelStripeIdOnFullyInit", Text>(this))
        return *replaced;
    return ReelStripeCollection::MainGame;
}

bool ReelsManagerBase::hasSwappableReels()
{
    return notifyAspect<"ReelsManagerBase.hasSwappableReels", bool>(this).value_or(false);
}

// Used both for the first strips and before each spin request, so a hook here affects both.
Ref<ReelStripeCollection> ReelsManagerBase::updateStripsFromRoomStateSwappableReelsData()
{
    if (auto replaced =
            notifyAspect<"ReelsManagerBase.updateStripsFromRoomStateSwappableReelsData", Ref<ReelStripeCollection>>(
                this))
        return *replaced;
    return ReelStripeCollectionUtils::createReelStripeCollectionFromRoomState();
}

void ReelsManagerBase::beforeDispatchingSpinRequest(
    Ref<SlotMachineSpinRequestMessage> message, bool freeSpins, bool newSpinSession)
{
    if (notifyAspect<"ReelsManagerBase.beforeDispatchingSpinRequest">(this, message, freeSpins, newSpinSession))
        return;
    // The bet is placed and the reels are spinning, so the request has to be sent, even with the old strips.
    try {
        // Runs inside the dispatch of the signal that comes before the request, so an error that
        // got out could keep the request from being sent.
        slotReelView()->changeStrips(updateStripsFromRoomStateSwappableReelsData());
    } catch (const Error& error) {
        logger.error("Can't change the strips of the reels: {0}", error.message());
    }
}

// ---- Between spins ----

void ReelsManagerBase::clearPreviousWinAnimations(bool shouldUninstallDimmer)
{
    // The frame goes at once, not with a fade, because a new spin may be starting.
    dropAnticipationFrame();
    _isAnticipationFrameActive = false;
    // Takes a quick stop back to Turning but leaves reels at rest as they are. This depends on the
    // order of the values of Phase.
    _phase = std::min(_phase, Phase::Turning);
    _clearingPreviousWinAnimations->dispatch();
    // destroy() can get here before a frame view was ever installed.
    if (_reelsFrameView)
        _reelsFrameView->clear(shouldUninstallDimmer);
}

void ReelsManagerBase::refreshCurrentSpinResult(Ref<SpinResult> spinResult) { slotReelView()->setResult(spinResult); }

void ReelsManagerBase::prepareReelViewForFreeSpins() { slotReelView()->prepareForFreeSpins(); }

// ---- The grid and its symbols ----

int ReelsManagerBase::getReelCount() { return slotPm->getDefaultReelSnapshotSize()->reelCount; }

int ReelsManagerBase::getLineCount() { return slotPm->getDefaultReelSnapshotSize()->lineCount; }

Ref<SlotReelViewLayoutDefinition> ReelsManagerBase::definition() { return _reelsFrameView->definition(); }

Ref<SymbolLocation> ReelsManagerBase::getCenterMiddleLocation()
{
    return make<SymbolLocation>(getReelCount() / 2, getLineCount() / 2);
}

Point ReelsManagerBase::getSymbolLocation(int reelNumber, int lineNumber)
{
    return definition()->getSymbolLocation(reelNumber, lineNumber);
}

Rectangle ReelsManagerBase::getSymbolBoundsAtLocation(Ref<SymbolLocation> symbolLocation)
{
    return definition()->getSymbolBounds(symbolLocation->reel, symbolLocation->line);
}

Ref<List<Ref<ReelSymbol>>> ReelsManagerBase::getReelSymbols() { return slotReelView()->getReelSymbols(); }

// The result can be null, and the loops over symbols in this class check for that.
Ref<ReelSymbol> ReelsManagerBase::getReelSymbol(Ref<SymbolLocation> symbolLocation)
{
    return getReelSymbolRL(symbolLocation->reel, symbolLocation->line);
}

Ref<ReelSymbol> ReelsManagerBase::getReelSymbolRL(int reelNumber, int lineInReel)
{
    return slotReelView()->getReelSymbol(reelNumber, lineInReel);
}

void ReelsManagerBase::hideSymbol(int reelNumber, int lineInReel)
{
    slotReelView()->hideSymbol(reelNumber, lineInReel);
}

void ReelsManagerBase::hideSymbolAt(Ref<SymbolLocation> symbolLocation)
{
    hideSymbol(symbolLocation->reel, symbolLocation->line);
}

void ReelsManagerBase::restoreSymbolsVisibility()
{
    // Can be called without a frame view, unlike hideSymbol(), which needs the reels to be there.
    if (auto reels = slotReelView())
        reels->restoreAllSymbolsVisibility();
}

// ---- The layers ----

Ref<Container> ReelsManagerBase::component() { return _reelsFrameView->view(); }

Ref<Container> ReelsManagerBase::getReelsOverlayLayer() { return _reelsFrameView->reelsOverlay(); }

Ref<WinPaintLayer> ReelsManagerBase::getWinPaintLayer() { return _reelsFrameView->getWinPaintLayer(); }

void ReelsManagerBase::installDimmer(double durationSeconds) { _reelsFrameView->installDimmer(durationSeconds); }

void ReelsManagerBase::uninstallDimmer(double durationSeconds)
{
    // Removing the dimmer is allowed without a frame view, when there is nothing to remove;
    // installing it isn't.
    if (_reelsFrameView)
        _reelsFrameView->uninstallDimmer(durationSeconds);
}
