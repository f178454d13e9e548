/*
 * Runs the main screen of a slot room: it creates the controls and views, hands them the room's
 * main clip, and plays the transitions into and out of free spins, bonus games and contests.
 * init() has to come before processClip(), because it fills the list of assets that processClip()
 * walks through. The methods for free spins and bonus games each build a TaskSequence that is
 * given the caller's signal, and runTransition() keeps it so that destroy() can cancel it.
 * Listeners may close the room during a transition, so late callbacks first test _mainRaraClip,
 * which destroy() sets to null.
 */
#include "v00/ui/slot/SlotMainStage.h"

#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/TaskSequence.h"
#include "common/tweens/TweenUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/layout/VisualAsset.h"
#include "v00/ui/common/RoomDynamicAssetView.h"
#include "v00/ui/slot/ResizableSlotAssetsManager.h"
#include "v00/ui/slot/SlotBackground.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotTitleView.h"
#include "v00/ui/slot/WinPaintLayerIndexHolder.h"
#include "v00/ui/slot/betleaderboard/BetLeaderboardGameViewManager.h"
#include "v00/ui/slot/bonusGames/BonusGameComponentHolder.h"
#include "v00/ui/slot/controls/AutoSpinButton.h"
#include "v00/ui/slot/controls/AutoSpinButton2.h"
#include "v00/ui/slot/controls/BetControlPanel.h"
#include "v00/ui/slot/controls/DoubleUpButton.h"
#include "v00/ui/slot/controls/FastPlayButton.h"
#include "v00/ui/slot/controls/FreeSpinsMessageAreaBottom.h"
#include "v00/ui/slot/controls/FreeSpinsStartScreen.h"
#include "v00/ui/slot/controls/LedPanelView.h"
#include "v00/ui/slot/controls/MaxBetButton.h"
#include "v00/ui/slot/controls/SlotControlPanel.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotViewManager.h"
#include "v00/ui/slot/leaderboards/SlotLeaderboardDataView.h"
#include "v00/ui/slot/matches/MatchPlayersView.h"
#include "v00/ui/slot/matches/MatchesMenuPanel.h"
#include "v00/ui/slot/mobile/MatchTransitionHelper.h"
#include "v00/ui/slot/mobile/SlotMainStageMobile.h"
#include "v00/ui/slot/mobile/TournamentTransitionHelper.h"
#include "v00/ui/slot/playerjourney/PlayerJourneyViewManager.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/starjackpot/RaraJackpotDataView.h"
#include "v00/ui/slot/tournaments/TournamentDataView.h"

static constinit Log logger(SlotMainStage::record);

static constexpr const char* kOldPanelAtlas = "web-control-panel";

// ---- Creation and destruction ----

void SlotMainStage::init()
{
    instance = this;
    // The bonus holder is optional, so the other methods that use it check it for null as well.
    if (_bonusGameHolder)
        visualAssets->push(_bonusGameHolder);
    // This view is created by a script function. The wrapper lets it take part in the list like
    // the other assets.
    _challengeViewManager =
        make<ModulesVisualAsset>(SharedMap::invoke("ChallengeViewManager.create", make<Array>()).toObject());
    _playerJourneyViewManager = make<PlayerJourneyViewManager>();
    _freeSpinsStartButton = make<FreeSpinsStartScreen>();
    _slotBackground = make<SlotBackground>();
    _ledPanel = make<LedPanelView>();
    _autoSpinButton = make<AutoSpinButton>(slotPm);
    // The order here is the order in which processClip() serves the assets. Whatever is added must
    // also be destroyed in destroyParts(), because destroy() throws if an asset is left in the
    // list.
    visualAssets->append({_freeSpinsStartButton, _slotBackground, _ledPanel, _slotTitleView, _fireJackpotViewManager,
        _challengeViewManager, _betLeaderboardViewManager, _resizableSlotAssetsManager, _playerJourneyViewManager,
        _autoSpinButton, WinPaintLayerIndexHolder::sharedInstance()});
    _processMainRaraClip = make<Signal<Ref<RaraClip>>>();
    // Needs the LED panel from above, because the message area is built with it.
    createControls();
    addExtraVisualAssets();
    // Comes after createControls(), because it registers controls that are created there.
    addSlotBetControls();
}

