#include "v00/ui/slot/flow/FreeSpinsHandlerBase.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/SafeHooks.h"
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
#include "v00/ui/slot/ISlotRoomManager.h"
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

void FreeSpinsHandlerBase::runTransition(Ref<TaskSequence> tasks)
{
    _transition = tasks;
    tasks->setSkipsFailures(true);
    tasks->execute();
}

// ---- The introduction ----

bool FreeSpinsHandlerBase::shouldPlayFreeSpinsIntroduction()
{
    if (auto replaced = safelyReplaced<"FreeSpinsHandler.shouldPlayFreeSpinsIntroduction", bool>())
        return *replaced;
    return roomState()->isFreeSpinsFirstActivation();
}

void FreeSpinsHandlerBase::playFreeSpinsIntroduction()
{
    if (notifyAspectSafely<"FreeSpinsHandler.playFreeSpinsIntroduction">())
        return;
    // At once: a click during the first steps would start a free spin under them.
    disableSpinButton();
    auto tasks = buildSteps({this, &FreeSpinsHandlerBase::createFreeSpinsIntroductionSequence});
    // Without their introduction, if it could not be built.
    if (tasks->isEmpty())
        tasks->appendMethod({this, &FreeSpinsHandlerBase::restoreState});
    introTask = tasks;
    tasks->execute();
}

Ref<TaskSequence> FreeSpinsHandlerBase::createFreeSpinsIntroductionSequence()
{
    if (auto replaced =
            safelyReplaced<"FreeSpinsHandlerBase.createFreeSpinsIntroductionSequence", Ref<TaskSequence>>(this))
        return *replaced;
    auto tasks = make<TaskSequence>("FreeSpinsHandlerBase.createFreeSpinsIntroductionSequence.tasks");
    tasks->appendTask(getPreIntroductionTasks());
    tasks->appendFrameDelay(delayBeforeIntro());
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
    if (auto replaced =
            safelyReplaced<"FreeSpinsHandler.createFreeSpinsIntroductionSequence.after", Ref<TaskSequence>>(tasks))
        return *replaced;
    return tasks;
}

Ref<ITask> FreeSpinsHandlerBase::getPreIntroductionTasks()
{
    if (auto replaced = safelyReplaced<"FreeSpinsHandlerBase.getPreIntroductionTasks", Ref<ITask>>(this))
        return *replaced;
    return make<TaskSequence>();
}

int FreeSpinsHandlerBase::delayBeforeIntro()
{
    if (auto replaced = safelyReplaced<"FreeSpinsHandler.delayBeforeIntro", int>())
        return *replaced;
    return 0;
}

void FreeSpinsHandlerBase::prepareGameForFreeSpins(bool onIntroduction)
{
    if (notifyAspectSafely<"FreeSpinsHandler.prepareGameForFreeSpins">(onIntroduction))
        return;
    auto stage = slotMainStage();
    SlotView::setCurrentView(SlotView::FreeSpins);
    if (onIntroduction) {
        playFreeSpinsIntroMusicIfPossible();
        stage->slotMessageArea()->resetCurrentWinAmount();
    }
    stage->beforeEnteringFreeSpinsMode()->addOnce({this, &FreeSpinsHandlerBase::beforeEnteringFreeSpinsMode});
    disableSpinButton();
    stage->slotMessageArea()->setText(getLocalizedTextForMessageArea());
    stage->freeSpinsMessageArea()->syncWithModel(freeSpinsData(), false);
    slotReelsManager->prepareReelViewForFreeSpins();
    changeReelStripesToFreeSpins(onIntroduction);
    if (!onIntroduction)
        slotReelsManager->getSlotReelView()->drawSymbolsForFirstTime();
}

Text FreeSpinsHandlerBase::getLocalizedTextForMessageArea()
{
    if (auto replaced = safelyReplaced<"FreeSpinsHandler.getTextForMessageArea", Text>())
        return *replaced;
    return Text::of(freeSpinsData()->spinsRemaining) + " " + RaraPakLanguage::getCommonText("free_spins");
}

void FreeSpinsHandlerBase::changeReelStripesToFreeSpins(bool onIntroduction)
{
    if (!notifyAspectSafely<"FreeSpinsHandler.changeReelStripesToFreeSpins">(onIntroduction))
        slotReelsManager->getSlotReelView()->changeStrips(SlotRoomManager::instance->getReelStripes("FreeSpins"));
}

