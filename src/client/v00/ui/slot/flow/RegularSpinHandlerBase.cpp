/*
 * Drives a spin of the main game from its start to the next request. When the reels stop,
 * startFlow locks the controls and checkSpinResult builds one sequence: steps that must finish,
 * then the win or no-win display, then onFlowEnded, which chooses between a respin, the end of a
 * contest, an auto spin and returning the controls. _spinResultSequence and _nextSpinTimer hold
 * what is still pending, so a new spin has to stop the one and clear the other.
 * backFromBonusFeature marks a result displayed again after a bonus feature and must be set before
 * the steps are built.
 */
#include "v00/ui/slot/flow/RegularSpinHandlerBase.h"

#include "Brand.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/TimeoutHelper.h"
#include "data/lobby/RoomState.h"
#include "data/slot/FreeSpinsData.h"
#include "data/slot/WinScale.h"
#include "platform/log/Log.h"
#include "pm/InsufficientFundsHelper.h"
#include "pm/UserPm.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"
#include "v00/ui/slot/betleaderboard/SlotRoomBetLeaderboardPm.h"
#include "v00/ui/slot/controls/AutoSpinButton.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/flow/SpinResultProcessLog.h"
#include "v00/ui/slot/leaderboards/SlotRoomLeaderboardPm.h"
#include "v00/ui/slot/matches/SlotRoomMatchPm.h"
#include "v00/ui/slot/reels/painters/WinDisplayHelper.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"

static constinit Log logger(RegularSpinHandlerBase::record);

static constexpr int kPauseBetweenAutoSpinsMs = 150;

void RegularSpinHandlerBase::destroy()
{
    logger.info("#$# Destroying");
    contextDestroy();
    // The field is emptied before the sequence is destroyed, so code that runs during the
    // destruction finds null instead of a half-destroyed object.
    destroySafely(std::exchange(_spinResultSequence, nullptr), "_spinResultSequence");
    destroySafely(std::exchange(redeemHijackedSpinButtonTimeout, nullptr), "redeemHijackedSpinButtonTimeout");
    TimeoutHelper::clearTimeoutById(_nextSpinTimer);
    // Another handler may have become the instance by now; it must not be cleared.
    if (instance == this)
        instance = nullptr;
}

void RegularSpinHandlerBase::restoreState() { notifyAspect<"RegularSpinHandlerBase.restoreState">(); }

// ---- The start of a spin ----

void RegularSpinHandlerBase::clearPreviousSpin()
{
    if (notifyAspect<"RegularSpinHandlerBase.clearPreviousSpin">())
        return;
    // The old display is stopped first, so none of its steps can run on into the cleanup below.
    stopSpinResultSequence();
    WinDisplayHelper::stopPlayingSounds();
    updateLeaderboards();
    // There is no result before the first spin. After a win, a count that is still running would
    // otherwise animate the balance during the next spin.
    if (auto result = currentSpinResult(); result && result->getWinScale() != WinScale::None)
        slotMainStage()->slotMessageArea()->tickupCompleteSignal()->remove(
            this, &RegularSpinHandlerBase::onTickupComplete);
}

// Also called while the room is being destroyed, when its signals or its stage may be null.
void RegularSpinHandlerBase::stopSpinResultSequence()
{
    if (notifyAspect<"RegularSpinHandlerBase.stopSpinResultSequence">())
        return;
    // Emptying the field first makes a repeated call, even one caused by the cancellation itself,
    // find nothing to stop. A sequence that has already finished is dropped without a signal.
    if (auto sequence = std::exchange(_spinResultSequence, nullptr); sequence && sequence->isRunning()) {
        // Sent for any running sequence, including one that displays no win.
        if (auto stopped = signals->winDisplayStopped())
            stopped->dispatchInTurns(WinDisplayStopReason::SequenceCanceled);
        turn([&] { sequence->cancel(); });
        // Comes after the cancellation, so no step of the old sequence can change the amount
        // afterwards.
        turn([this] { showFinalWin(); });
    }
    // Done even if no sequence was running, because the button's block has a timer of its own.
    if (auto stage = slotMainStage(); stage && stage->spinButton())
        stage->spinButton()->clearDisableTimeout();
}

