/*
 * Plays the free spins as a loop: each result becomes one task sequence, whose last step either
 * requests the next spin or starts the end of the free spins. The start of a spin cuts short a
 * sequence that is still running and then shows the final amounts at once. _spinResultSequence
 * holds that sequence, and _countersTimeout the pending guess of the spin counters, which
 * showCounters cancels. Most steps call notifyAspect first: a hook that takes over replaces the
 * built-in code, including whatever would have moved the flow on.
 */
#include "v00/ui/slot/flow/FreeSpinsHandlerBase.h"

#include "GameProperties.h"
#include "Platform.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/RoomState.h"
#include "data/slot/FreeSpinsData.h"
#include "pm/UserPm.h"
#include "services/slot/messages/SpinRefusedMessage.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/controls/FreeSpinsMessageAreaAbstract.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/leaderboards/SlotRoomLeaderboardPm.h"
#include "v00/ui/slot/reels/painters/WinDisplayHelper.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"
#include "v00/ui/slot/win/WinningResultDisplayManager.h"

void FreeSpinsHandlerBase::destroy()
{
    // The handler of a newly opened room may have registered itself through iocInit before this
    // one is destroyed, so the entry is cleared only if it is still this handler's own.
    if (instance == this)
        instance = nullptr;
    freeSpinsIntroductionSound = DestroyUtils::destroy(freeSpinsIntroductionSound);
    stop();
}

void FreeSpinsHandlerBase::stop()
{
    // Each field is emptied before its object is destroyed, so that code run by the destruction
    // finds null and can't use or destroy the same object again.
    destroySafely(std::exchange(_spinResultSequence, nullptr), "_spinResultSequence");
    destroySafely(std::exchange(introTask, nullptr), "introTask");
    destroySafely(std::exchange(_startPopup, nullptr), "_startPopup");
    destroySafely(std::exchange(_transition, nullptr), "_transition");
    _countersTimeout = clearTimeoutInRoom(_countersTimeout);
    TimeoutHelper::clearTimeoutById(_nextSpinTimer);
}

// ---- The start of a spin ----

void FreeSpinsHandlerBase::clearCurrentResultFlow()
{
    if (notifyAspect<"FreeSpinsHandler.clearCurrentResultFlow">())
        return;
    // Taking the sequence out of the field first means that a call made during the cancelling
    // finds null and returns. A sequence that has reached continueOrEndFreeSpins has already left
    // the field, so a completed display is neither cancelled nor followed by showFinalAmounts.
    auto sequence = std::exchange(_spinResultSequence, nullptr);
    if (!sequence || !sequence->isRunning())
        return;
    // The cancelling comes first, because a step that is still counting up could otherwise
    // overwrite the final amounts.
    turn([&] { sequence->cancel(); });
    turn([this] { showFinalAmounts(); });
}

// The steps that show the win may have been cancelled.
void FreeSpinsHandlerBase::showFinalAmounts()
{
    // Without free spins data there is no win to show, but the balance is still brought up to
    // date.
    if (freeSpinsData())
        slotMainStage()->freeSpinsMessageArea()->showWin(freeSpinsData());
    userPm->updateVisualBalanceFromModel();
}

void FreeSpinsHandlerBase::beforeSpinStarting(Ref<Signal<>> completeSignal)
{
    // A hook that takes over must dispatch completeSignal itself, or the spin that waits for it
    // doesn't start.
    if (!notifyAspect<"FreeSpinsHandlerBase.beforeSpinStarting">(this, completeSignal))
        completeSignal->dispatch();
}

void FreeSpinsHandlerBase::onSpinStarted()
{
    if (notifyAspect<"FreeSpinsHandler.onSpinStarted">())
        return;
    auto data = freeSpinsData();
    // A spin that doesn't use up the remaining count gets no guess, so the counters stay as they
    // are until showCounters is next called.
    if (!data->shouldDeductSpinsRemaining())
        return;
    int delay = GameProperties::getPlatform()->isCanvasOrWindows() ? 500 : 0;
    // Both arguments are worked out now, not when the timer fires. With 10 spins left and 0
    // played, the display changes to 9 and 1, while this method leaves the data at 10 and 0.
    _countersTimeout = invokeLaterInRoom(
        {this, &FreeSpinsHandlerBase::showCounters, data->spinsRemaining - 1, data->totalSpinsPlayed + 1}, delay);
}