void SlotMainStage::createControls()
{
    _slotControlPanel = make<SlotControlPanel>(this, slotPm, slotRoomSignals);
    _slotMessageArea = make<SlotMessageArea>(_ledPanel);
    _freeSpinsMessageArea = make<FreeSpinsMessageAreaBottom>();
    _maxBetButton = make<MaxBetButton>();
    _doubleUpButton = make<DoubleUpButton>(slotRoomSignals);
    _betControlPanel = make<BetControlPanel>(slotPm, slotRoomSignals);
    _fastPlayButton = make<FastPlayButton>(slotPm, slotRoomSignals);
    _autoSpinButton2 = make<AutoSpinButton2>(slotPm, slotRoomSignals);
    _matchesMenuPanel = make<MatchesMenuPanel>();
    _tournamentDataView = make<TournamentDataView>();
    _slotLeaderboardDataView = make<SlotLeaderboardDataView>();
    _raraJackpotDataView = make<RaraJackpotDataView>();
    _matchPlayersView = make<MatchPlayersView>();
}

void SlotMainStage::processClip(Ref<RaraClip> mainClip)
{
    _mainRaraClip = mainClip;
    mainClip->setName("slotMainStage");
    // Runs before the controls and assets receive the clip, so that the old panel's children are
    // already gone when they search it.
    hideAndDisposeOldWebMainGameControlPanel(mainClip);
    _slotControlPanel->init();
    if (slotReelsManager)
        slotReelsManager->initWithContainer(mainClip);
    for (auto asset : visualAssets)
        asset->processClip(mainClip);
    // Dispatched after the assets have processed the clip, so that listeners find their components
    // in place.
    _processMainRaraClip->dispatch(mainClip);

    _dynamicAssetViews = RoomDynamicAssetView::initViews(SlotRoomManager::instance->roomId());
    _tournamentDataView->init();
    _slotLeaderboardDataView->init();
    _raraJackpotDataView->init();
    _matchPlayersView->init();

    // The room opens in the state of the main game: no start screen, no bonus game, and the
    // regular control panel. The bet controls stay locked until other code enables them, as
    // AceTournamentViewManager::onEnterRoom() does.
    setFreeSpinsControlVisible(false, false);
    setBonusHolderVisible(false);
    setSlotControlsEnabled(false);
}

// Clears away the clips of the old web panel if a room's pak still contains them. It empties and
// hides the clips, and then frees their texture atlas. Finding such a clip is reported, because
// the pak should no longer have it.
void SlotMainStage::hideAndDisposeOldWebMainGameControlPanel(Ref<RaraClip> mainClip)
{
    bool found = false;
    for (auto* name : {"_slotMainGameControlPanel", "_freeSpinsMessageArea"}) {
        if (auto old = mainClip->fish(name)) {
            GuiUtils::removeAll(as<Container>(old));
            old->setVisible(false);
            found = true;
        }
    }
    if (found)
        NativeStageMessage::showNotification("Old Slot Control Panel still exist in "
            + SlotRoomManager::instance->roomUniqueName().toLower() + "-main.starpak");
    // disposeFromGpu() stands first in the condition on purpose of its effect: it also frees the
    // atlas when neither clip was found. The popup appears only if a clip exists but its atlas
    // doesn't.
    if (!disposeFromGpu() && found)
        DebugMessagePopup::showSmallPopup("Web control panel must be part of  'web-control-panel'  Atlas ");
}

Ref<RaraPak> SlotMainStage::findMainRaraPak()
{
    // An aspect hook may supply the pak, and then the library isn't asked.
    if (auto replaced = notifyAspect<"SlotMainStage.findMainRaraPak", Ref<RaraPak>>(this))
        return *replaced;
    return RaraPakLibrary::getLibrary(SlotRoomManager::instance->getPakWithPath("main"));
}