// The steps that show the win may have been cancelled.
void RegularSpinHandlerBase::showFinalWin()
{
    auto stage = slotMainStage();
    auto messageArea = stage ? stage->slotMessageArea() : nullptr;
    // The comparison avoids setting an amount that is already there. If the area still reports 0
    // of a total of 500, it is set to 500 at once.
    if (messageArea && isWinSpin() && messageArea->currentWinAmount() != calculateWinSoFar())
        messageArea->setWinAmount(calculateWinSoFar());
}

void RegularSpinHandlerBase::onSpinStarted()
{
    // A hook that handles the start replaces the whole method, and then the end hook isn't
    // notified either.
    if (notifyAspect<"RegularSpinHandler.onSpinStarted.start">())
        return;
    // Otherwise the timer would request a second spin, or enable the controls, during this spin.
    TimeoutHelper::clearTimeoutById(_nextSpinTimer);
    updateMessageAreaOnSpinStarted();
    if (shouldUpdateVisualBalanceFromModelOnSpinStarted())
        userPm->updateVisualBalanceFromModel(0.3);
    updateContestVisualData();
    performOnSpinStarted();
    notifyAspect<"RegularSpinHandler.onSpinStarted.end">();
}

void RegularSpinHandlerBase::updateMessageAreaOnSpinStarted()
{
    // Respins within a session leave the message area alone, so the win collected so far stays in
    // it.
    if (notifyAspect<"RegularSpinHandlerBase.updateMessageAreaOnSpinStarted">()
        || !roomState()->isStartingNewSpinSession())
        return;
    auto messageArea = slotMainStage()->slotMessageArea();
    // The previous total is displayed before the current amount is reset for the new session.
    // Without any spin data, 0 is passed.
    messageArea->displayWinAmountOrMessage(mainGameSpinData() ? mainGameSpinData()->winSoFar : 0);
    messageArea->resetCurrentWinAmount();
}

// ---- The result of a spin ----

void RegularSpinHandlerBase::onSpinEnded()
{
    if (notifyAspect<"RegularSpinHandlerBase.onSpinEnded">())
        return;
    // The match must know the result before the flow starts, because later steps ask whether the
    // user has completed it.
    SlotRoomMatchPm::instance->handleSpinResult(roomState());
    // A new spin's result must not be treated as one seen again after a bonus feature.
    clearBackFromBonusFeatureFlag();
    startFlow();
}

void RegularSpinHandlerBase::onBackFromBonusFeature(Text featureId)
{
    if (notifyAspect<"RegularSpinHandlerBase.onBackFromBonusFeature">(featureId))
        return;
    logger.info("Processing state onBackFromBonusFeature featureId={0}", featureId);
    // A room's login may bring a bonus game without the spin that led to it.
    if (!mainGameSpinData() || !regularSpinResult()) {
        // There is nothing to display, and no flow will run that could enable the controls later.
        slotMainStage()->setSlotControlsEnabled(true);
        return;
    }
    // Set before the flow starts, because the steps are chosen by it while they are being built.
    backFromBonusFeature = featureId;
    startFlow();
}

void RegularSpinHandlerBase::startFlow()
{
    // The controls stay locked through the non-cancellable steps; beforeExecutingCancellableTasks
    // decides when they come back.
    slotMainStage()->setSlotControlsEnabled(false);
    checkSpinResult();
}