void FreeSpinsHandlerBase::showCounters(int spinsRemaining, int totalSpinsPlayed)
{
    // The values guessed at the start of the spin must not replace those of the server.
    _countersTimeout = clearTimeoutInRoom(_countersTimeout);
    slotMainStage()->freeSpinsMessageArea()->updateFreeSpinCounters(spinsRemaining, totalSpinsPlayed);
}

void FreeSpinsHandlerBase::onSpinRefused(Ref<SpinRefusedMessage>)
{
    // onSpinStarted changes the display but not the data, so showing the data again takes the
    // guess back, for example from 9 and 1 to 10 and 0. A guess that still waits for its timer is
    // cancelled on the way.
    if (roomState()->isFreeSpinsEnabled())
        updateSpinsLeftLabel();
}

// ---- The result of a spin ----

void FreeSpinsHandlerBase::onSpinEnded()
{
    if (notifyAspect<"FreeSpinsHandler.onSpinEnded">())
        return;
    if (shouldPlayFreeSpinsIntroduction())
        playFreeSpinsIntroduction();
    else
        processTheFreeSpinsResult();
}

void FreeSpinsHandlerBase::processTheFreeSpinsResult()
{
    if (notifyAspect<"FreeSpinsHandler.processTheFreeSpinsResult.start">())
        return;
    // Both parts are built before any step runs. A hook that takes over up to the creation of the
    // sequence ends the method with no new sequence in the field, and must bring the flow to
    // continueOrEndFreeSpins itself.
    auto nonCancellable = buildSteps({this, &FreeSpinsHandlerBase::createNonCancellableTasks});
    if (notifyAspect<"FreeSpinsHandler.nonCancellableTasks">(nonCancellable))
        return;

    Ref<TaskSequence> show;
    if (isWinningSpin()) {
        show = buildSteps({this, &FreeSpinsHandlerBase::createWinTaskSequence});
        if (notifyAspect<"FreeSpinsHandler.createWinTaskSequence">(show))
            return;
    } else {
        show = buildSteps({this, &FreeSpinsHandlerBase::createNoWinTaskSequence});
        if (notifyAspect<"FreeSpinsHandler.createNoWinTaskSequence">(show))
            return;
    }

    // The field lets clearCurrentResultFlow cancel the sequence and stop() destroy it. The code
    // below uses the local reference, because the last step clears the field while the sequence is
    // still running.
    auto sequence = _spinResultSequence = make<TaskSequence>("FreeSpinsHandlerBase.spinResultSequence");
    // The last step keeps the free spins going, so a display step that fails must not prevent it
    // from being reached.
    sequence->setSkipsFailures(true);
    sequence->appendMethod({this, &FreeSpinsHandlerBase::disableSpinButton});
    sequence->appendTask(nonCancellable);
    sequence->appendTask(show);
    sequence->appendDelay(delayBeforeNextFreeSpinCall());
    // The steps of the show may have enabled the button so that a click can end the display. It is
    // disabled again before the next spin is requested.
    sequence->appendMethod({this, &FreeSpinsHandlerBase::disableSpinButton});
    sequence->appendMethod({this, &FreeSpinsHandlerBase::continueOrEndFreeSpins});
    // A hook that takes over here receives the complete sequence and has to execute it itself.
    if (!notifyAspect<"FreeSpinsHandler.spinResultSequence">(sequence))
        sequence->execute();
}

Ref<TaskSequence> FreeSpinsHandlerBase::createNonCancellableTasks()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandlerBase.createNonCancellableTasks", Ref<TaskSequence>>(this))
        return *replaced;
    // An empty sequence rather than null, because processTheFreeSpinsResult appends it without a
    // check.
    return make<TaskSequence>();
}

