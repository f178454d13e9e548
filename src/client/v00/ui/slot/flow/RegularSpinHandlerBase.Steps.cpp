/*
 * Supplies the single steps from which the display of a spin's result is put together: counting up
 * the win, choosing messages and sounds, and blocking, hijacking or releasing the spin button. The
 * amount shown is the total won so far, and the time it takes to count up comes from a chain of
 * sources that ends in the tables below. Most steps ask an aspect hook first, so the code after
 * that check is only the default. The listener and timers started here can outlive their step,
 * which is why other methods remove or clear them.
 */
#include "v00/ui/slot/flow/RegularSpinHandlerBase.h"

#include "common/gui/GuiUtils.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/NoOpTask.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/Room.h"
#include "data/slot/SpinData.h"
#include "data/slot/WinScale.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/controls/LedPanelView.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotMessageAreaMessagesHelper.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/features/doubleup/DoubleUpPm.h"
#include "v00/ui/slot/reels/painters/WinDisplayHelper.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"

static constinit Log logger(RegularSpinHandlerBase::record);

// How many seconds a win is counted up, by its scale.
static constexpr double kTickupSeconds[] = {0.01, 0.8, 2, 2, 3, 3, 3, 3};
// Both tables are indexed by WinScale::order(), which must stay between 0 and 7; a new scale needs
// an entry in each. They differ only at 2 and 3, where a LED panel counts for 1.7 and 2.5 seconds
// instead of 2 and 2.
static constexpr double kLedPanelTickupSeconds[] = {0.01, 0.8, 1.7, 2.5, 3, 3, 3, 3};

Ref<WinDisplayHelper> RegularSpinHandlerBase::createWinDisplayHelper(Ref<SpinResult> spinResult)
{
    // A null result stands for the current one.
    return make<WinDisplayHelper>(slotReelsManager, slotPm, spinResult ? spinResult : currentSpinResult());
}

// ---- The amount ----

void RegularSpinHandlerBase::tickupSlotViewsWithWinAmount()
{
    if (notifyAspect<"RegularSpinHandlerBase.tickupSlotViewsWithWinAmount">())
        return;
    if (shouldVisuallyUpdateContest())
        updateContestVisualData();
    // The count ends at the total won so far, not at the win of this spin alone.
    double target = calculateWinSoFar(), duration = findWinTickupDuration();
    auto messageArea = slotMainStage()->slotMessageArea();
    if (currentSpinResult()->getLocalProperty("shouldResetTickupBeforeStarting").toBoolean())
        messageArea->resetCurrentWinAmount();
    // Added before the count starts, because the shortest one lasts only 0.01 seconds. If the next
    // spin comes first, clearPreviousSpin removes the listener.
    messageArea->tickupCompleteSignal()->addOnce(this, &RegularSpinHandlerBase::onTickupComplete);
    messageArea->tickupWinAmount(target, duration);
}

void RegularSpinHandlerBase::onTickupComplete()
{
    if (!notifyAspect<"RegularSpinHandlerBase.onTickupComplete">())
        SlotRoomManagerUtils::playUserBalanceViewTickup(1);
}

// The immediate counterpart of tickupSlotViewsWithWinAmount. It sets the amount without counting,
// updates the contests without asking shouldVisuallyUpdateContest, and starts the balance right
// away instead of waiting for the count to end.
void RegularSpinHandlerBase::updateSlotViewsWithWinAmount()
{
    if (notifyAspect<"RegularSpinHandlerBase.updateSlotViewsWithWinAmount">())
        return;
    updateContestVisualData();
    slotMainStage()->slotMessageArea()->setWinAmount(calculateWinSoFar());
    SlotRoomManagerUtils::playUserBalanceViewTickup();
}

double RegularSpinHandlerBase::calculateWinSoFar()
{
    if (auto replaced = notifyAspect<"RegularSpinHandlerBase.calculateWinSoFar", double>(this))
        return *replaced;
    return mainGameSpinData()->winSoFar;
}

