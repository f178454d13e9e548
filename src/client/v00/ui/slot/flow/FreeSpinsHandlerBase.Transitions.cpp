/*
 * Leads the game into free spins, back into free spins that had already begun, and out of them
 * again. Each phase is a TaskSequence whose steps are methods of this class; a step that takes
 * time gets a signal and holds the sequence until it is dispatched. Many methods first ask an
 * aspect, which can replace the step or its value and then has to do what the default would have
 * done. The introduction leads to onFreeSpinsBegin(), which plays a spin that is already there or
 * asks for one, and the end flow leads to onFreeSpinEndTransitionComplete(), which drops the free
 * spins' data.
 */
#include "v00/ui/slot/flow/FreeSpinsHandlerBase.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/RoomState.h"
#include "data/slot/FreeSpinsData.h"
#include "platform/log/Log.h"
#include "pm/NewTotalBetManager.h"
#include "pm/UserPm.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/controls/BetControlPanel.h"
#include "v00/ui/slot/controls/FreeSpinsMessageAreaAbstract.h"
#include "v00/ui/slot/controls/FreeSpinsStartScreen.h"
#include "v00/ui/slot/controls/LedPanelView.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotMessageAreaMessagesHelper.h"
#include "v00/ui/slot/freespins/FreeSpinsEndedPopup.h"
#include "v00/ui/slot/freespins/FreeSpinsStartPopup.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constinit Log logger(FreeSpinsHandlerBase::record);

// Shared by the begin, the return and the end. The introduction doesn't use it and is kept in
// introTask instead.
void FreeSpinsHandlerBase::runTransition(Ref<TaskSequence> tasks)
{
    _transition = tasks;
    tasks->setSkipsFailures(true);
    tasks->execute();
}

// ---- The introduction ----

bool FreeSpinsHandlerBase::shouldPlayFreeSpinsIntroduction()
{
    // Tests whether an aspect has answered at all, so an answer of false also replaces the
    // default.
    if (auto replaced = notifyAspect<"FreeSpinsHandler.shouldPlayFreeSpinsIntroduction", bool>())
        return *replaced;
    return roomState()->isFreeSpinsFirstActivation();
}

void FreeSpinsHandlerBase::playFreeSpinsIntroduction()
{
    if (notifyAspect<"FreeSpinsHandler.playFreeSpinsIntroduction">())
        return;
    // Disabled at once, because a click during the first steps would start a free spin.
    disableSpinButton();
    auto tasks = buildSteps({this, &FreeSpinsHandlerBase::createFreeSpinsIntroductionSequence});
    // If the introduction couldn't be created, the free spins begin without it.
    if (tasks->isEmpty())
        tasks->appendMethod({this, &FreeSpinsHandlerBase::restoreState});
    // Stays separate from _transition, because the fallback step restoreState() starts a second
    // sequence there while this one is running.
    introTask = tasks;
    tasks->execute();
}

// The order matters: the strips and the message area change before the transition, the popup comes
// after it, and onFreeSpinsBegin() is last because it starts the spins with a sequence of its own.
Ref<TaskSequence> FreeSpinsHandlerBase::createFreeSpinsIntroductionSequence()
{
    if (auto replaced =
            notifyAspect<"FreeSpinsHandlerBase.createFreeSpinsIntroductionSequence", Ref<TaskSequence>>(this))
        return *replaced;
    auto tasks = make<TaskSequence>("FreeSpinsHandlerBase.createFreeSpinsIntroductionSequence.tasks");
    // The calls that return a task or a number run now, while the sequence is built; the appended
    // methods run when their turn comes. The decision to fade out the control panel is therefore
    // made before the introduction starts.
    tasks->appendTask(getPreIntroductionTasks());
    tasks->appendFrameDelay(delayBeforeIntro());
    // The bound true is onIntroduction; restoreFreeSpinsViewState() passes false.
    tasks->appendMethod({this, &FreeSpinsHandlerBase::prepareGameForFreeSpins, true});
    tasks->appendAsyncMethod({this, &FreeSpinsHandlerBase::playFreeSpinsWinAnimationOnReels});
    tasks->appendMethod({this, &FreeSpinsHandlerBase::switchReelsToFreeSpins});
    tasks->appendMethod({this, &FreeSpinsHandlerBase::beforeFreeSpinsIntroductionStarting});
    tasks->appendMethod({this, &FreeSpinsHandlerBase::playTransitionSound});
    tasks->appendTask(getPlayFreeSpinsTransitionTask());
    tasks->appendMethod({this, &FreeSpinsHandlerBase::changeMessageAreaOnFreeSpinsIntroduction});
    tasks->appendMethod({this, &FreeSpinsHandlerBase::onFreeSpinsIntroductionComplete});
    tasks->appendAsyncMethod({this, &FreeSpinsHandlerBase::showStartFreeSpinsPopup});
    tasks->appendTask(getAfterFreeSpinsStartPopupTask());
    tasks->appendMethod({this, &FreeSpinsHandlerBase::onFreeSpinsBegin});
    // An aspect can add steps to the finished sequence or return another one. If none answers, the
    // sequence is used as built.
    return notifyAspect<"FreeSpinsHandler.createFreeSpinsIntroductionSequence.after", Ref<TaskSequence>>(tasks)
        .value_or(tasks);
}