void FreeSpinsHandlerBase::playFreeSpinsWinAnimationOnReels(Ref<Signal<>> completeSignal)
{
    if (!notifyAspectSafely<"FreeSpinsHandler.playFreeSpinsWinAnimationOnReels">(completeSignal))
        completeSignal->dispatch();
}

void FreeSpinsHandlerBase::switchReelsToFreeSpins()
{
    notifyAspectSafely<"FreeSpinsHandlerBase.switchReelsToFreeSpins">(this);
}

void FreeSpinsHandlerBase::beforeFreeSpinsIntroductionStarting()
{
    if (!notifyAspectSafely<"FreeSpinsHandler.beforeFreeSpinsIntroductionStarting">())
        slotRoomSignals->freeSpinsIntroductionBeforeStarting()->dispatch();
}

void FreeSpinsHandlerBase::playTransitionSound()
{
    if (!notifyAspectSafely<"FreeSpinsHandler.playTransitionSound">())
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::FreeSpinsTransition);
}

Ref<ITask> FreeSpinsHandlerBase::getPlayFreeSpinsTransitionTask()
{
    if (auto replaced = safelyReplaced<"FreeSpinsHandler.getPlayFreeSpinsTransitionTask", Ref<ITask>>())
        return *replaced;
    auto transition = make<TaskRace>();
    if (shouldFadeOutSlotControlPanel())
        transition->appendMethod({this, &FreeSpinsHandlerBase::fadeOutSlotControlPanel});
    transition->appendAsyncMethod(
        {this, [this](Ref<Signal<>> done) { slotMainStage()->gotoFreeSpinsIntroduction(done); }});
    return transition;
}

bool FreeSpinsHandlerBase::shouldFadeOutSlotControlPanel()
{
    if (auto replaced = safelyReplaced<"FreeSpinsHandler.shouldFadeOutSlotControlPanel", bool>())
        return *replaced;
    return true;
}

void FreeSpinsHandlerBase::fadeOutSlotControlPanel()
{
    if (!notifyAspectSafely<"FreeSpinsHandler.fadeOutSlotControlPanel">())
        slotMainStage()->fadeOutSlotControlPanel();
}

void FreeSpinsHandlerBase::beforeEnteringFreeSpinsMode()
{
    if (!notifyAspectSafely<"FreeSpinsHandler.beforeEnteringFreeSpinsMode">())
        slotReelsManager->refreshCurrentSpinResult(regularSpinResult());
}

void FreeSpinsHandlerBase::changeMessageAreaOnFreeSpinsIntroduction()
{
    if (!notifyAspectSafely<"FreeSpinsHandler.changeMessageAreaOnFreeSpinsIntroduction">())
        slotMainStage()->slotMessageArea()->setLocalizedText("free_spins");
}

void FreeSpinsHandlerBase::onFreeSpinsIntroductionComplete()
{
    notifyAspectSafely<"FreeSpinsHandlerBase.onFreeSpinsIntroductionComplete">(this);
}

void FreeSpinsHandlerBase::showStartFreeSpinsPopup(Ref<Signal<>> completeSignal)
{
    if (notifyAspectSafely<"FreeSpinsHandler.showStartFreeSpinsPopup">(completeSignal))
        return;
    if (shouldShowControlPanelWithPopup())
        showControlPanel();
    if (hasStartPopup())
        (_startPopup = getFreeSpinsStartPopup())->showAsync(completeSignal);
    else if (auto screen = slotMainStage()->freeSpinsStartScreen(); screen && screen->isAvailable())
        screen->addClickCallback({completeSignal, &Signal<>::dispatch});
    else
        completeSignal->dispatch();
}

bool FreeSpinsHandlerBase::shouldShowControlPanelWithPopup()
{
    if (auto replaced = safelyReplaced<"FreeSpinsHandler.shouldShowControlPanelWithPopup", bool>())
        return *replaced;
    return true;
}

void FreeSpinsHandlerBase::showControlPanel()
{
    if (!notifyAspectSafely<"FreeSpinsHandler.showControlPanel">())
        slotMainStage()->showControlPanel();
}

bool FreeSpinsHandlerBase::hasStartPopup()
{
    if (auto replaced = safelyReplaced<"FreeSpinsHandler.hasStartPopup", bool>())
        return *replaced;
    return SlotRoomManager::instance->hasClipDefinition(AssetRole::FreeSpinsStartPopup);
}

Ref<FreeSpinsStartPopup> FreeSpinsHandlerBase::getFreeSpinsStartPopup()
{
    if (auto replaced = safelyReplaced<"FreeSpinsHandler.getFreeSpinsStartPopup", Ref<FreeSpinsStartPopup>>())
        return *replaced;
    return make<FreeSpinsStartPopup>();
}