bool RegularSpinHandlerBase::isRelative()
{
    if (auto replaced = notifyAspect<"RegularSpinHandlerBase.isRelative", bool>(this))
        return *replaced;
    // False at a spin count of 1, true from 2 on.
    return mainGameSpinData()->spinCount > 1;
}

double RegularSpinHandlerBase::findWinTickupDuration()
{
    if (auto replaced = notifyAspect<"RegularSpinHandlerBase.findWinTickupDuration", double>())
        return *replaced;
    // NaN means that a source has no answer, so a duration of 0 would be accepted. The machine's
    // own sounds take precedence over the generic durations and the tables.
    if (double duration = findTickUpDurationOnSoundDictionary(); !std::isnan(duration))
        return duration;
    if (auto replaced = notifyAspect<"RegularSpinHandlerBase.findWinTickupDuration.beforeGenericLandscape", double>())
        return *replaced;

    auto winScale = currentSpinResult()->getWinScale();
    if (auto room = SlotRoomManager::instance; room->hasGenericWin() && room->room()->isLandscape())
        if (double duration = findGenericTickupDuration(winScale); !std::isnan(duration))
            return duration;
    // Last resort. For a scale of order 2 this gives 1.7 seconds with an initialized LED panel and
    // 2 without.
    return hasLedPanel() ? getCorvalleWinTickupDuration() : kTickupSeconds[winScale->order()];
}

double RegularSpinHandlerBase::findTickUpDurationOnSoundDictionary()
{
    if (auto replaced = notifyAspect<"RegularSpinHandlerBase.findTickUpDurationOnSoundDictionary", double>(this))
        return *replaced;
    // Created on first use and then kept. If the machine has no such clip, the field stays null
    // and the next call looks again.
    if (!_soundDictionary) {
        Text assetName = SlotRoomManager::instance->room()->assetName;
        _soundDictionary =
            GuiUtils::createClipIfExists("com.orvanta." + assetName.toLower() + ".sounds.SoundDictionary");
    }
    // A postfix "x" gives the key "x_win_duration". A missing entry or a missing dictionary yields
    // NaN, which sends the caller to its next source.
    Text key = currentSpinResult()->getWinScale()->propertyPostfix() + "_win_duration";
    return _soundDictionary ? _soundDictionary->getClientProperty(key, NaN).toNumber() : NaN;
}

double RegularSpinHandlerBase::getCorvalleWinTickupDuration()
{
    if (auto replaced = notifyAspect<"RegularSpinHandlerBase.getCorvalleWinTickupDuration", double>())
        return *replaced;
    return kLedPanelTickupSeconds[currentSpinResult()->getWinScale()->order()];
}

bool RegularSpinHandlerBase::hasLedPanel()
{
    auto ledPanel = slotMainStage()->ledPanelView();
    // A panel that exists but isn't initialized counts as none, both for the duration of the count
    // and for how long the button is blocked.
    return ledPanel && ledPanel->isInitialized();
}

void RegularSpinHandlerBase::updateMessageAreaOnNoWin(Ref<Signal<>> completeSignal)
{
    if (notifyAspect<"RegularSpinHandlerBase.updateMessageAreaOnNoWin">(completeSignal))
        return;
    auto messageArea = slotMainStage()->slotMessageArea();
    // The first matching case decides: a return from a bonus feature comes before a pending
    // respin, and that before the regular message. After a bonus feature with no win, the area is
    // left empty.
    if (!backFromBonusFeature.isNull()) {
        messageArea->setEmptyText();
        if (double win = mainGameSpinData()->winSoFar; win > 0)
            messageArea->tickupWinAmount(win, 0.5);
    } else if (mainGameSpinData()->respinRequired) {
        messageArea->setLocalizedText("respin");
    } else if (messageArea->currentWinAmount() == 0) {
        messageArea->messagesHelper()->setNoWinMessage();
    } else {
        // The announcement of this respin has replaced the win.
        messageArea->showWinAmount();
    }
    // Dispatched at once, so the half-second count above may still be running when the next step
    // starts.
    completeSignal->dispatch();
}