void RegularSpinHandlerBase::checkSpinResult()
{
    if (notifyAspect<"RegularSpinHandler.checkSpinResult">())
        return;
    // onFlowEnded searches this log for a level-up, so entries of an earlier result would mislead
    // it.
    _spinResultProcessLog->clear();

    auto nonCancellable = buildSteps({this, &RegularSpinHandlerBase::createNonCancellableTasks});
    // An empty part gets no delay, so it doesn't hold up the flow.
    if (nonCancellable->hasTasks())
        nonCancellable->prependDelay(delayBeforeNonCancellableTasks());
    if (notifyAspect<"RegularSpinHandler.createNonCancellableTasks">(nonCancellable))
        return;

    // Built before the non-cancellable steps have run. Whatever is chosen here reflects the state
    // at this moment, not the state those steps leave behind.
    auto cancellable = buildSteps({this, &RegularSpinHandlerBase::createCancellableTasks});
    if (cancellable->hasTasks())
        cancellable->prependDelay(delayBeforeCancellableTasks());
    if (notifyAspect<"RegularSpinHandler.createCancellableTasks">(cancellable))
        return;

    // The field lets stopSpinResultSequence cancel the sequence; the local keeps it usable here
    // even if the field is emptied.
    auto sequence = _spinResultSequence = make<TaskSequence>();
    // A failed step must not keep onFlowEnded from running, or the controls could stay locked and
    // no further spin would be requested.
    sequence->setSkipsFailures(true);
    sequence->appendMethod({this, &RegularSpinHandlerBase::beforeFlowStart});
    sequence->appendTask(nonCancellable);
    sequence->appendMethod({this, &RegularSpinHandlerBase::beforeExecutingCancellableTasks});
    sequence->appendTask(cancellable);
    sequence->appendMethod({this, &RegularSpinHandlerBase::onFlowEnded});
    // A hook that handles this leaves the sequence stored but not started.
    if (notifyAspect<"RegularSpinHandler.beforeExecutingSpinResultSequence">(_spinResultProcessLog))
        return;
    sequence->execute();
    notifyAspect<"RegularSpinHandler.afterExecutingSpinResultSequence">();
}

void RegularSpinHandlerBase::beforeFlowStart()
{
    if (!notifyAspect<"RegularSpinHandlerBase.beforeFlowStart">())
        signals->spinResultCheckStarted()->dispatch();
}

Ref<TaskSequence> RegularSpinHandlerBase::createNonCancellableTasks() { return make<TaskSequence>(); }

Ref<ITask> RegularSpinHandlerBase::createLevelUpTask()
{
    if (auto replaced = notifyAspect<"RegularSpinHandlerBase.createLevelUpTask", Ref<ITask>>())
        return *replaced;
    return as<ITask>(RaraUtils::createInstance("com.orvanta.client.ui.levelUp.SlotLevelUpTask"));
}

void RegularSpinHandlerBase::beforeExecutingCancellableTasks()
{
    if (notifyAspect<"RegularSpinHandler.beforeExecutingCancellableTasks">())
        return;
    auto autoSpinButton = slotMainStage()->autoSpinButton();
    // If the game goes on by itself, the controls stay locked. A completed match does so only
    // without a payout; with one, the controls are enabled while the win is displayed.
    bool goesOnByItself = mainGameSpinData()->respinRequired || (autoSpinButton && autoSpinButton->selected())
        || (matchesPm->isUserCompletedMatch() && !regularSpinResult()->hasPayout());
    slotMainStage()->setSlotControlsEnabled(!goesOnByItself);
}

Ref<TaskSequence> RegularSpinHandlerBase::createCancellableTasks()
{
    slotMainStage()->slotMessageArea()->onSpinEnded();
    // Read once, so that the choice of steps and the signals around them agree.
    bool isWin = isWinSpin();
    Ref<TaskSequence> tasks;
    if (isWin) {
        tasks = createWinTaskSequence();
        // A replacement is returned as it is, without processCancellableTasks and without the
        // signals added below.
        if (auto replaced = notifyAspect<"RegularSpinHandler.createWinTaskSequence", Ref<TaskSequence>>(tasks))
            return *replaced;
    } else {
        showDoubleUpIfNeededAfterFreeSpins();
        tasks = createNoWinTaskSequence();
        if (auto replaced = notifyAspect<"RegularSpinHandler.createNoWinTaskSequence", Ref<TaskSequence>>(tasks))
            return *replaced;
    }
    processCancellableTasks(tasks);

    if (isWin) {
        // What is prepended later runs earlier. The order becomes cancellableTasksStarting,
        // winDisplayStarting, the win steps, winDisplayStopped; the delay that checkSpinResult
        // prepends goes before all of them.
        tasks->prependMethod({signals->winDisplayStarting(), &Signal<>::dispatch});
        // Reached only if the display runs to its end. A cancelled one reports SequenceCanceled
        // from stopSpinResultSequence instead.
        tasks->appendMethod(signals->winDisplayStopped()->dispatcher(), {WinDisplayStopReason::SequenceCompleted});
    }
    tasks->prependMethod(signals->cancellableTasksStarting()->dispatcher(), {isWin});
    return tasks;
}