// Returns whether the old panel's atlas was found and disposed. A pak that isn't available counts
// as "not found".
bool SlotMainStage::disposeFromGpu()
{
    auto pak = findMainRaraPak();
    if (!pak)
        return false;
    for (auto atlas : pak->texturesAtlasDefinitions()) {
        if (atlas->name == kOldPanelAtlas) {
            pak->disposeTextureAtlas(kOldPanelAtlas);
            // Leaves the loop right after disposing, so that it doesn't go on through a list that
            // may just have changed.
            return true;
        }
    }
    return false;
}

void SlotMainStage::destroy()
{
    // The list is set to null at the very end, so null means that the stage is already destroyed
    // and a second call does nothing.
    if (!visualAssets)
        return;
    logger.info("#$# Destroying");
    // Another stage may have registered itself in the meantime, and its entry must stay.
    if (instance == this)
        instance = nullptr;
    // Transitions end before the parts are destroyed, because their steps use those parts. The
    // member is emptied before the first cancel(), so code that runs during a cancellation can't
    // change the vector under the loop.
    for (auto& transition : std::exchange(_transitions, {}))
        transition->cancel();
    visibilityTween = DestroyUtils::destroy(visibilityTween);
    // A call still pending here would use the start screen and the control panel, which
    // destroyParts() sets to null.
    _startScreenTimeout = clearTimeoutInRoom(_startScreenTimeout);
    destroyParts();

    if (_glassPane)
        GuiUtils::disposeSprite(std::exchange(_glassPane, nullptr));
    // The field becomes null before stop() runs, so a callback triggered by stopping already sees
    // that the stage is closed.
    if (_mainRaraClip)
        std::exchange(_mainRaraClip, nullptr)->stop();

    // destroyIfNotNull() removes each asset that it destroys from this list. An entry that is left
    // was added without being destroyed, and the error names it.
    if (!visualAssets->isEmpty()) {
        Text text = "SlotMainStage visualAssets still has non-destroyed children!: \r\n";
        for (auto asset : visualAssets)
            text += asset.object()->toString() + "\r\n";
        throw Error(text);
    }
    visualAssets = nullptr;
}

void SlotMainStage::destroyParts()
{
    // Notes the address of each part before its field is cleared. The addresses are handed to
    // endCallbacks() and aren't followed here.
    std::vector<const Object*> destroyed;
    // The comma fold works from left to right, so the parts are destroyed in the order of the call
    // below, and each field is null before the next part's turn.
    auto destroyEach = [&](auto&... parts) {
        ((destroyed.push_back(parts.object()), parts = destroyIfNotNull(parts.object())), ...);
    };
    destroyEach(_slotControlPanel, _beforeEnteringFreeSpinsMode, _beforeReturningToRegularSpinMode,
        _freeSpinsStartButton, _freeSpinsMessageArea, _slotMessageArea, _slotBackground, _ledPanel, _slotTitleView,
        _fireJackpotViewManager, _betLeaderboardViewManager, _resizableSlotAssetsManager, _betControlPanel,
        _autoSpinButton, slotReelsManager, _slotSpinButton, _fastPlayButton, _maxBetButton, _doubleUpButton,
        _autoSpinButton2, _tournamentDataView, _aceTournamentViewManager, _slotLeaderboardDataView,
        _raraJackpotDataView, _bonusGameHolder, _matchesMenuPanel, _matchPlayersView, _challengeViewManager,
        _playerJourneyViewManager);
    if (_dynamicAssetViews)
        _dynamicAssetViews = DestroyUtils::destroyAll(_dynamicAssetViews);
    // This asset is shared and not a field of the stage, so the call above can't include it. It
    // still has to leave the list of assets.
    destroyIfNotNull(WinPaintLayerIndexHolder::sharedInstance());
    // Fields that were already null have left null addresses, which belong to no part.
    std::erase(destroyed, nullptr);
    endCallbacks(std::move(destroyed));
}

