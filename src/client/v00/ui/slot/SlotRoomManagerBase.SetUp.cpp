/*
 * Prepares a slot room once its assets are loaded. initializeRoomManagerPostLoad runs the steps in
 * a fixed order: first the clip roles, win scales and reel strips that initializeRoom can use,
 * then initializeRoom itself, and then what needs the finished stage, such as contests, layout and
 * signal handlers. The data comes from the login response and slotPm and ends up in fields that
 * the accessors and the spin flow read later. Each step can be replaced by an aspect hook. A
 * replaced step is skipped entirely, so the hook has to leave behind whatever later steps need.
 */
#include "v00/ui/slot/SlotRoomManagerBase.h"

#include "Brand.h"
#include "GameSignals.h"
#include "MatchSignals.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/utils/AspectHooks.h"
#include "data/lobby/DemoHook.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/matches/MatchData.h"
#include "data/slot/ReelStripes.h"
#include "data/slot/SlotMachineDemoHook.h"
#include "data/slot/SymbolId.h"
#include "data/slot/WinScale.h"
#include "pm/ProfilePicturesCache.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomContests.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotTitleView.h"
#include "v00/ui/slot/controls/SlotControlPanel.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/tutorial/RoomTutorialManager.h"
#include "v00/ui/slot/tutorial/SlotsTutorialManager.h"
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"
#include "v00/ui/slot/win/GenericWinConfiguration.h"
#include "v00/ui/slot/win/SlotVibrationHelper.h"

static constexpr int kProfilePictures = 40;

void SlotRoomManagerBase::initializeRoomManagerPostLoad()
{
    if (notifyAspect<"SlotRoomManagerBase.initializeRoomManagerPostLoad">(this))
        return;
    initAssetRoles();
    initWinScaleRatios();
    initSlotReelsStripes();
    // A hook that returns true here ends the whole set-up, not just initializeRoom. Signals are
    // then not installed and the state isn't set to Idle, so the hook has to do the rest itself.
    // The same holds for the hook after initializeRoom.
    if (notifyAspect<"SlotRoomManager.initializeRoom.before">())
        return;
    initializeRoom();
    if (notifyAspect<"SlotRoomManager.initializeRoom.after">())
        return;
    // Runs after initializeRoom, so strips that a machine adds there with setReelStripes are
    // checked too.
    validateAllSymbolsExistOnReels();
    addToRoomContainer();
    determinePaytableButtonOnMobile();
    initWinRelated();
    initVibrationRelated();
    initTutorialRelated();
    _contests->initMatchRelated();
    initProfilePicturesCache();
    _contests->initTournamentsRelated();
    _contests->initAceTournamentRelated();
    _contests->initLeaderboardRelated();
    _contests->initBetLeaderboardRelated();
    initLingoJackpotRelated();
    initRaraJackpotRelated();
    initFireJackpotRelated();
    initEarlyFireJackpotViews();
    // Dispatched before installSignals and initRoomVars. Listeners run while this manager doesn't
    // yet handle spin requests and its state isn't yet set to Idle by the set-up.
    signals()->roomInitProcess()->dispatch();
    initMirtazRelated();
    initLayoutManager();
    installSignals();
    initRoomVars();
    initSlotMachineDemoHooks();
}

void SlotRoomManagerBase::initAssetRoles()
{
    if (notifyAspect<"SlotRoomManagerBase.initAssetRoles">(this))
        return;
    // Adds to the map that getClipDefinition reads, so the map must exist before the set-up
    // starts. createRaraClipByRole throws for a role without an entry.
    raraClipsNames->put(AssetRole::FreeSpinsEndPopup, "com.orvanta.FreeSpinsEndedPopupMC");
}

void SlotRoomManagerBase::initWinScaleRatios()
{
    if (notifyAspect<"SlotRoomManagerBase.initWinScaleRatios">(this))
        return;
    // Needs the login response, which must have been stored before the set-up starts.
    WinScale::initToDefault(_roomLoginResponse->winScales);
}

// ---- Strips and symbols ----

void SlotRoomManagerBase::initSlotReelsStripes()
{
    if (notifyAspect<"SlotRoomManagerBase.initSlotReelsStripes">(this))
        return;
    // Starts from an empty map, so strips set before this step are dropped.
    reelStripMap = make<Map<Text, Ref<ReelStripeCollection>>>();
    for (auto name : slotPm->reelStripesNames())
        reelStripMap->set(name, make<ReelStripeCollection>(slotPm->getReels(name)->toSymbolReels(), name));
}

