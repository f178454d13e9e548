#include "v00/ui/slot/SlotRoomManagerBase.h"

#include "Brand.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/RoomState.h"
#include "data/slot/FreeSpinsData.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "pm/InsufficientFundsHelper.h"
#include "pm/UserPm.h"
#include "services/slot/messages/SpinRefusedMessage.h"
#include "ui/application/ErrorPopup.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/GenericSwappableSymbolUtils.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomContests.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/bonusGames/BonusGameHandler.h"
#include "v00/ui/slot/controls/AutoSpinButton.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/flow/IFreeSpinsHandler.h"
#include "v00/ui/slot/flow/IRegularSpinHandler.h"
#include "v00/ui/slot/matches/SlotRoomMatchPm.h"
#include "v00/ui/slot/paytable/PayTableView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelStrip.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/painters/WinDisplayHelper.h"
#include "v00/ui/slot/reels/reelView/SymbolBridgeUtils.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"

static constinit Log logger(SlotRoomManagerBase::record);

// ---- The state ----

Ref<SlotGameState> SlotRoomManagerBase::gameState()
{
    return notifyAspect<"SlotRoomManagerBase.gameState", Ref<SlotGameState>>(this).value_or(_gameState);
}

void SlotRoomManagerBase::setGameState(Ref<SlotGameState> state)
{
    if (notifyAspect<"SlotRoomManagerBase.setGameState">(this, state) || state == _gameState)
        return;
    _gameState = state;
    logger.debug("Game State changed to '{0}'", state->name());
    signals()->gameStateChanged()->dispatchInTurns(state);
}

bool SlotRoomManagerBase::isMainGameStateIdle()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.isMainGameStateIdle", bool>(this))
        return *replaced;
    return SlotView::currentView() == SlotView::Main && _gameState && _gameState->isReadyToSpin()
        && slotPm->roomState()->isSpinSessionFinished();
}

// ---- The request ----

void SlotRoomManagerBase::onSpinRequest()
{
    // When the room is destroyed, popups lose their pictures and end. The flow that has opened them can then request a
    // spin.
    if (isDestroyed() || notifyAspect<"SlotRoomManagerBase.onSpinRequest">())
        return;
    // Another request would place a second bet.
    if (!_gameState->isReadyToSpin()) {
        logger.error("onSpinRequest can't be called while game state is not idle {0}", _gameState->name());
        return;
    }
    if (slotPm->roomState()->isFreeSpinsEnabled())
        handleFreeSpinsRequest();
    else
        handleRegularSpinRequest();
}

void SlotRoomManagerBase::handleRegularSpinRequest()
{
    if (notifyAspect<"SlotRoomManagerBase.handleRegularSpinRequest">(this))
        return;
    turn([this] { regularSpinHandler()->clearPreviousSpin(); });
    bool isNewSession = slotPm->roomState()->isStartingNewSpinSession();
    if (!isNewSession)
        SlotSoundPlayer::instance()->playSound(
            Text(SlotSoundRole::RespinStarted) + slotPm->roomState()->spinData->spinCount);
    else if (!beginSpinSession())
        return;
    startSpin({[this] { regularSpinHandler()->onSpinStarted(); }, [this] { setGameState(SlotGameState::Spinning); },
                  [this] { startRegularSpinAnimation(); }},
        isNewSession, false);
}

void SlotRoomManagerBase::startSpin(
    std::initializer_list<std::function<void()>> steps, bool isNewSession, bool isFreeSpin)
{
    for (auto& step : steps) {
        turn(step);
        // A script may have left the room. Then SlotMachinePm gives the bet back.
        if (isDestroyed())
            return;
    }
    slotPm->sendSpinRequest(isNewSession, isFreeSpin);
}

// Returns true if the bet was placed.
bool SlotRoomManagerBase::beginSpinSession()
{
    if (_contests->returnToOwnGame())
        return false;
    if (slotRoomMatchPm->isMatchActive() && slotRoomMatchPm->isUserCompletedMatch()) {
        slotRoomMatchPm->completeMatch();
        return false;
    }
    if (slotRoomTournamentPm->isTournamentActive() && slotRoomTournamentPm->isUserCompletedMatch()) {
        slotRoomTournamentPm->completeTournament();
        return false;
    }
    if (!slotPm->isBetPossible()) {
        signals()->spinFailedNotEnoughMoney()->dispatch();
        return false;
    }
    slotPm->placeBet();
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::SpinSessionStarted);
    return true;
}

void SlotRoomManagerBase::startRegularSpinAnimation()
{
    if (notifyAspect<"SlotRoomManagerBase.startRegularSpinAnimation">(this))
        return;
    turn([this] { slotMainStage()->setSlotControlsEnabled(false); });
    slotReelsManager()->startSlotSpin();
}