Ref<ITask> FreeSpinsHandlerBase::getPreIntroductionTasks()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandlerBase.getPreIntroductionTasks", Ref<ITask>>(this))
        return *replaced;
    // An empty sequence means no extra steps before the introduction.
    return make<TaskSequence>();
}

// Counted in frames, as the result goes to appendFrameDelay().
int FreeSpinsHandlerBase::delayBeforeIntro()
{
    return notifyAspect<"FreeSpinsHandler.delayBeforeIntro", int>().value_or(0);
}

// Used by the introduction and by the return to running free spins. The transient bet set here
// lasts until beforeReturningToRegularSpinMode() restores the player's own bet.
void FreeSpinsHandlerBase::prepareGameForFreeSpins(bool onIntroduction)
{
    if (notifyAspect<"FreeSpinsHandler.prepareGameForFreeSpins">(onIntroduction))
        return;
    auto stage = slotMainStage();
    SlotView::setCurrentView(SlotView::FreeSpins);
    // The player may have changed the bet during the spin that has won them.
    NewTotalBetManager::instance->setTransientTotalBet(roomState()->spinData->totalBet);
    // On a return the intro music is left out, because restoreFreeSpinsViewState() has already
    // started the background music, and the current win amount is kept.
    if (onIntroduction) {
        playFreeSpinsIntroMusicIfPossible();
        stage->slotMessageArea()->resetCurrentWinAmount();
    }
    // Registered before the transition begins, so that the stage can choose the moment at which
    // the reels are refreshed.
    stage->beforeEnteringFreeSpinsMode()->addOnce(this, &FreeSpinsHandlerBase::beforeEnteringFreeSpinsMode);
    disableSpinButton();
    stage->slotMessageArea()->setText(getLocalizedTextForMessageArea());
    stage->freeSpinsMessageArea()->syncWithModel(freeSpinsData(), false);
    slotReelsManager->prepareReelViewForFreeSpins();
    changeReelStripesToFreeSpins(onIntroduction);
    // Only a return draws symbols here. In the introduction, beforeEnteringFreeSpinsMode()
    // refreshes the result of the regular spin.
    if (!onIntroduction)
        slotReelsManager->getSlotReelView()->drawSymbolsForFirstTime();
}

Text FreeSpinsHandlerBase::getLocalizedTextForMessageArea()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandler.getTextForMessageArea", Text>())
        return *replaced;
    // With 7 spins remaining the text is "7 " followed by the common text for "free_spins".
    return Text::of(freeSpinsData()->spinsRemaining) + " " + RaraPakLanguage::getCommonText("free_spins");
}

// The default changes the strips in the same way for both values of onIntroduction; the flag is
// there for the aspect.
void FreeSpinsHandlerBase::changeReelStripesToFreeSpins(bool onIntroduction)
{
    if (!notifyAspect<"FreeSpinsHandler.changeReelStripesToFreeSpins">(onIntroduction))
        slotReelsManager->getSlotReelView()->changeStrips(SlotRoomManager::instance->getReelStripes("FreeSpins"));
}

