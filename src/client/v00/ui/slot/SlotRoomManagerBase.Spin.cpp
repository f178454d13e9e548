#include "v00/ui/slot/SlotRoomManagerBase.h"

#include "Brand.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "common/utils/timeout/info/TimeoutInfo.h"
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

void SlotRoomManagerBase::stopAutoSpin()
{
    if (slotPm)
        slotPm->stopAutoSpin();
}

// ---- The request ----

void SlotRoomManagerBase::onSpinRequest()
{
    // A popup that ends with its pictures, as they go with the room, can let the flow come to its next spin.
    if (isDestroyed() || notifyAspect<"SlotRoomManagerBase.onSpinRequest">())
        return;
    // It would take a second bet.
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
    turn([this] { regularSpinHandler()->onSpinStarted(); });
    setGameState(SlotGameState::Spinning);
    // The bet is placed: whatever fails at the start of the reels, the request has to leave.
    turn([this] { startRegularSpinAnimation(); });
    slotPm->sendSpinRequest(isNewSession);
}

// Answers whether the bet was placed.
bool SlotRoomManagerBase::beginSpinSession()
{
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
    // Of two requests that waited for the flow, the first has started the spin.
    if (notifyAspect<"SlotRoomManagerBase.handleFreeSpinsRequestImpl">(this) || !_gameState->isReadyToSpin())
        return;
    bool isNewSession = slotPm->roomState()->freeSpinsData->isNextSpinNewSpin();
    setGameState(SlotGameState::Spinning);
    turn([this] { freeSpinsHandler()->onSpinStarted(); });
    turn([this] { slotReelsManager()->startSlotSpin(); });
    slotPm->sendSpinRequest(isNewSession, true);
}

void SlotRoomManagerBase::onBeforeDispatchingSpinRequest()
{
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
    // The request has cut the show of the last win short.
    userPm->updateVisualBalanceFromModel();
    giveControlsBack();
    slotPm->changeBetToFitUserBalance();
}

void SlotRoomManagerBase::giveControlsBack()
{
    slotPm->stopAutoSpin();
    slotMainStage()->autoSpinButton()->setSelected(false);
    slotMainStage()->setSlotControlsEnabled(true);
}

// The player may stay in the room after the error popup, so all is as it was before the spin.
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

// Some rooms have no art for a contest's booster, whose wheel does without it.
static bool isShownByNoSymbol(const Text& name)
{
    return !name
        || (name == SymbolId::MatchBooster->symbolName
            && !SymbolBitmapRepository::getInstance()->getSymbolDefinition(name));
}

// All reels of the result get the same number of lines. The reels show some symbol in a cell that has none: chosen
// here, it is the same for all who look at the result.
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
                logger.warn("The result has a cell without a symbol, which shows {0}", name);
            }
    }
}

// Its name, and why it can't be shown; null when there is none.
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
        // The reels could never stop on it. The player has the win, and the lobby will show it.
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
    // The reels stop also when that can't be hastened.
    turn([&] { slotMainStage()->spinButton()->onSpinResultArrived(roomState); });
}

// A spin and its respins count as one.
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
    // In the next frame, when all others have heard of it.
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
    else if (slotPm->roomState()->getBonusGame() && bonusGameHandler)
        handleResultOnBonusGame();
    else
        handleResultOnRegularSpin();
}

void SlotRoomManagerBase::dropUnplayableFreeSpins()
{
    if (slotPm->roomState()->freeSpinsData && !freeSpinsHandler()) {
        logger.error("The machine {0} is given free spins, which it can't play", roomServiceName());
        slotPm->roomState()->freeSpinsData = nullptr;
    }
}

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
    // The show of a big win leaves both to what follows it.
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
    if (!notifyAspect<"SlotRoomManagerBase.onBackFromFreeSpins">(this))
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
