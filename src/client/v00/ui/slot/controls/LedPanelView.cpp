/*
 * Runs the display above the reels, where the logo, a timed idle animation and the win animations
 * take turns. processClip builds the clips and subscribes to the room's first appearance, which
 * starts the idle timer, and to the start of each spin. A win is built as a task sequence that the
 * caller executes. onSpinStarting later ends it and decides from boxState and tickupState what
 * still has to close, count or leave. duringWin holds back the idle animation, and duringIdle
 * protects a playing one from a reset to the static logo.
 */
#include "v00/ui/slot/controls/LedPanelView.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/tweens/TweenUtils.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "data/slot/WinScale.h"
#include "platform/clock/Clock.h"
#include "runtime/Retire.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

// The delay before the next attempt to play an idle animation that wasn't due or had to wait.
static constexpr int kLookAgainAfterMs = 5000;

void LedPanelView::processClip(Ref<RaraClip> mainContainer)
{
    ledPanelHolder = as<Container>(mainContainer->fish("ledPanelHolder"));
    if (!ledPanelHolder)
        return;
    if (ledPanelHolder->scaleX() != 1 || ledPanelHolder->scaleY() != 1)
        DebugMessagePopup::showSmallPopup("ledPanelHolder must bet at 100%");

    auto room = SlotRoomManager::instance;
    ledPanel = GuiUtils::createClip("com.orvanta.rooms.LedPanel");
    configuration = GuiUtils::createClip("com.orvanta.wins.WinConfiguration_Portrait")
                        ->getClientProperty("json_properties")
                        .as<MapBase>();
    // configured returns NaN until both ledPanel and configuration exist, so this read has to
    // follow their creation.
    timeBetweenIdleAnimations = configured("timeBetweenIdleAnimations");
    slotLedPanelHolder = ledPanel->fishRaraClip("slotLedPanelHolder");
    _slotLedPanel = GuiUtils::createClip("com.orvanta." + room->roomServiceName().toLower() + ".SlotLedPanel");
    GuiUtils::removeAllAndSet(slotLedPanelHolder, _slotLedPanel);
    GuiUtils::removeAllAndSet(ledPanelHolder, ledPanel);
    // tickupHolder isn't assigned yet, so the hideTickupHolder call inside does nothing here. That
    // is why the holder is hidden again at the end of this method.
    showStaticLogo();
    room->slotReelsManager()->slotSpinTaskStarting()->add(this, &LedPanelView::onSpinStarting);
    room->signals()->slotRoomAddedToStage()->addOnce(this, &LedPanelView::onRoomShown);

    tickupHolder = ledPanel->fishRaraClip("tickupHolder");
    // Without this clip, the ticker and both boxes stay null, and boxState and tickupState stay
    // NONE. Big wins then play without a count, and the next spin goes straight back to the static
    // logo.
    if (!tickupHolder)
        return;
    winAmountLabel = as<ITextField>(tickupHolder->fishSmartTextField("winAmountLabel"));
    winAmountTicker = TickupHelper::fromTextField(winAmountLabel.object());
    topBox = ledPanel->fishRaraClip("topBox");
    bottomBox = ledPanel->fishRaraClip("bottomBox");
    hideTickupHolder();
}

void LedPanelView::destroy()
{
    if (!ledPanel)
        return;
    DestroyUtils::destroyAll(arrayOf(winTask, closeBoxTask, winAmountTicker));
    retire(this);
}

double LedPanelView::configured(Text key) const
{
    // NaN stands for "not defined". It makes the comparison in startIdle false, and
    // startBigWinCount replaces it with 0.
    return ledPanel && configuration && configuration->hasKey(key) ? configuration->valueOf(key).toNumber() : NaN;
}

// ---- The logo ----

void LedPanelView::showStaticLogo()
{
    slotLedPanelHolder->setVisible(true);
    hideTickupHolder();
    // A running idle animation is left alone, because jumping to "#Static" would cut it off.
    if (!duringIdle)
        _slotLedPanel->gotoAndStop("#Static");
}

void LedPanelView::playInPlaceOfLogo(Text label)
{
    if (!ledPanel)
        return;
    // The holder is only hidden, so the logo clip stays in place and can be revealed again.
    slotLedPanelHolder->setVisible(false);
    ledPanel->gotoAndPlay(label);
}

void LedPanelView::returnToSlotFrameLabel()
{
    if (ledPanel)
        ledPanel->gotoAndStop("#Slot");
}

void LedPanelView::returnToSlotFrameLabelAndRevealSlotLedPanel()
{
    returnToSlotFrameLabel();
    if (ledPanel)
        slotLedPanelHolder->setVisible(true);
}

void LedPanelView::onRoomShown()
{
    // The configured value is in seconds and the timeout takes milliseconds, so 2.5 becomes 2500.
    startIdleTimeout = invokeLaterInRoom(
        {this, &LedPanelView::startIdle}, toInt32(configured("delayBeforeFirstIdleAnimation") * 1000));
}