// An aspect that takes this over must dispatch completeSignal when its animation ends, or the
// introduction stops at this step. Without an aspect there is no animation and the signal is
// dispatched at once.
void FreeSpinsHandlerBase::playFreeSpinsWinAnimationOnReels(Ref<Signal<>> completeSignal)
{
    if (!notifyAspect<"FreeSpinsHandler.playFreeSpinsWinAnimationOnReels">(completeSignal))
        completeSignal->dispatch();
}

// Has no default of its own: the strips were already changed by prepareGameForFreeSpins(), and an
// aspect can do more, such as showing other reels.
void FreeSpinsHandlerBase::switchReelsToFreeSpins()
{
    notifyAspect<"FreeSpinsHandlerBase.switchReelsToFreeSpins">(this);
}

void FreeSpinsHandlerBase::beforeFreeSpinsIntroductionStarting()
{
    if (!notifyAspect<"FreeSpinsHandler.beforeFreeSpinsIntroductionStarting">())
        slotRoomSignals->freeSpinsIntroductionBeforeStarting()->dispatch();
}

void FreeSpinsHandlerBase::playTransitionSound()
{
    if (!notifyAspect<"FreeSpinsHandler.playTransitionSound">())
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::FreeSpinsTransition);
}

// The fade is a plain method that is merely started here, while the stage reports the end of its
// introduction through the signal it is given.
Ref<ITask> FreeSpinsHandlerBase::getPlayFreeSpinsTransitionTask()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandler.getPlayFreeSpinsTransitionTask", Ref<ITask>>())
        return *replaced;
    auto transition = make<TaskRace>();
    if (shouldFadeOutSlotControlPanel())
        transition->appendMethod({this, &FreeSpinsHandlerBase::fadeOutSlotControlPanel});
    transition->appendAsyncMethod(
        {this, [this](Ref<Signal<>> done) { slotMainStage()->gotoFreeSpinsIntroduction(done); }});
    return transition;
}

// Applies to both directions: the transition into free spins and, through
// beforePlayingEndTransition(), the one out of them.
bool FreeSpinsHandlerBase::shouldFadeOutSlotControlPanel()
{
    return notifyAspect<"FreeSpinsHandler.shouldFadeOutSlotControlPanel", bool>().value_or(true);
}

void FreeSpinsHandlerBase::fadeOutSlotControlPanel()
{
    if (!notifyAspect<"FreeSpinsHandler.fadeOutSlotControlPanel">())
        slotMainStage()->fadeOutSlotControlPanel();
}

// Called once by the stage's signal, and puts the result of the regular spin back on the reels,
// not that of a free spin.
void FreeSpinsHandlerBase::beforeEnteringFreeSpinsMode()
{
    if (!notifyAspect<"FreeSpinsHandler.beforeEnteringFreeSpinsMode">())
        slotReelsManager->refreshCurrentSpinResult(regularSpinResult());
}

// Replaces the text with the number of spins, which prepareGameForFreeSpins() had set, by the
// plain "free_spins" text.
void FreeSpinsHandlerBase::changeMessageAreaOnFreeSpinsIntroduction()
{
    if (!notifyAspect<"FreeSpinsHandler.changeMessageAreaOnFreeSpinsIntroduction">())
        slotMainStage()->slotMessageArea()->setLocalizedText("free_spins");
}

void FreeSpinsHandlerBase::onFreeSpinsIntroductionComplete()
{
    notifyAspect<"FreeSpinsHandlerBase.onFreeSpinsIntroductionComplete">(this);
}

// Holds the introduction until the player may start: a popup has precedence, then a start screen
// that is available and waits for a click. With neither, the signal is dispatched at once and the
// free spins begin by themselves.
void FreeSpinsHandlerBase::showStartFreeSpinsPopup(Ref<Signal<>> completeSignal)
{
    if (notifyAspect<"FreeSpinsHandler.showStartFreeSpinsPopup">(completeSignal))
        return;
    // The panel may have been faded out for the transition, so it is shown again before the popup
    // or the start screen.
    if (shouldShowControlPanelWithPopup())
        showControlPanel();
    // The popup is kept in _startPopup while it is open; onFreeSpinsBegin() lets go of it.
    if (hasStartPopup())
        (_startPopup = getFreeSpinsStartPopup())->showAsync(completeSignal);
    else if (auto screen = slotMainStage()->freeSpinsStartScreen(); screen && screen->isAvailable())
        screen->addClickCallback({completeSignal, &Signal<>::dispatch});
    else
        completeSignal->dispatch();
}

