/*
 * Starts play once the room is on the stage. A contest goes first, then free spins with spins
 * left, then a due bonus game, and otherwise the main game. The last three paths restore their
 * state through the matching handler and then run a shared sequence of greetings, such as an intro
 * and popups, which ends with a signal. They read the room state in slotPm, so the login must have
 * filled it before.
 */
#include "v00/ui/slot/SlotRoomManagerBase.h"

#include "common/gui/StageHelper.h"
#include "common/tasks/ITask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/matches/MatchData.h"
#include "data/slot/FreeSpinsData.h"
#include "data/slot/SpinResult.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "platform/display/Touch.h"
#include "pm/MatchInvitationPm.h"
#include "pm/NewTotalBetManager.h"
#include "services/externalads/ExternalAdsService.h"
#include "services/externalads/MobileExternalAdsService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomContests.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/bonusGames/BonusGameHandler.h"
#include "v00/ui/slot/controls/BetControlPanel.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotMessageAreaMessagesHelper.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotRoomLoginPopup.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"
#include "v00/ui/slot/flow/IFreeSpinsHandler.h"
#include "v00/ui/slot/flow/IRegularSpinHandler.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/tutorial/RoomTutorialManager.h"

void SlotRoomManagerBase::onSlotRoomAddedToStage()
{
    if (notifyAspect<"SlotRoomManagerBase.onSlotRoomAddedToStage">(this))
        return;
    // Has to come first, because enterGame() chooses its path by the free spins that are left in
    // the state.
    dropUnplayableFreeSpins();
    // A contest that is continued takes care of the entry itself, so enterGame() runs only if
    // there is none.
    if (!_contests->enter())
        enterGame();
    StageHelper::stage()->addEventListener("keyUp", {this, &SlotRoomManagerBase::onKeyUp});
}

// The order of the checks matters: free spins with spins left win over a bonus game, and regular
// play is what remains.
void SlotRoomManagerBase::enterGame()
{
    auto state = slotPm->roomState();
    if (state->isFreeSpinsActiveAndHasMoreSpins())
        return onEnterRoomWithFreeSpins();
    // If free spins that are over stayed in the state, the next spin would end them once more.
    state->freeSpinsData = nullptr;
    if (isBonusGameDue())
        onEnterRoomWithBonusGame();
    else
        onEnterRoomWithRegularSpin();
}

void SlotRoomManagerBase::onKeyUp(Ref<KeyEvent> event)
{
    if (notifyAspect<"SlotRoomManagerBase.onKeyUp">(this, event))
        return;
    // Alt+Backspace leads back to the lobby. Backspace alone does nothing here.
    if (event->keyCode == KeyEvent::Backspace && event->altKey)
        BackToLobbyHelper::goBackWithDefaultTask();
}

// A spin session can take several spins. While the state isn't at the start of a new one, the next
// spin belongs to the last and is owed to the player.
bool SlotRoomManagerBase::isRespinDue() { return !slotPm->roomState()->isStartingNewSpinSession(); }

// Returns true if the next spin starts by itself, so that no popup may get in its way.
bool SlotRoomManagerBase::isResumingGame()
{
    return isRespinDue() || slotPm->roomState()->isFreeSpinsActiveAndHasMoreSpins();
}

// ---- Back into free spins or a bonus game ----

void SlotRoomManagerBase::onEnterRoomWithFreeSpins()
{
    if (notifyAspect<"SlotRoomManagerBase.onEnterRoomWithFreeSpins">(this))
        return;
    auto state = slotPm->roomState();
    // The bet is that of the stored spin, which may differ from the one the player has chosen now.
    // The bet manager and the label are both given it, so that they agree. Spin data must be
    // present at this point.
    double totalBet = state->spinData->totalBet;
    NewTotalBetManager::instance->setTransientTotalBet(totalBet);
    slotMainStage()->betControlPanel()->setTotalBetLabelText(NumberFormatUtils::shortenAndFormatNumber(totalBet));
    // If the free spins have been won but not yet begun, the winning spin is played again, so the
    // player sees how they were won. Otherwise play goes on inside the free spins.
    if (state->isFreeSpinsFirstActivation() && isSimulatingFreeSpinsActivationOnRoomEntrance()) {
        regularSpinHandler()->restoreState();
        slotMainStage()->slotMessageArea()->displayWinAmountOrMessage(0);
        replayLastSpin();
    } else {
        freeSpinsHandler()->restoreState();
    }
    runRoomEnteredTasks();
}