bool RegularSpinHandlerBase::isWinSpin()
{
    if (auto replaced = notifyAspect<"RegularSpinHandlerBase.isWinSpin", bool>())
        return *replaced;
    return regularSpinResult()->hasPayout();
}

Ref<TaskSequence> RegularSpinHandlerBase::createWinTaskSequence() { throw notOverridden("createWinTaskSequence"); }

Ref<TaskSequence> RegularSpinHandlerBase::createNoWinTaskSequence() { throw notOverridden("createNoWinTaskSequence"); }

void RegularSpinHandlerBase::showDoubleUpIfNeededAfterFreeSpins()
{
    if (notifyAspect<"RegularSpinHandlerBase.showDoubleUpIfNeededAfterFreeSpins">())
        return;
    // Applies to a result without a payout of its own, seen again after a bonus feature, if the
    // total so far isn't 0.
    if (!backFromBonusFeature.isNull() && mainGameSpinData()->winSoFar != 0)
        showDoubleUpButton();
}

void RegularSpinHandlerBase::clearBackFromBonusFeatureFlag()
{
    if (!notifyAspect<"RegularSpinHandlerBase.clearBackFromBonusFeatureFlag">())
        backFromBonusFeature = nullptr;
}

// ---- After the result was displayed ----

void RegularSpinHandlerBase::onFlowEnded()
{
    if (notifyAspect<"RegularSpinHandlerBase.onFlowEnded">())
        return;
    signals->spinResultCheckEnded()->dispatchInTurns();
    clearBackFromBonusFeatureFlag();

    // A required respin belongs to the same win, so it comes before the end of a contest and
    // before auto spin.
    if (mainGameSpinData()->respinRequired) {
        slotMainStage()->setSlotControlsEnabled(false);
        callForSpin();
        return;
    }
    // The contest takes over from here, so the controls are neither enabled nor is another spin
    // requested.
    if (completeContestIfOver())
        return;
    turn([this] { updateLeaderboards(); });

    if (slotPm->isAutoSpinActive()) {
        slotMainStage()->setSlotControlsEnabled(false);
        // The id is kept so that a spin started during the pause, or the destruction of the
        // handler, can clear the timer.
        _nextSpinTimer = TimeoutHelper::invokeLater(
            {this, &RegularSpinHandlerBase::callForAutoSpinAfterDelay}, kPauseBetweenAutoSpinsMs);
        return;
    }
    // A null answer means that no popup is needed. The controls are enabled below in either case.
    if (Text currency = shouldShowInsufficientFundsPopup())
        turn([&] { InsufficientFundsHelper::showInsufficientFundsPopups("spin", currency); });
    slotMainStage()->setSlotControlsEnabled(true);
    // The level-up popup itself adds its reward to the displayed balance.
    if (!_spinResultProcessLog->containsEvent(SpinResultProcessLog::LEVEL_UP))
        updateVisualBalance();
}

bool RegularSpinHandlerBase::completeContestIfOver()
{
    // The match is checked before the tournament, and completing it skips the tournament. In both
    // cases the score is brought up to date and auto spin is stopped before the contest is
    // completed.
    if (matchesPm->isMatchActive()) {
        if (shouldVisuallyUpdateContest())
            matchesPm->visuallyUpdateMatchScore();
        if (matchesPm->isUserCompletedMatch()) {
            slotPm->stopAutoSpin();
            matchesPm->completeMatch();
            return true;
        }
    }
    if (tournamentPm->isTournamentActive()) {
        if (shouldVisuallyUpdateContest())
            tournamentPm->visuallyUpdateAppUserData();
        if (tournamentPm->isUserCompletedMatch()) {
            slotPm->stopAutoSpin();
            tournamentPm->completeTournament();
            return true;
        }
    }
    return false;
}