bool FreeSpinsHandlerBase::isWinningSpin()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandler.isWinningSpin", bool>())
        return *replaced;
    return freeSpinResult()->hasPayout();
}

Ref<TaskSequence> FreeSpinsHandlerBase::createWinTaskSequence()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandlerBase.createWinTaskSequence", Ref<TaskSequence>>(this))
        return *replaced;
    // There is no default display of a win. A hook that returns a sequence can stand in for the
    // override; without either, this throws.
    throw notOverridden("createWinTaskSequence");
}

Ref<TaskSequence> FreeSpinsHandlerBase::createNoWinTaskSequence()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandlerBase.createNoWinTaskSequence", Ref<TaskSequence>>(this))
        return *replaced;
    throw notOverridden("createNoWinTaskSequence");
}

int FreeSpinsHandlerBase::delayBeforeNextFreeSpinCall()
{
    // The 100 milliseconds apply only if the hook supplies no value; a supplied 0 stays 0.
    return notifyAspect<"FreeSpinsHandlerBase.delayBeforeNextFreeSpinCall", int>(this).value_or(100);
}

void FreeSpinsHandlerBase::continueOrEndFreeSpins()
{
    // This is the last step of the sequence. The next spin must not treat it as cut short.
    _spinResultSequence = nullptr;
    // The field is already cleared here, so a hook that takes over can't leave a finished sequence
    // in it.
    if (notifyAspect<"FreeSpinsHandler.continueOrEndFreeSpins">())
        return;
    disableSpinButton();
    // The check comes after the show and its delay, so the win of the last spin is displayed
    // before the end begins.
    if (slotPm->roomState()->freeSpinsData->isFinished())
        invokeLaterInRoom({this, &FreeSpinsHandlerBase::handleFreeSpinsEndFlow}, delayBeforeEndingFreeSpins());
    else
        callForSpin();
}

void FreeSpinsHandlerBase::callForSpin()
{
    // isPostponed is asked first and is given this method: a postponed call neither reaches the
    // hook nor sends a spin request.
    if (!isPostponed({this, &FreeSpinsHandlerBase::callForSpin}) && !notifyAspect<"FreeSpinsHandler.callForSpin">())
        slotRoomSignals->spinRequest()->dispatch();
}

// ---- Steps for the sequences ----

Ref<WinDisplayHelper> FreeSpinsHandlerBase::createWinDisplayHelper(Ref<SpinResult> spinResult)
{
    if (auto replaced =
            notifyAspect<"FreeSpinsHandlerBase.createWinDisplayHelper", Ref<WinDisplayHelper>>(this, spinResult))
        return *replaced;
    return make<WinDisplayHelper>(slotReelsManager, slotPm, spinResult ? spinResult : currentSpinResult());
}

void FreeSpinsHandlerBase::updateSlotViewsWithWinAmount(bool shouldPlayTickupSound, double targetAmount)
{
    if (notifyAspect<"FreeSpinsHandler.updateSlotViewsWithWinAmount">(this, shouldPlayTickupSound, targetAmount))
        return;
    // Must be set before tickupMessageAreaWinAmount, which reads it to decide whether to listen to
    // the count.
    _shouldPlayTickupSound = shouldPlayTickupSound;
    updateContestVisualData();
    tickupMessageAreaWinAmount(targetAmount);
    showCounters(freeSpinsData()->spinsRemaining, freeSpinsData()->totalSpinsPlayed);
}

void FreeSpinsHandlerBase::tickupMessageAreaWinAmount(double targetAmount)
{
    if (notifyAspect<"FreeSpinsHandler.tickupMessageAreaWinAmount">(this, targetAmount))
        return;
    auto area = slotMainStage()->freeSpinsMessageArea();
    // While a count is running, the listeners of an earlier call may still be waiting. A second
    // pair would start the loop and play the end sound twice. If the flag is off,
    // onMessageAreaWinTickupEnded isn't registered either, so the balance count that it starts is
    // left out too.
    if (_shouldPlayTickupSound && !area->isTickupRunning()) {
        // Registered before tickupWinAmount, so that a start signalled at once isn't missed.
        // addOnce removes each listener after one call, so the pairs of successive wins don't pile
        // up.
        area->tickupStarted()->addOnce(this, &FreeSpinsHandlerBase::onMessageAreaWinTickupStarted);
        area->tickupEnded()->addOnce(this, &FreeSpinsHandlerBase::onMessageAreaWinTickupEnded);
    }
    area->tickupWinAmount(freeSpinsData(), winTickupDuration(), targetAmount);
}