bool SlotRoomManagerBase::isSimulatingFreeSpinsActivationOnRoomEntrance()
{
    // The hook's result is optional, so an answer of false still counts as an answer and differs
    // from having no hook.
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.isSimulatingFreeSpinsActivationOnRoomEntrance", bool>(this))
        return *replaced;
    // Without a stored result there is nothing to replay. A result that carries the free spins
    // mini game isn't replayed either.
    auto result = slotPm->roomState()->spinData->spinResult;
    return result && !result->getGenericSpinResultFeature(FREE_SPINS_MINI_GAME_FEATURE_NAME);
}

// Takes the steps of a regular spin, but hands over the result that is already in the room state.
// The state changes to Spinning and the animation starts before the result is delivered, as in a
// spin that waits for its answer.
void SlotRoomManagerBase::replayLastSpin()
{
    if (notifyAspect<"SlotRoomManagerBase.replayLastSpin">(this))
        return;
    SlotView::setCurrentView(SlotView::Main);
    setGameState(SlotGameState::Spinning);
    startRegularSpinAnimation();
    onSpinResultArrived(slotPm->roomState());
}

void SlotRoomManagerBase::onEnterRoomWithBonusGame()
{
    if (notifyAspect<"SlotRoomManagerBase.onEnterRoomWithBonusGame">(this))
        return;
    // The bonus game restores itself. The greetings are started right after this call.
    bonusGameHandler->restoreState();
    runRoomEnteredTasks();
}

// ---- Into the main game ----

void SlotRoomManagerBase::onEnterRoomWithRegularSpin()
{
    if (notifyAspect<"SlotRoomManagerBase.onEnterRoomWithRegularSpin">(this))
        return;
    SlotView::setCurrentView(SlotView::Main);
    slotMainStage()->setSlotControlsEnabled(true);
    regularSpinHandler()->restoreState();
    showLoginToRoomMessage();
    // A respin that is due starts without a click. The last result goes onto the reels first, so
    // the player sees what the respin builds on.
    if (isRespinDue()) {
        showLastResult();
        handleRegularSpinRequest();
    }
    // The layout is notified of the stage first, so the first layout has usually ended by now.
    if (_layoutManager->isInitialized())
        runRoomEnteredTasks();
    else
        signals()->roomLayoutEnded()->addOnce(this, &SlotRoomManagerBase::runRoomEnteredTasks);
    // Comes last, when the main game has been restored and the greetings have been started or
    // scheduled.
    if (isWaitingForRandomMatchInvitation())
        matchInvitationPm->openRandomMatchInvitationPopup();
}

void SlotRoomManagerBase::showLastResult()
{
    turn([this] {
        auto spin = slotPm->roomState()->spinData;
        auto messageArea = slotMainStage()->slotMessageArea();
        // A win of 500 so far is shown as an amount. With 0 there is no amount to show, and the
        // text for a respin appears instead.
        if (spin->winSoFar > 0)
            messageArea->setWinAmount(spin->winSoFar);
        else
            messageArea->setLocalizedText("respin");
        slotReelsManager()->refreshCurrentSpinResult(spin->spinResult);
    });
}

void SlotRoomManagerBase::showLoginToRoomMessage()
{
    // The hook's result is ignored, so a hook can add to the message but can't prevent it.
    notifyAspect<"SlotRoomManagerBase.showLoginToRoomMessage">(this);
    slotMainStage()->slotMessageArea()->messagesHelper()->showLoginToRoomMessage();
}

bool SlotRoomManagerBase::isWaitingForRandomMatchInvitation()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.isWaitingForRandomMatchInvitation", bool>(this))
        return *replaced;
    auto match = slotPm->roomState()->roomStateMatch;
    // An id of -1 means that the match has no invitation. Having no match at all counts the same.
    return match && match->matchInvitationId != -1;
}

// ---- What greets the player ----

void SlotRoomManagerBase::runRoomEnteredTasks()
{
    // A hook can answer with null, in which case there is nothing to execute and the completion
    // signal isn't sent from here.
    _onRoomEnterTask = createRoomEnteredTasks();
    if (_onRoomEnterTask)
        _onRoomEnterTask->execute();
}