void SlotRoomManagerBase::handleFreeSpinsRequest()
{
    if (notifyAspect<"SlotRoomManagerBase.handleFreeSpinsRequest">(this))
        return;
    slotMainStage()->spinButton()->setEnabled(false);
    if (slotPm->roomState()->freeSpinsData->isFinished()) {
        freeSpinsHandler()->clearCurrentResultFlow();
        freeSpinsHandler()->completeFreeSpins();
        return;
    }
    createFreeSpinsRequestTasks()->execute();
}

Ref<TaskSequence> SlotRoomManagerBase::createFreeSpinsRequestTasks()
{
    auto tasks = make<TaskSequence>("SlotRoomManagerBase.createFreeSpinsRequestTasks.tasks");
    tasks->appendMethod({this, [this] { freeSpinsHandler()->clearCurrentResultFlow(); }});
    tasks->appendAsyncMethod({this, [this](Ref<Signal<>> ready) { freeSpinsHandler()->beforeSpinStarting(ready); }});
    tasks->appendMethod({this, &SlotRoomManagerBase::handleFreeSpinsRequestImpl});
    return tasks;
}

void SlotRoomManagerBase::handleFreeSpinsRequestImpl()
{
    // The flow before this may have taken a while. If two requests were waiting for it, the first has already started
    // the spin.
    if (isDestroyed() || notifyAspect<"SlotRoomManagerBase.handleFreeSpinsRequestImpl">(this)
        || !_gameState->isReadyToSpin())
        return;
    bool isNewSession = slotPm->roomState()->freeSpinsData->isNextSpinNewSpin();
    startSpin({[this] { setGameState(SlotGameState::Spinning); }, [this] { freeSpinsHandler()->onSpinStarted(); },
                  [this] { slotReelsManager()->startSlotSpin(); }},
        isNewSession, true);
}

void SlotRoomManagerBase::onBeforeDispatchingSpinRequest()
{
    _freeSpinsBeforeSpin = slotPm->roomState()->freeSpinsData;
    if (!notifyAspect<"SlotRoomManager.onBeforeDispatchingSpinRequest">())
        updateSlotSwappableSymbols();
}

void SlotRoomManagerBase::onStripChanged()
{
    if (!notifyAspect<"SlotRoomManager.onStripChanged">())
        updateSlotSwappableSymbols();
}

void SlotRoomManagerBase::updateSlotSwappableSymbols()
{
    if (!notifyAspect<"SlotRoomManager.updateSlotSwappableSymbols">())
        GenericSwappableSymbolUtils::updateSwappaleSymbolIdInRepository();
}

// ---- No spin ----

void SlotRoomManagerBase::onSpinFailedNotEnoughMoney()
{
    if (notifyAspect<"SlotRoomManagerBase.onSpinFailedNotEnoughMoney">(this))
        return;
    InsufficientFundsHelper::showInsufficientFundsPopups("spin", Brand::Mirtaz->isActive() ? "Energy" : "Coins");
    // The request has ended the display of the last win, so the balance must be complete.
    userPm->updateVisualBalanceFromModel();
    slotPm->stopAutoSpin();
    slotMainStage()->autoSpinButton()->setSelected(false);
    slotMainStage()->setSlotControlsEnabled(true);
    slotPm->changeBetToFitUserBalance();
}

// The player may stay in the room after the error popup, so the state before the spin is restored.
void SlotRoomManagerBase::onSpinRefused(Ref<SpinRefusedMessage>)
{
    if (_gameState != SlotGameState::Spinning)
        return;
    slotPm->takeBackSpin();
    slotPm->stopAutoSpin();
    slotReelsManager()->cancelSpin();
    setGameState(SlotGameState::Idle);
    slotMainStage()->autoSpinButton()->setSelected(false);
    if (slotPm->roomState()->isFreeSpinsEnabled())
        slotMainStage()->spinButton()->setEnabled(true);
    else
        slotMainStage()->setSlotControlsEnabled(true);
}

// ---- The result ----

// Returns true if the cell has no symbol, or a contest's booster for which the room has no art.
static bool isShownByNoSymbol(const Text& name)
{
    return !name
        || (name == SymbolId::MatchBooster->symbolName
            && !SymbolBitmapRepository::getInstance()->getSymbolDefinition(name));
}