double FreeSpinsHandlerBase::winTickupDuration()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandlerBase.winTickupDuration", double>(this))
        return *replaced;
    throw notOverridden("winTickupDuration");
}

void FreeSpinsHandlerBase::onMessageAreaWinTickupStarted(double tickupDuration)
{
    // The loop plays until onMessageAreaWinTickupEnded stops it, so the two listeners belong
    // together. The duration matters only to the hook.
    if (!notifyAspect<"FreeSpinsHandler.onMessageAreaWinTickupStarted">(this, tickupDuration))
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::FreeSpinsTickupLoop, false, 0, 9999999);
}

void FreeSpinsHandlerBase::onMessageAreaWinTickupEnded()
{
    if (notifyAspect<"FreeSpinsHandler.onMessageAreaWinTickupEnded">())
        return;
    // The loop gives way to the closing sound, and the balance starts to count only after the
    // message area has finished.
    SlotSoundPlayer::instance()->stopSound(SlotSoundRole::FreeSpinsTickupLoop, 0.15);
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::FreeSpinsTickupEnd);
    playUserBalanceViewTickup();
}

void FreeSpinsHandlerBase::playUserBalanceViewTickup()
{
    if (!notifyAspect<"FreeSpinsHandler.playUserBalanceViewTickup">())
        SlotRoomManagerUtils::playUserBalanceViewTickup(0.75);
}

void FreeSpinsHandlerBase::updateContestVisualData()
{
    if (!notifyAspect<"FreeSpinsHandler.updateContestVisualData">())
        leaderboardPm->visuallyUpdateAppUserData();
}

void FreeSpinsHandlerBase::updateSpinsLeftLabel()
{
    if (!notifyAspect<"FreeSpinsHandler.updateSpinsLeftLabel">())
        showCounters(freeSpinsData()->spinsRemaining, freeSpinsData()->totalSpinsPlayed);
}

Ref<ITask> FreeSpinsHandlerBase::createFullReelWin()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandlerBase.createFullReelWin", Ref<ITask>>(this))
        return *replaced;
    // A task that does nothing, rather than null, can be put into a sequence like any other.
    return make<NoOpTask>();
}

void FreeSpinsHandlerBase::playAnimatedFeature(
    Ref<Signal<>> completeSignal, Ref<SpinResultFeature> feature, bool centered, Text soundRole, bool isWin)
{
    if (notifyAspect<"FreeSpinsHandlerBase.playAnimatedFeature">(
            this, completeSignal, feature, centered, soundRole, isWin))
        return;
    // The sound, the painter and the complete signal are all added before getSequence() is called
    // for playing. A hook that takes over must see to it that completeSignal is dispatched.
    auto display = createWinDisplayHelper();
    display->installSoundPlayback(soundRole, isWin);
    display->installAnimatedPainter(feature, centered);
    display->addCompleteSignal(completeSignal);
    winDisplayManager->play(display->getSequence());
}

void FreeSpinsHandlerBase::enableSpinButton()
{
    if (!notifyAspect<"FreeSpinsHandler.enableSpinButton">())
        slotMainStage()->spinButton()->setEnabled(true);
}

void FreeSpinsHandlerBase::disableSpinButton()
{
    if (!notifyAspect<"FreeSpinsHandler.disableSpinButton">())
        slotMainStage()->spinButton()->setEnabled(false);
}

// ---- The music ----