Ref<ITask> SlotRoomManagerBase::createRoomEnteredTasks()
{
    auto tasks = make<TaskSequence>("SlotRoomManagerBase.createRoomEnteredTasks.tasks");
    // A greeting that fails must not hold back those after it, nor the step that reports
    // completion.
    tasks->setSkipsFailures(true);
    // The tutorial takes the place of the ad, the intro and the popups. If it has no first task,
    // the sequence holds just its completion step.
    if (SharedSlotRoomVars::instance()->loadInTutorialMode && roomTutorialManager && canShowSpinTutorial()) {
        if (auto tutorial = roomTutorialManager->getFirstDisplayTask())
            tasks->appendTask(tutorial);
    } else {
        tasks->appendTask(ExternalAdsService::instance->getShowInterstitialTask(InterstitialEvent::LoginToRoom));
        // The order of this list is the order in which the player sees these greetings.
        for (auto add : {&SlotRoomManagerBase::addGameIntro, &SlotRoomManagerBase::addChallenges,
                 &SlotRoomManagerBase::addFireJackpots, &SlotRoomManagerBase::addRoomLoginPopups})
            turn([&] { (this->*add)(tasks); });
    }
    // The hook receives the finished sequence and may return another. That one doesn't get the
    // completion step below, so it must send roomEnterTasksCompleted itself if listeners depend on
    // it.
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.createRoomEnteredTasks", Ref<ITask>>(tasks))
        return *replaced;
    tasks->appendMethod({this, &SlotRoomManagerBase::onRoomEnterTasksCompleted});
    return tasks;
}

void SlotRoomManagerBase::onRoomEnterTasksCompleted() { signals()->roomEnterTasksCompleted()->dispatch(); }

bool SlotRoomManagerBase::canShowSpinTutorial()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.canShowSpinTutorial", bool>(this))
        return *replaced;
    return !slotPm->roomState()->isFreeSpinsEnabled();
}

void SlotRoomManagerBase::addGameIntro(Ref<TaskSequence> tasks)
{
    if (notifyAspect<"SlotRoomManagerBase.addGameIntro">(this, tasks))
        return;
    // The intro would delay a spin that starts by itself, so it is left out then. Machines without
    // a "#GameIntro" label on their main clip have no intro.
    if (isResumingGame() || !checkGameIntroEnabled() || !getMainStageClip()->hasLabel("#GameIntro"))
        return;
    // Locking and unlocking are steps of the sequence and don't happen now, so the controls are
    // locked just while the clip plays.
    tasks->appendMethod({this, [this] { slotMainStage()->setSlotControlsEnabled(false); }});
    tasks->appendClipPlay(getMainStageClip(), "#GameIntro");
    tasks->appendMethod({this, [this] { slotMainStage()->setSlotControlsEnabled(true); }});
}

bool SlotRoomManagerBase::checkGameIntroEnabled()
{
    // The hook is called isGameIntroEnabled, unlike this method. Without a hook, the intro is
    // allowed.
    return notifyAspect<"SlotRoomManagerBase.isGameIntroEnabled", bool>(this).value_or(true);
}

void SlotRoomManagerBase::addChallenges(Ref<TaskSequence> tasks)
{
    if (notifyAspect<"SlotRoomManagerBase.addChallenges">(this, tasks))
        return;
    // The sequence is passed on by reference, so the function registered under this name can
    // append its own tasks to it.
    SharedMap::invoke("SlotRoomManagerBase.addChallenges", arrayOf(tasks));
}

void SlotRoomManagerBase::addFireJackpots(Ref<TaskSequence> tasks)
{
    if (notifyAspect<"SlotRoomManagerBase.addFireJackpots">(this, tasks))
        return;
    // Jackpots without a popup package are skipped, since there would be nothing to show.
    for (auto& jackpot : presentIn(SlotRoomFireJackpotPm::instance->fireJackpots()))
        if (jackpot->roomLoginPopupPakUrl)
            tasks->appendTask(make<FireJackpotRoomLoginPopup>(jackpot));
}

void SlotRoomManagerBase::addRoomLoginPopups(Ref<TaskSequence> tasks)
{
    // The hook is called even when a game is being resumed. Only after it has declined does the
    // resumed game suppress the popups.
    if (notifyAspect<"SlotRoomManagerBase.addRoomLoginPopups">(this, tasks) || isResumingGame())
        return;
    // findRoomLoginPopups() has filled this list while the room was loading.
    for (auto& popup : presentIn(_roomLoginPopups))
        tasks->appendTask(popup);
}