// Returns null in every case, so that a caller destroys a part and clears its field in one
// assignment. An asset leaves the list before it is destroyed, so the list doesn't keep a
// destroyed entry.
std::nullptr_t SlotMainStage::destroyIfNotNull(Ref<Object> object)
{
    if (auto asset = as<VisualAsset>(object))
        visualAssets->remove(asset);
    return DestroyUtils::destroy(object);
}

// Creates the pane at the first request and then returns the same one. It becomes a child of the
// main clip, so this may only be called between processClip() and destroy().
Ref<Container> SlotMainStage::getGlassPane()
{
    if (!_glassPane) {
        _glassPane = make<Container>();
        _mainRaraClip->addChild(_glassPane);
    }
    return _glassPane;
}

Ref<List<Ref<FloatingPanel>>> SlotMainStage::floatingPanels()
{
    throw Error("Abstract operation: no slot stage has floating panels");
}

// ---- The controls ----

void SlotMainStage::addSlotBetControls()
{
    // setSlotControlsEnabled() locks and releases the controls registered here together.
    addSlotBetControl(_slotSpinButton);
    addSlotBetControl(_betControlPanel);
    addSlotBetControl(_autoSpinButton2);
    addSlotBetControl(_maxBetButton);
    addSlotBetControl(_matchesMenuPanel);
}

void SlotMainStage::setSlotControlsEnabled(bool enabled)
{
    // Iterates over a copy, because a listener may leave the room.
    for (auto& setEnabled : std::vector(_slotBetControls))
        setEnabled(enabled);
}

void SlotMainStage::showControlPanel()
{
    // Ends a running fade first, because the tween would otherwise go on hiding the panel after it
    // has been restored.
    visibilityTween = DestroyUtils::destroy(visibilityTween);
    auto panel = _slotControlPanel->component();
    panel->setVisible(true);
    panel->setAlpha(1);
}

void SlotMainStage::fadeOutSlotControlPanel()
{
    auto panel = _slotControlPanel->component();
    // A panel that is halfway through a fade still passes this test. The running tween is then
    // replaced by a new one that starts from the current state.
    if (Platform::current->isCanvasOrWindows() || !panel->visible() || panel->alpha() == 0)
        return;
    DestroyUtils::destroy(visibilityTween);
    visibilityTween = TweenUtils::getVisibilityTween(panel, VisibilityAction::Hide, 0.5);
}

// The two flags give three states here: the introduction passes true and true, running free spins
// pass false and true, and the main game passes false and false.
void SlotMainStage::setFreeSpinsControlVisible(bool startScreenVisible, bool freeSpinsMode)
{
    _freeSpinsStartButton->setVisible(startScreenVisible);
    _slotControlPanel->changeControlPanelMode(!freeSpinsMode);
    _matchesMenuPanel->setVisible(!freeSpinsMode);
}

void SlotMainStage::resetAndHideFreeSpinsControls()
{
    // Cancels the change that onFreeSpinsBegun() may have scheduled. If it came later, it would
    // put the control panel back into free-spins mode in the main game.
    _startScreenTimeout = clearTimeoutInRoom(_startScreenTimeout);
    _freeSpinsMessageArea->reset();
    setFreeSpinsControlVisible(false, false);
    showControlPanel();
}

void SlotMainStage::setBonusHolderVisible(bool visible)
{
    if (_bonusGameHolder)
        _bonusGameHolder->setVisible(visible);
}

// ---- Transitions ----

void SlotMainStage::runTransition(Ref<TaskSequence> transition)
{
    // Finished transitions are removed here and not when they end, so the list holds the running
    // ones and the new one at most.
    std::erase_if(_transitions, [](auto& earlier) { return !earlier->isRunning(); });
    // Stored before it is executed, so that destroy() can cancel it even if its first step closes
    // the room.
    _transitions.push_back(transition);
    // The game waits for the end of the transition, so a failed step must not stop it.
    transition->setSkipsFailures(true);
    transition->execute();
}