bool FreeSpinsHandlerBase::shouldShowControlPanelWithPopup()
{
    return notifyAspect<"FreeSpinsHandler.shouldShowControlPanelWithPopup", bool>().value_or(true);
}

void FreeSpinsHandlerBase::showControlPanel()
{
    if (!notifyAspect<"FreeSpinsHandler.showControlPanel">())
        slotMainStage()->showControlPanel();
}

bool FreeSpinsHandlerBase::hasStartPopup()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandler.hasStartPopup", bool>())
        return *replaced;
    // The art decides: a machine has the popup if its packages define a clip for this role.
    return SlotRoomManager::instance->hasClipDefinition(AssetRole::FreeSpinsStartPopup);
}

Ref<FreeSpinsStartPopup> FreeSpinsHandlerBase::getFreeSpinsStartPopup()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandler.getFreeSpinsStartPopup", Ref<FreeSpinsStartPopup>>())
        return *replaced;
    return make<FreeSpinsStartPopup>();
}

Ref<ITask> FreeSpinsHandlerBase::getAfterFreeSpinsStartPopupTask()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandlerBase.getAfterFreeSpinsStartPopupTask", Ref<ITask>>(this))
        return *replaced;
    // The sequence appends the result as a step, so "nothing to do" is a task too and not null.
    return make<NoOpTask>();
}

void FreeSpinsHandlerBase::onFreeSpinsBegin()
{
    if (notifyAspect<"FreeSpinsHandlerBase.onFreeSpinsBegin">(this))
        return;
    _startPopup = nullptr;
    auto tasks = make<TaskSequence>("FreeSpinsHandlerBase.onFreeSpinsBegin.tasks");
    tasks->appendMethod({this, &FreeSpinsHandlerBase::playFreeSpinsBeginSound});
    tasks->appendAsyncMethod({this, [this](Ref<Signal<>> done) { slotMainStage()->gotoFreeSpinsBegin(done); }});
    tasks->appendMethod({this, &FreeSpinsHandlerBase::stopFreeSpinsIntroAndPlayBackgroundMusic});
    // If the data already holds a spin, its result is played. Asking for a spin in that case would
    // pass over the one that is there. The choice is made before the begin transition plays.
    if (freeSpinsData()->spinData)
        tasks->appendMethod({this, &FreeSpinsHandlerBase::processTheFreeSpinsResult});
    else
        tasks->appendMethod({this, &FreeSpinsHandlerBase::callForSpin});
    // An aspect that handles this gets the finished sequence and has to run it itself, because
    // runTransition() is then skipped.
    if (!notifyAspect<"FreeSpinsHandler.onFreeSpinsBegin.after">(tasks))
        runTransition(tasks);
}

void FreeSpinsHandlerBase::playFreeSpinsBeginSound()
{
    if (!notifyAspect<"FreeSpinsHandler.playFreeSpinsBeginSound">())
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::FreeSpinsBegin);
}

// ---- Returning to free spins that have already begun ----

void FreeSpinsHandlerBase::restoreState()
{
    // Also the fallback for an introduction without steps. The view is set up before the sequence
    // runs, so the "continue" transition already starts with the strips and the message area of
    // the free spins.
    if (notifyAspect<"FreeSpinsHandler.restoreState">())
        return;
    turn([this] { restoreFreeSpinsViewState(); });
    // Some machines hold symbols of the last result during a respin.
    if (!roomState()->wasLastSpinAcknowledged())
        turn([this] { slotReelsManager->refreshCurrentSpinResult(freeSpinResult()); });
    auto tasks = make<TaskSequence>();
    tasks->appendMethod({this, &FreeSpinsHandlerBase::dispatchFreeSpinsContinueBeforeStarting});
    tasks->appendAsyncMethod({this, &FreeSpinsHandlerBase::gotoFreeSpinsContinue});
    // Whether spins are left is looked at only after the transition.
    tasks->appendMethod({this, &FreeSpinsHandlerBase::continueOrEndFreeSpins});
    runTransition(tasks);
}