void LedPanelView::startIdle()
{
    if (!ledPanel)
        return;
    // The method is public and may be called while its own timer is pending. Without this, such a
    // call would start a second chain of timers beside the first.
    clearTimeoutInRoom(startIdleTimeout);
    // The start value -999999 makes the first animation count as about 1000 seconds overdue. If
    // the interval is NaN, the result is false each time, so the panel keeps looking every 5
    // seconds without playing.
    bool isDue = (Clock::the().milliseconds() - double(lastIdleTime)) / 1000 > timeBetweenIdleAnimations;
    // A win or a postponement only defers the animation. lastIdleTime stays unchanged, so the next
    // look, 5 seconds later, still finds it due.
    bool plays = isDue && !duringWin && !_postponeAnimation;
    if (plays)
        playIdleAnimation();
    // A delay of 0 would cause an endless loop.
    int wait = plays ? std::max(toInt32(timeBetweenIdleAnimations * 1000), 1) : kLookAgainAfterMs;
    startIdleTimeout = invokeLaterInRoom({this, &LedPanelView::startIdle}, wait);
}

void LedPanelView::playIdleAnimation()
{
    duringIdle = true;
    returnToSlotFrameLabelAndRevealSlotLedPanel();
    ClipUtils::gotoAndPlay(_slotLedPanel, "#IdleAnimation", {this, [this] { duringIdle = false; }});
    // Taken when the animation starts, so the configured interval includes the animation's own
    // length.
    lastIdleTime = Clock::the().milliseconds();
}

// ---- Wins ----

double LedPanelView::getTickupDurationForWinScale(Ref<WinScale> winScale) const
{
    // A scale named "Big" reads the key "tickupDuration_BigWin".
    return configured("tickupDuration_" + winScale->name() + "Win");
}

void LedPanelView::playHookedAnimation(Ref<WinScale> winScale)
{
    // No spin supplies an amount here, so a fixed one is used, and the task is executed at once.
    getWinAnimationTaskByWinScale(winScale, 50000)->execute();
}

Ref<ITask> LedPanelView::getWinAnimationTaskByWinScale(Ref<WinScale> winScale, double winAmount)
{
    if (!ledPanel)
        return make<NoOpTask>();
    if (winAmountLabel)
        winAmountLabel->setText("");
    // Building the task already changes state, before the caller executes it. With this flag
    // cleared, the next showStaticLogo resets the logo clip even if the win interrupted an idle
    // animation.
    duringIdle = false;
    // Has to be set before the steps are appended, because appendSmallWin binds the value while
    // building. The big win's count reads it only when it runs.
    lastWinAmount = winAmount;
    // A hide still pending from the previous spin's fast count would otherwise play the holder's
    // "#Out" during this win.
    hideTickupTimeout = clearTimeoutInRoom(hideTickupTimeout);

    winTask = make<TaskSequence>();
    winTask->appendMethod({this, &LedPanelView::beginWin});
    if (winScale->isBigOrAbove())
        appendBigWin(winScale);
    else
        appendSmallWin(winScale);
    return winTask;
}

void LedPanelView::beginWin()
{
    slotLedPanelHolder->setVisible(false);
    hideTickupHolder();
    // Stays set after the win's animation has ended. Only the next spin clears it, so no idle
    // animation replaces a win that is still on display.
    duringWin = true;
}

void LedPanelView::appendSmallWin(Ref<WinScale> winScale)
{
    // Of the smaller wins, only this scale shows the amount. It leaves tickupState at VISIBLE, for
    // which the next spin hides the holder at once, without an "#Out" animation.
    if (winScale == WinScale::MediumPlus)
        winTask->appendMethod({this, &LedPanelView::showTickupHolder});
    if (winAmountTicker)
        winTask->appendMethod({winAmountTicker, &TickupHelper::clearAndSetValue, lastWinAmount});
    winTask->appendClipPlay(ledPanel, "#" + winScale->name() + "Win");
}

void LedPanelView::appendBigWin(Ref<WinScale> winScale)
{
    bigWinMc = GuiUtils::createClip("com.orvanta.rooms.ledpanel." + winScale->name() + "Win");
    duringTickupHolderOut = false;
    winTask->appendMethod({this, &LedPanelView::clearForBigWin});
    if (tickupHolder) {
        // The count is started before the boxes open, so the number is already running while they
        // move in.
        winTask->appendMethod({this, &LedPanelView::startBigWinCount, getTickupDurationForWinScale(winScale)});
        winTask->appendTask(createOpenBoxesTask());
        winTask->appendMethod({this, [this] { boxState = BoxState::OPENED; }});
    }
    winTask->appendMethod({this, &LedPanelView::showBigWinClip});
    winTask->appendClipPlay(bigWinMc, "#PlayWin");
}

void LedPanelView::clearForBigWin()
{
    returnToSlotFrameLabel();
    if (auto idleLayer = ledPanel->fish("idleLayer"))
        TweenUtils::tweenToDispose(idleLayer, 0.2);
}