// Only reports a problem: the notification names the missing symbols and the set-up goes on.
void SlotRoomManagerBase::validateAllSymbolsExistOnReels()
{
    if (notifyAspect<"SlotRoomManagerBase.validateAllSymbolsExistOnReels">(this) || !shouldValidateSymbols())
        return;
    auto excluded = getSymbolsExcludedFromReels();
    Text missing;
    // A null text means that nothing is missing so far, so the first name gets no comma before it.
    // If K and Q are missing, the text becomes "K, Q".
    for (auto definition : SymbolBitmapRepository::getInstance()->getAllSymbols())
        if (auto symbol = definition->symbolId; !excluded->contains(symbol) && isMissingFromReels(symbol))
            missing = missing.isNull() ? symbol->symbolName : missing + ", " + symbol->symbolName;
    if (!missing.isNull())
        NativeStageMessage::showNotification("Can't find symbols [" + missing + "] on reels");
}

bool SlotRoomManagerBase::shouldValidateSymbols()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.shouldValidateSymbols", bool>(this))
        return *replaced;
    return !OrvixEnvironment::current->isDesigners();
}

Ref<List<Ref<SymbolId>>> SlotRoomManagerBase::getSymbolsExcludedFromReels()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.getSymbolsExcludedFromReels", Ref<List<Ref<SymbolId>>>>(this))
        return *replaced;
    // These symbols may have a definition without being on a strip, so the check doesn't report
    // them.
    return SymbolId::toVector({SymbolId::MatchBooster, SymbolId::Swappable1, SymbolId::Swappable2, SymbolId::Swappable3,
        SymbolId::Swappable4, SymbolId::Swappable5, SymbolId::Swappable6, SymbolId::Swappable7, SymbolId::Swappable8,
        SymbolId::Swappable9, SymbolId::Swappable10});
}

bool SlotRoomManagerBase::isMissingFromReels(Ref<SymbolId> symbolId)
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.isMissingFromReels", bool>(this, symbolId))
        return *replaced;
    // One strip in one collection is enough for a symbol to count as present. Names without a
    // collection are skipped, so if no strips are set at all, each symbol counts as missing.
    for (auto name : slotPm->reelStripesNames())
        if (auto collection = getReelStripes(name))
            for (auto strip : collection->strips)
                if (strip->contains(symbolId))
                    return false;
    return true;
}

// ---- For initializeRoom() ----

void SlotRoomManagerBase::hideTitlesOnMobile()
{
    if (notifyAspect<"SlotRoomManagerBase.hideTitlesOnMobile">(this))
        return;
    // On other platforms the titles stay.
    if (Platform::current->isMobile())
        slotTitleView->removeTitles();
}

void SlotRoomManagerBase::scaleBackgroundOppositeToGameBackground()
{
    if (notifyAspect<"SlotRoomManagerBase.scaleBackgroundOppositeToGameBackground">(this)
        || Platform::current->isMobile())
        return;
    // NaN stands for a stage without this property. The test below is written as a negated
    // comparison because NaN fails each comparison, so NaN, zero and negative scales all leave the
    // background alone and never reach the division.
    double stageScale = getMainStageClip()->getClientProperty("slotMainStageWebScale", NaN).toNumber();
    auto background = getMainStageClip()->fishRaraClip("_gameBackground");
    if (!(stageScale > 0) || !background)
        return;
    // Cancels the scale of the stage. With a stage scale of 0.8 the background gets 1.25, and 0.8
    // times 1.25 is 1.
    background->setScaleX(1 / stageScale);
    background->setScaleY(1 / stageScale);
}

// ---- After initializeRoom() ----

void SlotRoomManagerBase::determinePaytableButtonOnMobile()
{
    if (notifyAspect<"SlotRoomManagerBase.determinePaytableButtonOnMobile">(this))
        return;
    // Despite the method's name the platform isn't checked, so the button is disabled wherever the
    // machine has no pay table.
    if (!hasPaytable())
        slotMainStage()->slotControlPanel()->disablePaytableButton();
}

void SlotRoomManagerBase::initWinRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initWinRelated">(this))
        return;
    _genericWinConfiguration = make<GenericWinConfiguration>();
    _genericWinConfiguration->init();
    _bigWinAnimationLayer = SlotRoomManagerUtils::fishAndHideBigWinAnimationLayer();
}

void SlotRoomManagerBase::initVibrationRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initVibrationRelated">(this))
        return;
    vibrationHelper = make<SlotVibrationHelper>();
    vibrationHelper->init();
}

void SlotRoomManagerBase::initTutorialRelated()
{
    // Outside tutorial mode roomTutorialManager isn't set here, so other code can't count on
    // having one.
    if (notifyAspect<"SlotRoomManagerBase.initTutorialRelated">(this)
        || !SharedSlotRoomVars::instance()->loadInTutorialMode)
        return;
    if (Brand::Mirtaz->isActive())
        roomTutorialManager = createMirtazTutorialManager();
    else
        roomTutorialManager = make<SlotsTutorialManager>();
    roomTutorialManager->init();
}

Ref<RoomTutorialManager> SlotRoomManagerBase::createMirtazTutorialManager()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.createMirtazTutorialManager", Ref<RoomTutorialManager>>(this))
        return *replaced;
    // The class is found by its name at run time, so this code needs no header for it. If the
    // class is renamed, this string must change too, and the compiler won't notice.
    return as<RoomTutorialManager>(RaraUtils::createInstance("com.orvanta.client.ui.mirtaz.MirtazTutorialManager"));
}