// Does in one go what the introduction spreads over its steps, without popup or transition.
void FreeSpinsHandlerBase::restoreFreeSpinsViewState()
{
    if (notifyAspect<"FreeSpinsHandler.restoreFreeSpinsViewState">())
        return;
    playFreeSpinsBackgroundSound(true);
    prepareGameForFreeSpins(false);
    switchReelsToFreeSpins();
    // prepareGameForFreeSpins() has already synced this area with false. The second call, with
    // true, is made only on a return, so it has to come last.
    slotMainStage()->freeSpinsMessageArea()->syncWithModel(freeSpinsData(), true);
}

void FreeSpinsHandlerBase::dispatchFreeSpinsContinueBeforeStarting()
{
    if (!notifyAspect<"FreeSpinsHandler.dispatchFreeSpinsContinueBeforeStarting">())
        slotRoomSignals->freeSpinsContinueBeforeStarting()->dispatch();
}

// An aspect that handles this must dispatch completeSignal, or the sequence never gets to
// continueOrEndFreeSpins().
void FreeSpinsHandlerBase::gotoFreeSpinsContinue(Ref<Signal<>> completeSignal)
{
    if (!notifyAspect<"FreeSpinsHandler.gotoFreeSpinsContinue">(completeSignal))
        slotMainStage()->gotoFreeSpinsContinue(completeSignal);
}

// ---- The end ----

void FreeSpinsHandlerBase::completeFreeSpins()
{
    if (!notifyAspect<"FreeSpinsHandler.completeFreeSpins">())
        handleFreeSpinsEndFlow();
}

int FreeSpinsHandlerBase::delayBeforeEndingFreeSpins()
{
    return notifyAspect<"FreeSpinsHandler.delayBeforeEndingFreeSpins", int>().value_or(300);
}

void FreeSpinsHandlerBase::handleFreeSpinsEndFlow()
{
    if (notifyAspect<"FreeSpinsHandler.handleFreeSpinsEndFlow">())
        return;
    // A spin may be requested just before or during the end of the free spins.
    auto data = freeSpinsData();
    // Remembers which free spins have been ended. The first call stores their data and goes on; a
    // second call with the same data gets it back from the exchange and returns. Later free spins
    // with a new data object pass. Without data the stored value stays as it is.
    if (!data || std::exchange(_endedFreeSpins, data) == data)
        return;

    // A count that is still running is brought to its end before the popup follows.
    if (auto area = slotMainStage()->freeSpinsMessageArea(); area->isTickupRunning())
        area->completeTickup(0.25);
    // If a sound for the popup plays, the background music makes way quickly, with 0.5; if there
    // is none, it gets 3.
    bool hasFanfare = bool(SlotSoundPlayer::instance()->playSound(SlotSoundRole::FreeSpinsEndPopup));
    stopBackgroundSound(hasFanfare ? 0.5 : 3);
    endFreeSpinFeature();
}

// The popup comes first, then the strips of the main game, then the transition.
// prepareGameForMainGame() has to precede gotoFreeSpinsEnd(), because it registers the callback
// that the stage can trigger on the way back.
void FreeSpinsHandlerBase::endFreeSpinFeature()
{
    if (notifyAspect<"FreeSpinsHandlerBase.endFreeSpinFeature">(this))
        return;
    auto tasks = make<TaskSequence>("FreeSpinsHandlerBase.endFreeSpinFeature.tasks");
    // The popup is created while the sequence is built, when the room state still holds the free
    // spins' data. The last step sets that data to null.
    turn([&] { tasks->appendTask(createFreeSpinsEndPopup()); });
    tasks->appendMethod({this, &FreeSpinsHandlerBase::prepareGameForMainGame});
    tasks->appendMethod({this, &FreeSpinsHandlerBase::playFreeSpinsEndTransitionSound});
    tasks->appendAsyncMethod({this, &FreeSpinsHandlerBase::beforePlayingEndTransition});
    tasks->appendAsyncMethod({this, [this](Ref<Signal<>> done) { slotMainStage()->gotoFreeSpinsEnd(done); }});
    tasks->appendMethod({this, &FreeSpinsHandlerBase::onFreeSpinEndTransitionComplete});
    // As at the beginning, an aspect that handles this takes over running the sequence.
    if (!notifyAspect<"FreeSpinsHandler.endFreeSpinFeature,after">(tasks))
        runTransition(tasks);
}