Ref<ITask> FreeSpinsHandlerBase::getAfterFreeSpinsStartPopupTask()
{
    if (auto replaced = safelyReplaced<"FreeSpinsHandlerBase.getAfterFreeSpinsStartPopupTask", Ref<ITask>>(this))
        return *replaced;
    return make<NoOpTask>();
}

void FreeSpinsHandlerBase::onFreeSpinsBegin()
{
    if (notifyAspectSafely<"FreeSpinsHandlerBase.onFreeSpinsBegin">(this))
        return;
    _startPopup = nullptr;
    auto tasks = make<TaskSequence>("FreeSpinsHandlerBase.onFreeSpinsBegin.tasks");
    tasks->appendMethod({this, &FreeSpinsHandlerBase::playFreeSpinsBeginSound});
    tasks->appendAsyncMethod({this, [this](Ref<Signal<>> done) { slotMainStage()->gotoFreeSpinsBegin(done); }});
    tasks->appendMethod({this, &FreeSpinsHandlerBase::stopFreeSpinsIntroAndPlayBackgroundMusic});
    if (freeSpinsData()->spinData)
        tasks->appendMethod({this, &FreeSpinsHandlerBase::processTheFreeSpinsResult});
    else
        tasks->appendMethod({this, &FreeSpinsHandlerBase::callForSpin});
    if (!notifyAspectSafely<"FreeSpinsHandler.onFreeSpinsBegin.after">(tasks))
        runTransition(tasks);
}

void FreeSpinsHandlerBase::playFreeSpinsBeginSound()
{
    if (!notifyAspectSafely<"FreeSpinsHandler.playFreeSpinsBeginSound">())
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::FreeSpinsBegin);
}

// ---- For a player who comes back to them ----

void FreeSpinsHandlerBase::restoreState()
{
    if (notifyAspectSafely<"FreeSpinsHandler.restoreState">())
        return;
    turn([this] { restoreFreeSpinsViewState(); });
    auto tasks = make<TaskSequence>();
    tasks->appendMethod({this, &FreeSpinsHandlerBase::dispatchFreeSpinsContinueBeforeStarting});
    tasks->appendAsyncMethod({this, &FreeSpinsHandlerBase::gotoFreeSpinsContinue});
    tasks->appendMethod({this, &FreeSpinsHandlerBase::continueOrEndFreeSpins});
    runTransition(tasks);
}

void FreeSpinsHandlerBase::restoreFreeSpinsViewState()
{
    if (notifyAspectSafely<"FreeSpinsHandler.restoreFreeSpinsViewState">())
        return;
    playFreeSpinsBackgroundSound(true);
    prepareGameForFreeSpins(false);
    switchReelsToFreeSpins();
    slotMainStage()->freeSpinsMessageArea()->syncWithModel(freeSpinsData(), true);
}

void FreeSpinsHandlerBase::dispatchFreeSpinsContinueBeforeStarting()
{
    if (!notifyAspectSafely<"FreeSpinsHandler.dispatchFreeSpinsContinueBeforeStarting">())
        slotRoomSignals->freeSpinsContinueBeforeStarting()->dispatch();
}

void FreeSpinsHandlerBase::gotoFreeSpinsContinue(Ref<Signal<>> completeSignal)
{
    if (!notifyAspectSafely<"FreeSpinsHandler.gotoFreeSpinsContinue">(completeSignal))
        slotMainStage()->gotoFreeSpinsContinue(completeSignal);
}

// ---- The end ----

void FreeSpinsHandlerBase::completeFreeSpins()
{
    if (!notifyAspectSafely<"FreeSpinsHandler.completeFreeSpins">())
        handleFreeSpinsEndFlow();
}

int FreeSpinsHandlerBase::delayBeforeEndingFreeSpins()
{
    if (auto replaced = safelyReplaced<"FreeSpinsHandler.delayBeforeEndingFreeSpins", int>())
        return *replaced;
    return 300;
}

void FreeSpinsHandlerBase::handleFreeSpinsEndFlow()
{
    if (notifyAspectSafely<"FreeSpinsHandler.handleFreeSpinsEndFlow">())
        return;
    // A spin may be asked for while the end is due, or under way.
    auto data = freeSpinsData();
    if (!data || std::exchange(_endedFreeSpins, data) == data)
        return;

    if (auto area = slotMainStage()->freeSpinsMessageArea(); area->isTickupRunning())
        area->completeTickup(0.25);
    bool hasFanfare = bool(SlotSoundPlayer::instance()->playSound(SlotSoundRole::FreeSpinsEndPopup));
    stopBackgroundSound(hasFanfare ? 0.5 : 3);
    endFreeSpinFeature();
}