void LedPanelView::startBigWinCount(double seconds)
{
    // A closing left over from the last spin would otherwise complete later and set boxState to
    // CLOSED while the boxes are opening.
    closeBoxTask = DestroyUtils::destroy(closeBoxTask);
    // RUNNING implies that a ticker exists. tickupFast relies on this, as it uses the ticker
    // without a test.
    tickupState = winAmountTicker ? TickupState::RUNNING : TickupState::SHOWN;
    if (!winAmountTicker)
        return;
    winAmountTicker->setValue(0);
    winAmountTicker->tickup(
        lastWinAmount, std::isnan(seconds) ? 0 : seconds, {this, [this] { tickupState = TickupState::SHOWN; }});
}

Ref<ITask> LedPanelView::createOpenBoxesTask()
{
    auto together = make<TaskRace>();
    together->appendMethod({this, [this] { boxState = BoxState::OPENING; }});
    // beginWin has hidden the holder, so it must be made visible before its "#In" can be seen.
    together->appendMethod(GuiUtils::showObjectFunction(tickupHolder));
    for (auto& part : {topBox, bottomBox, tickupHolder})
        together->appendClipPlay(part, "#In");
    return together;
}

void LedPanelView::showBigWinClip()
{
    // The frame is changed first, so that "bigWinsHolder" is looked up on the frame for big wins.
    ledPanel->gotoAndStop("#BigWins");
    GuiUtils::removeAllAndSet(as<Container>(ledPanel->getChildByName("bigWinsHolder")), bigWinMc);
}

// ---- The next spin ----

void LedPanelView::onSpinStarting()
{
    auto state = SlotRoomManager::instance->currentRoomState();
    auto lastSpin = state ? state->getCurrentSpinData() : nullptr;
    bool isRespin = lastSpin && lastSpin->respinRequired;

    // Ends the win before anything is closed, so that none of its remaining steps can reopen the
    // boxes or show the win clip.
    winTask = DestroyUtils::destroy(winTask);
    returnToSlotFrameLabel();
    if (boxState == BoxState::OPENING || boxState == BoxState::OPENED)
        closeBoxes();
    // This changes the state to RUNNING_FAST, for which no branch below applies unless a respin is
    // due. The amount then stays until the timeout from tickupFast plays the holder out.
    if (tickupState == TickupState::RUNNING)
        tickupFast();
    if (isRespin) {
        playInPlaceOfLogo("#Respin");
        // Also cancels the timeout that tickupFast may have set a moment ago, so the holder
        // doesn't animate over the respin display.
        cancelTickup();
    } else if (tickupState == TickupState::SHOWN) {
        playTickupHolderOut();
    } else if (tickupState != TickupState::RUNNING_FAST) {
        showStaticLogo();
    }
    duringWin = false;
}

void LedPanelView::closeBoxes()
{
    // CLOSING doesn't match the test in onSpinStarting, so another spin doesn't restart a closing
    // that is under way.
    boxState = BoxState::CLOSING;
    closeBoxTask = make<TaskRace>();
    closeBoxTask->appendClipPlay(topBox, "#Out");
    closeBoxTask->appendClipPlay(bottomBox, "#Out");
    closeBoxTask->getCompleteSignal()->addOnce(this, [this] { boxState = BoxState::CLOSED; });
    closeBoxTask->execute();
}

void LedPanelView::tickupFast()
{
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::FastTickup);
    winAmountTicker->tickup(lastWinAmount, 0.2);
    // The count takes 0.2 seconds, which leaves the full amount readable for about 0.8 seconds.
    hideTickupTimeout = invokeLaterInRoom({this, &LedPanelView::playTickupHolderOut}, 1000);
    tickupState = TickupState::RUNNING_FAST;
}

void LedPanelView::cancelTickup()
{
    hideTickupTimeout = clearTimeoutInRoom(hideTickupTimeout);
    hideTickupHolder();
    if (winAmountTicker)
        winAmountTicker->clearAndSetValue(0);
}

void LedPanelView::showTickupHolder()
{
    if (!tickupHolder)
        return;
    tickupHolder->setVisible(true);
    tickupState = TickupState::VISIBLE;
}

void LedPanelView::hideTickupHolder()
{
    if (!tickupHolder)
        return;
    tickupHolder->gotoAndStop("#Init");
    tickupHolder->setVisible(false);
    tickupState = TickupState::HIDDEN;
    duringTickupHolderOut = false;
}

void LedPanelView::playTickupHolderOut()
{
    // Ties the callback to this particular exit. hideTickupHolder and appendBigWin clear the flag,
    // and a callback that arrives later then leaves the logo hidden behind the new win.
    duringTickupHolderOut = true;
    ClipUtils::gotoAndPlay(tickupHolder, "#Out", {this, &LedPanelView::onTickupHolderOut});
}

// Also called at the end of a later "#In" animation, if a win has started in between.
void LedPanelView::onTickupHolderOut()
{
    if (duringTickupHolderOut)
        showStaticLogo();
}