void SlotMainStage::gotoFreeSpinsIntroduction(Ref<Signal<>> completeSignal)
{
    // Added before the clip plays, so that the event can't be missed. The handler removes the
    // listener at the first event; if the event never comes, onFreeSpinsEnded() removes it.
    _mainRaraClip->addEventListener(
        BEFORE_ENTERING_FREE_SPINS_MODE, {this, &SlotMainStage::onBeforeEnteringFreeSpinsMode});
    auto steps = make<TaskSequence>("fs-intro", completeSignal);
    steps->appendAsyncMethod({this, &SlotMainStage::onFreeSpinsIntroductionStarting});
    // Decided while the sequence is built, so a later change of the flag doesn't affect a running
    // transition.
    if (_shouldShowFreeSpinsControlPanel)
        steps->appendMethod({this, &SlotMainStage::setFreeSpinsControlVisible, true, true});
    steps->appendClipPlay(_mainRaraClip, "free-spins-introduction");
    runTransition(steps);
}

void SlotMainStage::gotoFreeSpinsBegin(Ref<Signal<>> completeSignal)
{
    auto steps = make<TaskSequence>("fs-begin", completeSignal);
    steps->appendClipPlay(_mainRaraClip, "free-spins-begin");
    // Waits for the whole sequence, so that the start screen's remaining time is counted from the
    // end of the clip's animation.
    steps->getCompleteSignal()->addOnce(this, &SlotMainStage::onFreeSpinsBegun);
    runTransition(steps);
}

void SlotMainStage::onFreeSpinsBegun()
{
    // The start screen stays up for a moment before the controls change to plain free-spins mode.
    // The main clip is null if the caller's reaction to the end of the transition has closed the
    // room.
    if (_shouldShowFreeSpinsControlPanel && _mainRaraClip)
        _startScreenTimeout = invokeLaterInRoom({this, &SlotMainStage::setFreeSpinsControlVisible, false, true}, 1000);
}

// Unlike the introduction, this shows no start screen and adds no listener for entering the
// free-spins mode.
void SlotMainStage::gotoFreeSpinsContinue(Ref<Signal<>> completeSignal)
{
    auto steps = make<TaskSequence>("fs-continue", completeSignal);
    steps->appendAsyncMethod({this, &SlotMainStage::onFreeSpinsContinueStarting});
    if (_shouldShowFreeSpinsControlPanel)
        steps->appendMethod({this, &SlotMainStage::setFreeSpinsControlVisible, false, true});
    steps->appendClipPlay(_mainRaraClip, "free-spins-continue");
    runTransition(steps);
}

void SlotMainStage::gotoFreeSpinsEnd(Ref<Signal<>> completeSignal)
{
    _mainRaraClip->addEventListener(
        BEFORE_RETURNING_TO_REGULAR_SPIN_MODE, {this, &SlotMainStage::onBeforeReturningToRegularSpinMode});
    auto steps = make<TaskSequence>("fs-end", completeSignal);
    steps->appendAsyncMethod({this, &SlotMainStage::onFreeSpinsOutroductionStarting});
    // Locks the bet controls while the closing animation plays. No step of this sequence enables
    // them again, so the code that waits for its end has to.
    steps->appendMethod({this, &SlotMainStage::setSlotControlsEnabled, false});
    steps->appendClipPlay(_mainRaraClip, "free-spins-end");
    // Comes before the last step, so that the panel is back in its regular mode when the main
    // game's controls are shown.
    steps->appendMethod({this, &SlotMainStage::resetAndHideFreeSpinsControls});
    steps->appendAsyncMethod({this, &SlotMainStage::onFreeSpinsOutroductionCompleted});
    steps->getCompleteSignal()->addOnce(this, &SlotMainStage::onFreeSpinsEnded);
    runTransition(steps);
}