void FreeSpinsHandlerBase::playFreeSpinsIntroMusicIfPossible()
{
    if (notifyAspect<"FreeSpinsHandler.playFreeSpinsIntroMusicIfPossible">())
        return;
    SlotRoomManagerUtils::forceStopGameBackgroundSounds();
    freeSpinsIntroductionSound = SlotSoundPlayer::instance()->getSound(SlotSoundRole::FreeSpinsIntroduction);
    // If there is no introduction sound, the background music starts at once and the field stays
    // null. stopFreeSpinsIntroAndPlayBackgroundMusic then does nothing, so the music isn't started
    // a second time.
    if (freeSpinsIntroductionSound)
        freeSpinsIntroductionSound->playInfinitely();
    else
        playFreeSpinsBackgroundSound();
}

void FreeSpinsHandlerBase::stopFreeSpinsIntroAndPlayBackgroundMusic()
{
    if (notifyAspect<"FreeSpinsHandler.stopFreeSpinsIntroAndPlayBackgroundMusic">())
        return;
    // Only if the introduction was playing does the background music still have to start. Emptying
    // the field makes a repeated call do nothing.
    if (auto introduction = std::exchange(freeSpinsIntroductionSound, nullptr)) {
        introduction->stop(0.5);
        playFreeSpinsBackgroundSound();
    }
}

void FreeSpinsHandlerBase::playFreeSpinsBackgroundSound(bool onRestore)
{
    // onRestore only informs the hook. The sound is kept in the field because its role can be
    // replaced, and stopBackgroundSound can't find it under the usual role then.
    if (!notifyAspect<"FreeSpinsHandler.playFreeSpinsBackgroundSound">(onRestore))
        freeSpinsBackgroundSound = SlotSoundPlayer::instance()->playSoundInfinitely(freeSpinsBackgroundSoundRoleName());
}

Text FreeSpinsHandlerBase::freeSpinsBackgroundSoundRoleName()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandler.freeSpinsBackgroundSoundRoleName", Text>())
        return *replaced;
    return SlotSoundRole::FreeSpinsBackground;
}

void FreeSpinsHandlerBase::stopBackgroundSound(double fadeOutSeconds)
{
    if (notifyAspect<"FreeSpinsHandler.onFreeSpinEndTransitionComplete">(fadeOutSeconds))
        return;
    // The usual role is looked up first. If it yields no sound, the one kept in the field is
    // stopped, which covers a replaced role.
    if (auto usual = SlotSoundPlayer::instance()->getSound(SlotSoundRole::FreeSpinsBackground))
        usual->stop(0.5);
    else if (auto own = std::exchange(freeSpinsBackgroundSound, nullptr))
        own->stop(fadeOutSeconds);
}

// ---- The current state ----

Ref<ISlotMainStage> FreeSpinsHandlerBase::slotMainStage()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandlerBase.slotMainStage", Ref<ISlotMainStage>>(this))
        return *replaced;
    return SlotRoomManager::instance->slotMainStage();
}

Ref<RoomState> FreeSpinsHandlerBase::roomState()
{
    // freeSpinsData and regularSpinResult start from this getter, and freeSpinResult from
    // freeSpinsData, so a replaced room state reaches all three unless they are replaced
    // themselves.
    if (auto replaced = notifyAspect<"FreeSpinsHandlerBase.roomState", Ref<RoomState>>(this))
        return *replaced;
    return slotPm->roomState();
}

Ref<FreeSpinsData> FreeSpinsHandlerBase::freeSpinsData()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandlerBase.freeSpinsData", Ref<FreeSpinsData>>(this))
        return *replaced;
    // showFinalAmounts allows for null, but onSpinStarted and freeSpinResult use the data
    // unchecked, so they may run only while the room has free spins data.
    return roomState()->freeSpinsData;
}

Ref<SpinResult> FreeSpinsHandlerBase::freeSpinResult()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandlerBase.freeSpinResult", Ref<SpinResult>>(this))
        return *replaced;
    return freeSpinsData()->spinData->spinResult;
}

Ref<SpinResult> FreeSpinsHandlerBase::regularSpinResult()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandlerBase.regularSpinResult", Ref<SpinResult>>(this))
        return *replaced;
    // This is the room's own spinData. freeSpinResult reads the one inside freeSpinsData, so both
    // results are available side by side.
    return roomState()->spinData->spinResult;
}