// Gives all reels of the result the same number of lines. A cell without a symbol gets a random one here, so that
// everybody who reads the result finds the same symbol.
static void evenOut(const Ref<SpinResult>& result, const Ref<ISlotReelsManager>& reels)
{
    auto anySymbol = [] {
        auto repository = SymbolBitmapRepository::getInstance();
        auto symbols = make<SymbolList>();
        for (auto definition : repository->getAllSymbols())
            symbols->push(definition->symbolId);
        return SymbolBridgeUtils::findNonConflictingSymbol(symbols, repository)->symbolId->symbolName;
    };
    while (result->getReelCount() < reels->getReelCount())
        result->resultReels->push(make<List<Text>>());
    int lineCount = std::numeric_limits<int>::max();
    for (auto names : result->resultReels)
        lineCount = std::min(lineCount, names->size());
    for (auto names : result->resultReels) {
        names->resize(std::max(lineCount, reels->getLineCount()));
        for (auto& name : names->items())
            if (isShownByNoSymbol(name)) {
                name = anySymbol();
                logger.warn("The result has no symbol for a cell. The reels show {0} there.", name);
            }
    }
}

// Returns the name of a symbol that the reels can't show, with the reason, or null if there is none.
static Text findUnknownSymbol(const Ref<SpinResult>& result)
{
    for (auto reel : result->resultReels)
        for (auto name : reel) {
            if (!SymbolId::findByName(name))
                return name + " (Unknown SymbolId: " + name + ")";
            if (!SymbolBitmapRepository::getInstance()->getSymbolDefinition(name))
                return name + " (Symbol without ReelSymbol definition: " + name + ")";
        }
    return nullptr;
}

void SlotRoomManagerBase::onSpinResultArrived(Ref<RoomState> roomState)
{
    if (notifyAspect<"SlotRoomManagerBase.onSpinResultArrived">(this, roomState))
        return;
    evenOut(roomState->getCurrentSpinResult(), slotReelsManager());
    if (Text unknown = findUnknownSymbol(roomState->getCurrentSpinResult()); !unknown.isNull()) {
        // The reels could never stop on this symbol. The player still has the win, and the lobby will show the new
        // balance.
        Text message = "The result of the spin has a symbol that " + roomUniqueName() + " lacks: " + unknown;
        return ErrorPopup::whenFree({this, [this, message] {
                                         if (!isDestroyed())
                                             ErrorPopup::showOnSpinError(message, &BackToLobbyHelper::leaveFailedRoom);
                                     }});
    }
    incSpinsPlayed(roomState);
    setGameState(SlotGameState::SpinningResultArrived);
    SlotRoomManagerUtils::printSpinResult(roomState);
    slotReelsManager()->onSpinResultArrived();
    // In a turn of its own, because the reels have to stop even if this fails.
    turn([&] { slotMainStage()->spinButton()->onSpinResultArrived(roomState); });
}

// Counts a spin and its respins as one.
void SlotRoomManagerBase::incSpinsPlayed(Ref<RoomState> roomState)
{
    if (notifyAspect<"SlotRoomManagerBase.incSpinsPlayed">(this, roomState))
        return;
    if (auto spin = roomState->getCurrentSpinData(); spin && !spin->respinRequired)
        ++_spindPlayed;
}

bool SlotRoomManagerBase::isSupportingQuickStop()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.isSupportingQuickStop", bool>(this))
        return *replaced;
    return _slotReelsManager && _slotReelsManager->isSupportingQuickStop();
}

Ref<QuickStopStatus> SlotRoomManagerBase::getQuickStopStatus()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.getQuickStopStatus", Ref<QuickStopStatus>>(this))
        return *replaced;
    return QuickStopStatus::Allowed;
}

void SlotRoomManagerBase::onQuickStopRequest()
{
    if (notifyAspect<"SlotRoomManagerBase.onQuickStopRequest">(this) || !isSupportingQuickStop())
        return;
    slotReelsManager()->quickStopReels();
    signals()->quickStopActivated()->dispatch();
}

void SlotRoomManagerBase::onAllReelsStopped()
{
    CoinLedger::showOutcome();
    if (notifyAspect<"SlotRoomManagerBase.onAllReelsStopped">(this))
        return;
    // Continues in the next frame, after all other listeners have been called.
    invokeLaterInRoom({this, &SlotRoomManagerBase::onAllReelsStoppedImpl}, 1);
}

void SlotRoomManagerBase::onAllReelsStoppedImpl()
{
    if (notifyAspect<"SlotRoomManagerBase.onAllReelsStoppedImpl">(this))
        return;
    setGameState(SlotGameState::Idle);
    dropUnplayableFreeSpins();
    if (slotPm->roomState()->isFreeSpinsEnabled())
        handleResultOnFreeSpins();
    else if (_freeSpinsBeforeSpin)
        endUsedUpFreeSpins();
    else if (isBonusGameDue())
        handleResultOnBonusGame();
    else
        handleResultOnRegularSpin();
}