// When this is called, the caller's next step has already run, and may have closed the room.
void SlotMainStage::onFreeSpinsEnded()
{
    if (!_mainRaraClip)
        return;
    _mainRaraClip->removeEventListener(
        BEFORE_ENTERING_FREE_SPINS_MODE, {this, &SlotMainStage::onBeforeEnteringFreeSpinsMode});
    // Drops listeners whose event never came, so that they don't react to the next round of free
    // spins.
    _beforeEnteringFreeSpinsMode->removeAll();
    stopWaitingForRegularSpinMode();
    slotRoomSignals->freeSpinsEndTransitionCompleted()->dispatch();
}

void SlotMainStage::gotoBonusGameIntroduction(Ref<Signal<>> completeSignal)
{
    auto steps = make<TaskSequence>("b-intro", completeSignal, true);
    steps->appendAsyncMethod({this, &SlotMainStage::onBonusGameIntroductionStarting});
    steps->appendMethod({this, &SlotMainStage::setBonusHolderVisible, true});
    steps->appendClipPlay(_mainRaraClip, "bonus-game-introduction");
    runTransition(steps);
}

void SlotMainStage::gotoBonusGameContinue(Ref<Signal<>> completeSignal)
{
    auto steps = make<TaskSequence>("b-continue", completeSignal, true);
    steps->appendAsyncMethod({this, &SlotMainStage::onBonusGameContinueStarting});
    steps->appendMethod({this, &SlotMainStage::setBonusHolderVisible, true});
    steps->appendClipPlay(_mainRaraClip, "bonus-game-continue");
    runTransition(steps);
}

void SlotMainStage::gotoBonusGameEnd(Ref<Signal<>> completeSignal)
{
    // The end of a bonus game and the end of free spins share this event, its handler and its
    // signal.
    _mainRaraClip->addEventListener(
        BEFORE_RETURNING_TO_REGULAR_SPIN_MODE, {this, &SlotMainStage::onBeforeReturningToRegularSpinMode});
    auto steps = make<TaskSequence>("b-end", completeSignal, true);
    steps->appendAsyncMethod({this, &SlotMainStage::onBonusGameOutroductionStarting});
    steps->appendClipPlay(_mainRaraClip, "bonus-game-end");
    steps->appendAsyncMethod({this, &SlotMainStage::onBonusGameOutroductionCompleted});
    steps->getCompleteSignal()->addOnce(this, &SlotMainStage::onBonusGameEnded);
    runTransition(steps);
}

void SlotMainStage::onBonusGameEnded()
{
    if (!_mainRaraClip)
        return;
    // Hidden only after the whole sequence, so that the bonus game stays visible while its closing
    // animation plays.
    setBonusHolderVisible(false);
    stopWaitingForRegularSpinMode();
    slotRoomSignals->bonusGameEndTransitionCompleted()->dispatch();
}

// Needs the main clip, which both callers have checked before.
void SlotMainStage::stopWaitingForRegularSpinMode()
{
    _mainRaraClip->removeEventListener(
        BEFORE_RETURNING_TO_REGULAR_SPIN_MODE, {this, &SlotMainStage::onBeforeReturningToRegularSpinMode});
    _beforeReturningToRegularSpinMode->removeAll();
}

void SlotMainStage::onBeforeEnteringFreeSpinsMode()
{
    if (!_mainRaraClip)
        return;
    // Removed before the signal is dispatched, because a listener may leave the room and the clip
    // would then be null. It also limits an introduction to one dispatch, even if the clip repeats
    // the event.
    _mainRaraClip->removeEventListener(
        BEFORE_ENTERING_FREE_SPINS_MODE, {this, &SlotMainStage::onBeforeEnteringFreeSpinsMode});
    _beforeEnteringFreeSpinsMode->dispatch();
}