Ref<ITask> FreeSpinsHandlerBase::createFreeSpinsEndPopup()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandlerBase.createFreeSpinsEndPopup", Ref<ITask>>(this))
        return *replaced;
    return make<FreeSpinsEndedPopup>(roomState()->freeSpinsData);
}

void FreeSpinsHandlerBase::prepareGameForMainGame()
{
    if (notifyAspect<"FreeSpinsHandler.prepareGameForMainGame">())
        return;
    changeReelStripesToMainGame();
    slotMainStage()->beforeReturningToRegularSpinMode()->addOnce(
        this, &FreeSpinsHandlerBase::beforeReturningToRegularSpinMode);
}

void FreeSpinsHandlerBase::changeReelStripesToMainGame()
{
    if (!notifyAspect<"FreeSpinsHandler.changeReelStripesToMainGame">())
        slotReelsManager->getSlotReelView()->changeStrips(SlotRoomManager::instance->getReelStripes("MainGame"));
}

void FreeSpinsHandlerBase::playFreeSpinsEndTransitionSound()
{
    if (!notifyAspect<"FreeSpinsHandler.playFreeSpinsEndTransitionSound">())
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::FreeSpinsEndTransition);
}

// Starts the fade but doesn't wait for it: the signal is dispatched right away, so the end
// transition plays while the panel fades. An aspect that replaces this must dispatch the signal
// itself.
void FreeSpinsHandlerBase::beforePlayingEndTransition(Ref<Signal<>> completeSignal)
{
    if (notifyAspect<"FreeSpinsHandler.beforePlayingEndTransition">(completeSignal))
        return;
    if (shouldFadeOutSlotControlPanel())
        fadeOutSlotControlPanel();
    completeSignal->dispatch();
}

// Can run twice, from the stage's signal and again from onFreeSpinEndTransitionComplete(). The
// second call makes sure that the bet and the message are restored even if the stage hasn't sent
// its signal.
void FreeSpinsHandlerBase::beforeReturningToRegularSpinMode()
{
    if (notifyAspect<"FreeSpinsHandler.beforeReturningToRegularSpinMode">())
        return;
    // A failure to clear the animations is reported but doesn't stop the method, because the
    // player's bet must still be restored below.
    try {
        slotReelsManager->clearPreviousWinAnimations();
    } catch (const std::exception& exception) {
        DebugMessagePopup::logAndShow(logger, "Could not clear Previous Win Animations", Error::from(exception));
    }
    // Without a regular result the reels aren't refreshed and the rest goes on.
    if (auto result = regularSpinResult())
        slotReelsManager->refreshCurrentSpinResult(result);
    slotMainStage()->slotMessageArea()->messagesHelper()->setFreeSpinsEndedMessage();
    // Restored first, so that the panel shows the bet of the next spin.
    NewTotalBetManager::instance->restoreTotalBet();
    slotMainStage()->betControlPanel()->updateFromModel();
}

void FreeSpinsHandlerBase::onFreeSpinEndTransitionComplete()
{
    if (notifyAspect<"FreeSpinsHandler.onFreeSpinEndTransitionComplete">())
        return;
    // Dropped before the delayed call to onBackFromFreeSpins(), so that the room state no longer
    // holds free spins when the room goes on 250 ms later.
    roomState()->freeSpinsData = nullptr;
    invokeLaterInRoom({this, [] { SlotRoomManager::instance->onBackFromFreeSpins(); }}, 250);
    userPm->updateUserBalanceFromServer();
    stopBackgroundSound(0.5);
    // Not every stage has an LED panel.
    if (auto ledPanel = slotMainStage()->ledPanelView())
        ledPanel->startIdle();
    beforeReturningToRegularSpinMode();
}