void SlotRoomManagerBase::initProfilePicturesCache()
{
    if (notifyAspect<"SlotRoomManagerBase.initProfilePicturesCache">(this))
        return;
    // The instance is static, so the cache of a new room takes the place of the one before.
    ProfilePicturesCache::gameRoomSharedInstance = make<ProfilePicturesCache>(kProfilePictures, "Slot General Purpose");
}

void SlotRoomManagerBase::initLayoutManager()
{
    if (notifyAspect<"SlotRoomManagerBase.initLayoutManager">(this))
        return;
    // Needs the stage clip, so it has to come after the step that creates the main stage.
    _layoutManager->init(getMainStageClip(), signals());
}

void SlotRoomManagerBase::installSignals()
{
    if (notifyAspect<"SlotRoomManagerBase.installSignals">(this))
        return;
    using Self = SlotRoomManagerBase;
    // Uses the accessor, so the handlers are attached to the signals that a hook may have put in
    // place of the room's own.
    auto room = signals();
    room->spinRequest()->add(this, &Self::onSpinRequest);
    room->spinFailedNotEnoughMoney()->add(this, &Self::onSpinFailedNotEnoughMoney);
    room->spinResultArrived()->add(this, &Self::onSpinResultArrived);
    room->quickStopRequest()->add(this, &Self::onQuickStopRequest);
    // The handler is dropped after its first call, since the room's arrival on the stage is
    // handled once.
    room->slotRoomAddedToStage()->addOnce(this, &Self::onSlotRoomAddedToStage);
    room->playBalanceTickupRequest()->add(this, &Self::onPlayBalanceTickupRequest);
    room->beforeDispatchingSpinRequest()->add(this, &Self::onBeforeDispatchingSpinRequest);
    // The reel view must exist by now. Both this signal and beforeDispatchingSpinRequest lead to
    // updateSlotSwappableSymbols, which keeps the swappable symbols current when the strips change
    // and before each request.
    slotReelsManager()->getSlotReelView()->stripChanged()->add(this, &Self::onStripChanged);
    // onAllReelsStopped puts off its main work until the next frame, so the order in which
    // listeners are added here doesn't decide when the result is handled.
    slotReelsManager()->allSlotReelsStopped()->add(this, &Self::onAllReelsStopped);
    room->winDisplayStarting()->add(this, &Self::onWinDisplayManagerPlaying);
    room->winDisplayStopped()->add(this, &Self::onWinDisplayManagerStopped);
    // This signal and the two match signals belong to shared instances and not to the room's own
    // signals. The match signals go straight to _contests, which must exist by now.
    GameSignals::instance->showPayTableRequest->add(this, &Self::onShowPayTableRequest);
    MatchSignals::instance->matchStarting->add(_contests, &SlotRoomContests::onMatchStarting);
    MatchSignals::instance->matchCompleted->add(_contests, &SlotRoomContests::onMatchCompleted);
}

void SlotRoomManagerBase::initRoomVars()
{
    if (notifyAspect<"SlotRoomManagerBase.initRoomVars">(this))
        return;
    // onSpinRequest accepts a spin only in a state that is ready to spin. Setting the state also
    // dispatches gameStateChanged, unless the room is in that state already.
    setGameState(SlotGameState::Idle);
    getMainStageClip()->setName("slotMainStage");
}

void SlotRoomManagerBase::initSlotMachineDemoHooks()
{
    if (notifyAspect<"SlotRoomManagerBase.initSlotMachineDemoHooks">(this))
        return;
    auto offered = _roomLoginResponse->slotMachineDemoHooks;
    // Returns before the list is made, so a room without offered hooks keeps slotMachineDemoHooks
    // as it was.
    if (!offered || offered->isEmpty())
        return;
    // Sorts the list of the login response itself, so anyone who reads it there later sees the new
    // order too.
    offered->sort([this](auto a, auto b) { return orderComperator(a, b); });
    slotMachineDemoHooks = make<List<Ref<DemoHook>>>();
    for (auto hook : offered) {
        Rest lines;
        // Each line of the content becomes an entry of its own, so "a\nb" gives two. Null content
        // is treated as empty text.
        for (auto& line : Text(hook->content.orEmpty()).split("\n"))
            lines->push(line);
        slotMachineDemoHooks->push(make<DemoHook>("     " + hook->name, lines));
    }
}

double SlotRoomManagerBase::orderComperator(Ref<SlotMachineDemoHook> a, Ref<SlotMachineDemoHook> b)
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.orderComperator", double>(this, a, b))
        return *replaced;
    // A negative result puts a first: orderings 2 and 5 give -3. The subtraction is done in
    // double, so orderings far apart can't overflow an integer and reverse the order.
    return double(a->ordering) - b->ordering;
}