void SlotMainStage::onBeforeReturningToRegularSpinMode()
{
    if (!_mainRaraClip)
        return;
    // The same order as on entering: first the clip's listener, then the signal, which may close
    // the room.
    _mainRaraClip->removeEventListener(
        BEFORE_RETURNING_TO_REGULAR_SPIN_MODE, {this, &SlotMainStage::onBeforeReturningToRegularSpinMode});
    _beforeReturningToRegularSpinMode->dispatch();
}

void SlotMainStage::onFreeSpinsIntroductionStarting(Ref<Signal<>> done)
{
    // The sequence goes on when `done` is dispatched, so the signal is handed to the visibility
    // task, which reports its own end with it.
    createMainGameControlsVisibilityTask(false, true, done)->execute();
}

void SlotMainStage::onFreeSpinsContinueStarting(Ref<Signal<>> done)
{
    createMainGameControlsVisibilityTask(false, false, done)->execute();
}

// Nothing has to be prepared here, but the sequence waits for `done`, so it must be dispatched all
// the same.
void SlotMainStage::onFreeSpinsOutroductionStarting(Ref<Signal<>> done) { done->dispatch(); }

void SlotMainStage::onFreeSpinsOutroductionCompleted(Ref<Signal<>> done)
{
    createMainGameControlsVisibilityTask(true, true, done)->execute();
}

void SlotMainStage::onBonusGameIntroductionStarting(Ref<Signal<>> done)
{
    createMainGameControlsVisibilityTask(false, true, done)->execute();
}

void SlotMainStage::onBonusGameContinueStarting(Ref<Signal<>> done)
{
    createMainGameControlsVisibilityTask(false, false, done)->execute();
}

// Reports its end at once, as for free spins. The main game's controls return in the step after
// the closing animation.
void SlotMainStage::onBonusGameOutroductionStarting(Ref<Signal<>> done) { done->dispatch(); }

void SlotMainStage::onBonusGameOutroductionCompleted(Ref<Signal<>> done)
{
    createMainGameControlsVisibilityTask(true, true, done)->execute();
}

// ---- Contests ----

void SlotMainStage::gotoMatchIntroduction()
{
    make<MatchTransitionHelper>(this)->gotoMatchIntroduction();
    // Runs as soon as the helper returns, without waiting for a signal that its transition has
    // ended.
    updateControlsForContest(true);
}

void SlotMainStage::gotoMatchContinue()
{
    make<MatchTransitionHelper>(this)->gotoMatchContinue();
    updateControlsForContest(true);
}

void SlotMainStage::gotoMatchOutroduction()
{
    make<MatchTransitionHelper>(this)->gotoMatchOutroduction();
    updateControlsForContest(false);
}

void SlotMainStage::gotoTournamentIntroduction()
{
    make<TournamentTransitionHelper>(this)->gotoIntroduction();
    updateControlsForContest(true);
}

void SlotMainStage::gotoTournamentContinue()
{
    // No transition helper takes part here, so this method hides both leaderboards itself.
    _slotLeaderboardDataView->setVisible(false);
    _betLeaderboardViewManager->setVisible(false);
    updateControlsForContest(true);
}

void SlotMainStage::gotoAceTournamentMode() { gotoTournamentContinue(); }

void SlotMainStage::updateControlsForContest(bool contestRuns)
{
    // The bet panel isn't given the flag but looks up the contest state itself, so that state must
    // be up to date before this call.
    _betControlPanel->updateByContestState();
    _matchesMenuPanel->setVisible(!contestRuns);
    _maxBetButton->setVisible(!contestRuns);
}

// Leaves the players' view out if it has no clip, so the list may be empty but doesn't contain
// null.
Ref<List<Ref<RaraClip>>> SlotMainStage::createMatchControlsList()
{
    auto clips = make<List<Ref<RaraClip>>>();
    if (auto players = _matchPlayersView->component())
        clips->push(players);
    return clips;
}

// This stage has no clips to name for a tournament. The result is a new empty list and not null,
// so callers can iterate over it.
Ref<List<Ref<RaraClip>>> SlotMainStage::createTournamentControlsList() { return make<List<Ref<RaraClip>>>(); }