void FreeSpinsHandlerBase::endFreeSpinFeature()
{
    if (notifyAspectSafely<"FreeSpinsHandlerBase.endFreeSpinFeature">(this))
        return;
    auto tasks = make<TaskSequence>("FreeSpinsHandlerBase.endFreeSpinFeature.tasks");
    turn([&] { tasks->appendTask(createFreeSpinsEndPopup()); });
    tasks->appendMethod({this, &FreeSpinsHandlerBase::prepareGameForMainGame});
    tasks->appendMethod({this, &FreeSpinsHandlerBase::playFreeSpinsEndTransitionSound});
    tasks->appendAsyncMethod({this, &FreeSpinsHandlerBase::beforePlayingEndTransition});
    tasks->appendAsyncMethod({this, [this](Ref<Signal<>> done) { slotMainStage()->gotoFreeSpinsEnd(done); }});
    tasks->appendMethod({this, &FreeSpinsHandlerBase::onFreeSpinEndTransitionComplete});
    if (!notifyAspectSafely<"FreeSpinsHandler.endFreeSpinFeature,after">(tasks))
        runTransition(tasks);
}

Ref<ITask> FreeSpinsHandlerBase::createFreeSpinsEndPopup()
{
    if (auto replaced = safelyReplaced<"FreeSpinsHandlerBase.createFreeSpinsEndPopup", Ref<ITask>>(this))
        return *replaced;
    return make<FreeSpinsEndedPopup>(roomState()->freeSpinsData);
}

void FreeSpinsHandlerBase::prepareGameForMainGame()
{
    if (notifyAspectSafely<"FreeSpinsHandler.prepareGameForMainGame">())
        return;
    changeReelStripesToMainGame();
    slotMainStage()->beforeReturningToRegularSpinMode()->addOnce(
        {this, &FreeSpinsHandlerBase::beforeReturningToRegularSpinMode});
}

void FreeSpinsHandlerBase::changeReelStripesToMainGame()
{
    if (!notifyAspectSafely<"FreeSpinsHandler.changeReelStripesToMainGame">())
        slotReelsManager->getSlotReelView()->changeStrips(SlotRoomManager::instance->getReelStripes("MainGame"));
}

void FreeSpinsHandlerBase::playFreeSpinsEndTransitionSound()
{
    if (!notifyAspectSafely<"FreeSpinsHandler.playFreeSpinsEndTransitionSound">())
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::FreeSpinsEndTransition);
}

void FreeSpinsHandlerBase::beforePlayingEndTransition(Ref<Signal<>> completeSignal)
{
    if (notifyAspectSafely<"FreeSpinsHandler.beforePlayingEndTransition">(completeSignal))
        return;
    if (shouldFadeOutSlotControlPanel())
        fadeOutSlotControlPanel();
    completeSignal->dispatch();
}

void FreeSpinsHandlerBase::beforeReturningToRegularSpinMode()
{
    if (notifyAspectSafely<"FreeSpinsHandler.beforeReturningToRegularSpinMode">())
        return;
    try {
        slotReelsManager->clearPreviousWinAnimations();
    } catch (const std::exception& exception) {
        DebugMessagePopup::logAndShow(logger, "Could not clear Previous Win Animations", Error::from(exception));
    }
    slotReelsManager->refreshCurrentSpinResult(regularSpinResult());
    slotMainStage()->slotMessageArea()->messagesHelper()->setFreeSpinsEndedMessage();
    // First, so that the panel shows the bet that the next spin takes.
    NewTotalBetManager::instance->restoreTotalBet();
    slotMainStage()->betControlPanel()->updateFromModel();
}

void FreeSpinsHandlerBase::onFreeSpinEndTransitionComplete()
{
    if (notifyAspectSafely<"FreeSpinsHandler.onFreeSpinEndTransitionComplete">())
        return;
    roomState()->freeSpinsData = nullptr;
    invokeLaterInRoom({this, [] { SlotRoomManager::instance->onBackFromFreeSpins(); }}, 250);
    userPm->updateUserBalanceFromServer();
    stopBackgroundSound(0.5);
    if (auto ledPanel = slotMainStage()->ledPanelView())
        ledPanel->startIdle();
    beforeReturningToRegularSpinMode();
}