void RegularSpinHandlerBase::callForAutoSpinAfterDelay()
{
    // Postponing is considered only while auto spin is still on.
    if (slotPm->isAutoSpinActive() && isPostponed({this, &RegularSpinHandlerBase::callForAutoSpinAfterDelay}))
        return;
    if (notifyAspect<"RegularSpinHandlerBase.callForAutoSpinAfterDelay">())
        return;
    // The player may have switched auto spin off during the pause. The controls were locked for
    // it, so they have to be given back.
    if (slotPm->isAutoSpinActive())
        callForSpin();
    else
        slotMainStage()->setSlotControlsEnabled(true);
}

Text RegularSpinHandlerBase::shouldShowInsufficientFundsPopup()
{
    if (auto replaced = notifyAspect<"RegularSpinHandlerBase.shouldShowInsufficientFundsPopup", Text>())
        return *replaced;
    // As long as the bet can be placed, no currency is named, whatever the spin has paid.
    if (slotPm->isBetPossible())
        return nullptr;
    if (Brand::Mirtaz->isActive())
        return "Energy";
    return regularSpinResult()->hasPayout() ? Text() : "Coins";
}

void RegularSpinHandlerBase::updateVisualBalance() { userPm->updateVisualBalanceFromModel(); }

void RegularSpinHandlerBase::callForSpin()
{
    // A postponed call passes itself on as the callback and reaches neither the hook nor the
    // signal.
    if (!isPostponed({this, &RegularSpinHandlerBase::callForSpin})
        && !notifyAspect<"RegularSpinHandlerBase.callForSpin">())
        signals->spinRequest()->dispatch();
}

// The contests don't display the data of a spin until these functions are called.
void RegularSpinHandlerBase::updateContestVisualData()
{
    if (notifyAspect<"RegularSpinHandlerBase.updateContestVisualData">())
        return;
    matchesPm->visuallyUpdateMatchScore();
    tournamentPm->visuallyUpdateAppUserData();
    updateLeaderboards();
}

// Kept apart from the match and tournament scores, because clearPreviousSpin and onFlowEnded
// refresh only these three.
void RegularSpinHandlerBase::updateLeaderboards()
{
    leaderboardPm->visuallyUpdateAppUserData();
    betLeaderboardPm->visuallyUpdateAfterSpin();
    aceTournamentPm->visuallyUpdateAfterSpin();
}

// ---- The current state ----

Ref<ISlotMainStage> RegularSpinHandlerBase::slotMainStage()
{
    // Null once the room manager is gone, so code that can run during the destruction of the room
    // has to check it.
    return SlotRoomManager::instance ? SlotRoomManager::instance->slotMainStage() : nullptr;
}

Ref<RoomState> RegularSpinHandlerBase::roomState() { return slotPm->roomState(); }

Ref<SpinResult> RegularSpinHandlerBase::regularSpinResult() { return roomState()->spinData->spinResult; }

Ref<FreeSpinsData> RegularSpinHandlerBase::freeSpinsData() { return roomState()->freeSpinsData; }

// Requires free spins data that already holds a spin.
Ref<SpinResult> RegularSpinHandlerBase::freeSpinResult() { return freeSpinsData()->spinData->spinResult; }

// Free spins that are enabled but have no result yet still count as regular play.
bool RegularSpinHandlerBase::isRegularSpinActive() { return !roomState()->isFreeSpinEnabledAndHasResult(); }

bool RegularSpinHandlerBase::isDuringMatch() { return matchesPm->isMatchActive(); }

bool RegularSpinHandlerBase::isBackFromBonusFeature()
{
    if (auto replaced = notifyAspect<"RegularSpinHandlerBase.isBackFromBonusFeature", bool>())
        return *replaced;
    return !backFromBonusFeature.isNull();
}