// The player has used up the free spins on another device, so the server has played a paid spin. Its result is shown
// when the free spins have ended.
void SlotRoomManagerBase::endUsedUpFreeSpins()
{
    _freeSpinsBeforeSpin->spinsRemaining = 0;
    // The last free spin isn't on the reels any more, and can't have a respin.
    _freeSpinsBeforeSpin->spinData = nullptr;
    slotPm->roomState()->freeSpinsData = _freeSpinsBeforeSpin;
    handleFreeSpinsRequest();
}

void SlotRoomManagerBase::dropUnplayableFreeSpins()
{
    auto state = slotPm->roomState();
    if (!state->freeSpinsData || freeSpinsHandler())
        return;
    logger.error("The machine {0} is given free spins, which it can't play", roomServiceName());
    // The server has played one of them.
    if (auto played = state->freeSpinsData->spinData)
        state->spinData = played;
    state->freeSpinsData = nullptr;
}

bool SlotRoomManagerBase::isBonusGameDue() { return bonusGameHandler && slotPm->roomState()->getBonusGame(); }

void SlotRoomManagerBase::handleResultOnRegularSpin()
{
    if (!notifyAspect<"SlotRoomManagerBase.handleResultOnRegularSpin">(this))
        regularSpinHandler()->onSpinEnded();
}

void SlotRoomManagerBase::handleResultOnFreeSpins()
{
    if (!notifyAspect<"SlotRoomManagerBase.handleResultOnFreeSpins">(this))
        freeSpinsHandler()->onSpinEnded();
}

void SlotRoomManagerBase::handleResultOnBonusGame()
{
    if (!notifyAspect<"SlotRoomManagerBase.handleResultOnBonusGame">(this))
        bonusGameHandler->onSpinEnded();
}

// ---- The win ----

void SlotRoomManagerBase::onWinDisplayManagerPlaying()
{
    if (!notifyAspect<"SlotRoomManagerBase.onWinDisplayManagerPlaying">(this))
        setGameState(SlotGameState::DisplayingWin);
}

void SlotRoomManagerBase::onWinDisplayManagerStopped(Ref<WinDisplayStopReason> reason)
{
    if (notifyAspect<"SlotRoomManagerBase.onWinDisplayManagerStopped">(this, reason))
        return;
    if (_gameState == SlotGameState::DisplayingWin)
        setGameState(SlotGameState::Idle);
}

void SlotRoomManagerBase::stopWinAnimations()
{
    if (notifyAspect<"SlotRoomManagerBase.stopWinAnimations">(this))
        return;
    WinDisplayHelper::stopPlayingSounds();
    regularSpinHandler()->stopSpinResultSequence();
    if (!isMainGameStateIdle())
        return;
    // The display of a big win leaves the reels dark and the spin button disabled for its next step, which was
    // cancelled.
    slotReelsManager()->uninstallDimmer(0.5);
    slotMainStage()->spinButton()->setEnabled(true);
}

void SlotRoomManagerBase::onPlayBalanceTickupRequest(double durationSeconds)
{
    if (notifyAspect<"SlotRoomManagerBase.onPlayBalanceTickupRequest">(this, durationSeconds))
        return;
    if (durationSeconds == -1)
        durationSeconds = SlotRoomManagerUtils::computeUserBalanceViewTickupDuration(slotPm->roomState());
    userPm->updateVisualBalanceFromModel(durationSeconds);
}

// ---- Back to the main game ----

void SlotRoomManagerBase::onBackFromBonusGame()
{
    if (!notifyAspect<"SlotRoomManagerBase.onBackFromBonusGame">(this))
        returnToMainGame(GeneralBonusFeatureIds::MINI_GAME);
}

void SlotRoomManagerBase::onBackFromFreeSpins()
{
    if (notifyAspect<"SlotRoomManagerBase.onBackFromFreeSpins">(this))
        return;
    // A single spin can win free spins and a bonus game.
    if (isBonusGameDue())
        handleResultOnBonusGame();
    else
        returnToMainGame(GeneralBonusFeatureIds::FREE_SPINS);
}

void SlotRoomManagerBase::returnToMainGame(Text featureId)
{
    SlotView::setCurrentView(SlotView::Main);
    signals()->regularSpinModeRestored()->dispatchInTurns();
    regularSpinHandler()->onBackFromBonusFeature(featureId);
}

// ---- The pay table ----

void SlotRoomManagerBase::onShowPayTableRequest()
{
    if (notifyAspect<"SlotRoomManagerBase.onShowPayTableRequest">(this) || (_payTableView && _payTableView->isOpen()))
        return;
    _payTableView = getPayTableView();
    _payTableView->show();
}

Ref<PayTableView> SlotRoomManagerBase::getPayTableView()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.getPayTableView", Ref<PayTableView>>(this))
        return *replaced;
    return make<PayTableView>();
}