void RegularSpinHandlerBase::playMessageAreaAnimation(bool isOld)
{
    if (!notifyAspect<"RegularSpinHandlerBase.playMessageAreaAnimation">(isOld) && isOld)
        slotMainStage()->slotMessageArea()->playOnOldMediumWin();
}

Ref<ITask> RegularSpinHandlerBase::playSoundTask(Text role, bool waitForPlaybackComplete)
{
    if (auto replaced = notifyAspect<"RegularSpinHandlerBase.playSoundTask", Ref<ITask>>())
        return *replaced;
    if (auto sound = SlotSoundPlayer::instance()->getSound(role))
        return sound->getTask(waitForPlaybackComplete);
    // A task that does nothing lets callers append the result without checking for null.
    return make<NoOpTask>();
}

// ---- The buttons ----

void RegularSpinHandlerBase::disableSpinButtonByWinScale()
{
    if (notifyAspect<"RegularSpinHandlerBase.disableSpinButtonByWinScale">())
        return;
    // Smaller wins leave the button alone. The block lasts 1000 ms with a LED panel and 500 ms
    // without; stopSpinResultSequence lifts it early.
    if (getWinScaleForDisablingSpinButton(currentSpinResult())->isBigOrAbove())
        disableSpinButtonWithTimeout(hasLedPanel() ? 1000 : 500);
}

Ref<WinScale> RegularSpinHandlerBase::getWinScaleForDisablingSpinButton(Ref<SpinResult> spinResult)
{
    if (auto replaced = notifyAspect<"RegularSpinHandlerBase.disableSpinButtonByWinScale", Ref<WinScale>>(spinResult))
        return *replaced;
    return spinResult->getWinScale();
}

void RegularSpinHandlerBase::disableSpinButtonWithTimeout(int timeoutInMs)
{
    if (!notifyAspect<"RegularSpinHandlerBase.disableSpinButtonWithTimeout">(timeoutInMs))
        slotMainStage()->spinButton()->disableSpinButtonWithTimeout(timeoutInMs);
}

void RegularSpinHandlerBase::enableSpinButton() { slotMainStage()->spinButton()->setEnabled(true); }

void RegularSpinHandlerBase::hijackSpinButton()
{
    if (notifyAspect<"RegularSpinHandlerBase.hijackSpinButton">())
        return;
    // A low win diverts clicks for 200 ms, other results for 500 ms.
    int window = currentSpinResult()->getWinScale() == WinScale::Low ? 200 : 500;
    slotMainStage()->spinButton()->setHijackSpinClick(
        {this, &RegularSpinHandlerBase::spinButtonClickDuringWinSequence});
    // A timer left from an earlier hijack would end this one too soon.
    clearTimeoutInRoom(redeemHijackedSpinButtonTimeout);
    redeemHijackedSpinButtonTimeout =
        invokeLaterInRoom({this, &RegularSpinHandlerBase::redeemHijackedSpinButton}, window);
}

void RegularSpinHandlerBase::spinButtonClickDuringWinSequence()
{
    // The click only ends the hijack early; no spin is requested here.
    if (!notifyAspect<"RegularSpinHandlerBase.spinButtonClickDuringWinSequence">())
        redeemHijackedSpinButton();
}

void RegularSpinHandlerBase::redeemHijackedSpinButton()
{
    if (notifyAspect<"RegularSpinHandlerBase.redeemHijackedSpinButton">())
        return;
    // Reached from the timer or from a click. After a click the timer is still pending and has to
    // be cleared.
    redeemHijackedSpinButtonTimeout = clearTimeoutInRoom(redeemHijackedSpinButtonTimeout);
    slotMainStage()->spinButton()->setHijackSpinClick(nullptr);
}

void RegularSpinHandlerBase::showDoubleUpButton()
{
    if (notifyAspect<"RegularSpinHandlerBase.showDoubleUpButton">())
        return;
    if (SlotRoomManager::instance->room()->getDeviceOrientationByClientType() == StageOrientation::Landscape)
        DoubleUpPm::instance->showDoubleUpButton();
    else
        logger.debug("No 'Double Up' on portrait orientation rooms");
}
