/*
 * Shares one area between text messages and the amount of a win: setText hides the amount panel,
 * and the win methods show it with an empty message. tickupWinAmount counts the amount up with a
 * looping sound, and signals the start and the end. displayWinAmountOrMessage moves on to the next
 * message, but first gives the player time to read a win. It decides this from
 * _winAmountDisplayed, the state of the count and winAmountLastUpdateTime. At most one message
 * waits in setTextTimeout, since showing any text cancels it.
 */
#include "v00/ui/slot/controls/SlotMessageArea.h"

#include "Brand.h"
#include "GameProperties.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/slot/WinScale.h"
#include "platform/clock/Clock.h"
#include "platform/log/Log.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/WebSlotControlPanelType.h"
#include "v00/ui/slot/controls/LedPanelView.h"
#include "v00/ui/slot/controls/SlotMessageAreaJets.h"
#include "v00/ui/slot/controls/SlotMessageAreaMessagesHelper.h"
#include "v00/ui/slot/controls/SlotMessageAreaWinLights.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constinit Log logger(SlotMessageArea::record);

// How long a win stays visible when the next spin begins: `kUnseenWinMs` if its full amount wasn't displayed yet,
// otherwise `kAnyWinMs` in total.
static constexpr int kUnseenWinMs = 1500, kAnyWinMs = 1000;

SlotMessageArea::SlotMessageArea(Ref<LedPanelView> ledPanel) : _ledPanel(ledPanel) {}

void SlotMessageArea::processClip(Ref<RaraClip> parent)
{
    _component = parent->fishRaraClip("_messageArea");
    if (auto own = SlotRoomManager::instance->slotMainStage()->mainRaraClip()->fishRaraClip("_slotInnerMessageArea")) {
        // Hides the common area while _component still refers to it. After the assignment below,
        // this call would hide the machine's own area instead.
        setVisible(false);
        _component = own;
    }
    _messagesHelper = make<SlotMessageAreaMessagesHelper>(this, _ledPanel);
    // Where init is skipped, displayWinAmountOrMessage finds the helper uninitialized and empties
    // the area instead of showing a message.
    if (GameProperties::getBrand() != Brand::Mirtaz)
        _messagesHelper->init();
    if (!_component)
        return;

    findParts();
    // Needs the fields assigned by findParts. It clears the label, hides the amount panel and
    // shows the caption for wins.
    setText("");
    slotMessageAreaWinLights = make<SlotMessageAreaWinLights>(_component);
    slotMessageAreaWinLights->init();
    _slotMessageAreaJets = make<SlotMessageAreaJets>(_component);
    _slotMessageAreaJets->init();
    if (_overlayWinAnimation)
        _overlayWinAnimation->setVisible(false);
    tickupHelper = TickupHelper::fromTextField(_winAmountLabel.object());
}

void SlotMessageArea::findParts()
{
    _messageLabel = as<ITextField>(_component->fishSmartTextField("messageLabel"));
    _winAmountPanel = _component->fishRaraClip("winAmountPanel");
    if (_winAmountPanel)
        _winAmountLabel = as<ITextField>(_winAmountPanel->fishSmartTextField("winAmountLabel"));
    _messageAreaBackground = _component->fishRaraClip("messageAreaBackground");
    if (_messageAreaBackground)
        _messageAreaBackgroundInnerPanel = _messageAreaBackground->fishRaraClip("innerPanel");
    _overlayWinAnimation = _component->fishRaraClip("overlayWinAnimation");
}

void SlotMessageArea::destroy()
{
    // Comes before the helper is destroyed, because the looping sound is stopped only if the
    // helper reports a running count.
    stopTickup();
    tickupHelper = DestroyUtils::destroy(tickupHelper);
    _tickupCompleteSignal->removeAll();
    // A message still waiting would otherwise call setText on this object after its parts are
    // gone.
    setTextTimeout = clearTimeoutInRoom(setTextTimeout);
    _component = _winAmountPanel = nullptr;
    _messagesHelper = DestroyUtils::destroy(_messagesHelper);
    slotMessageAreaWinLights = DestroyUtils::destroy(slotMessageAreaWinLights);
    _slotMessageAreaJets = DestroyUtils::destroy(_slotMessageAreaJets);
}

void SlotMessageArea::setVisible(bool visible)
{
    if (_component)
        _component->setVisible(visible);
}

// ---- Messages ----

void SlotMessageArea::setText(Text text)
{
    if (notifyAspect<"SlotMessageArea.setText">(this, text) || !_component)
        return;
    if (_winAmountPanel)
        _winAmountPanel->setVisible(false);
    showMessageLabel(text);
}

// Cancels the message that is waiting to be displayed, because it would replace the new one.
void SlotMessageArea::showMessageLabel(Text text)
{
    setTextTimeout = clearTimeoutInRoom(setTextTimeout);
    if (_messageLabel)
        _messageLabel->setText(text);
    // Without a message, the area shows its caption for wins.
    if (_component)
        ContainerUtils::setVisible(_component, "winCaption", text.orEmpty().empty());
}

void SlotMessageArea::setLocalizedText(Text id)
{
    // If the hook doesn't take over, the text goes through setText, so that method's hook sees the
    // translated message too.
    if (!notifyAspect<"SlotMessageArea.setLocalizedText">(this, id))
        setText(RaraPakLanguage::getCommonText(id));
}

void SlotMessageArea::setEmptyText()
{
    if (!_component)
        return;
    setText("");
    if (_winAmountPanel)
        _winAmountPanel->setAlpha(1);
}

void SlotMessageArea::displayWinAmountOrMessage(double winAmount)
{
    if (!_component || !_messagesHelper)
        return;
    if (_messagesHelper->initialized())
        showNextMessage(winAmount);
    else
        setEmptyText();
    // Follows showNextMessage, which tests whether the count is running. Stopped earlier, an
    // interrupted count would pass for a finished one, and the win could disappear too soon.
    stopTickup();
    // Reset last, because showing the win above sets it to true. The next win thus starts as not
    // displayed.
    _winAmountDisplayed = false;
}

void SlotMessageArea::showNextMessage(double winAmount)
{
    Text message = _messagesHelper->getNextMessage();
    // Reads the flag and clears it in one step, so the next call goes on to the win checks.
    if (std::exchange(_firstTimeSpinning, false)) {
        logger.debug("First time ever spinning, just displaying Message");
        setText(message);
    } else if (winAmount == 0) {
        logger.debug("Displaying Message - Win amount is 0, just displaying Message");
        setText(message);
    } else if (!_winAmountDisplayed) {
        logger.debug("Displaying Message - Win Amount or Tickup yet started - showing final amount and displaying "
                     "message");
        // The next spin came before the win appeared, so the full amount is shown now and the
        // message follows 1.5 seconds later.
        showWinThenMessage(winAmount, message, kUnseenWinMs);
    } else if (tickupHelper && tickupHelper->isTickupRunning()) {
        logger.debug("Displaying Message - Tickup Tween is running, killing it, showing final amount and displaying "
                     "message");
        showWinThenMessage(winAmount, message, kUnseenWinMs);
    } else {
        logger.debug("Displaying Message - Tickup Tween completed (PROGRESS is 1 !!!), just displaying message for at "
                     "least 1 second");
        // If the last update was 400 ms ago, the message follows in 600 ms. After 1200 ms it
        // replaces the amount at once.
        int shownFor = Clock::the().milliseconds() - winAmountLastUpdateTime;
        if (shownFor > kAnyWinMs)
            setText(message);
        else
            showWinThenMessage(winAmount, message, kAnyWinMs - shownFor);
    }
}

void SlotMessageArea::showWinThenMessage(double winAmount, Text message, int delayMs)
{
    // Must come before the timeout is set, because setWinAmount cancels any waiting message and
    // would cancel this one as well.
    setWinAmount(winAmount);
    setTextTimeout = invokeLaterInRoom({this, &SlotMessageArea::setText, message}, delayMs);
}

// ---- The win ----

void SlotMessageArea::tickupWinAmount(double targetWinAmount, double tickupDurationInSeconds)
{
    if (!_component)
        return;
    _winAmountDisplayed = true;
    showMessageLabel("");
    // The count continues from the previous target, so going from 100 to 250 starts at 100. The
    // new target is stored at once, and a call during a running count therefore starts from that
    // count's target, not from the number on screen.
    double from = std::exchange(_currentWinAmount, targetWinAmount);
    if (_winAmountPanel)
        _winAmountPanel->setVisible(true);
    ClipUtils::gotoAndPlay(_messageAreaBackground, "#PlayTickupAnimation");
    // Without a helper there is neither sound nor count, and neither the start nor the completion
    // is signaled.
    if (!tickupHelper)
        return;
    SlotSoundPlayer::instance()->playSoundInfinitely(SlotSoundRole::SlotMessageAreaTickupLoop);
    tickupHelper->setValue(from);
    tickupHelper->tickup(targetWinAmount, tickupDurationInSeconds, {this, &SlotMessageArea::onTickupComplete});
    auto started = make<Record>();
    started->set("targetAmount", targetWinAmount);
    started->set("tickupDuration", tickupDurationInSeconds);
    _tickupStartSignal->dispatch(started);
}

void SlotMessageArea::endTickupQuickly(double winAmount)
{
    // Replaces the running count with one of half a second. The looping sound goes on until
    // onTickupComplete, as after a full count.
    if (tickupHelper)
        tickupHelper->tickup(winAmount, 0.5, {this, &SlotMessageArea::onTickupComplete});
}

void SlotMessageArea::onTickupComplete()
{
    // Stops the sound first, because a listener may start the next count and its sound.
    stopTickupSound();
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::SlotMessageAreaTickupEnd);
    _tickupCompleteSignal->dispatch();
}

void SlotMessageArea::stopTickup()
{
    // Does nothing if no count is running, so callers needn't check. Unlike onTickupComplete, this
    // plays no end sound and dispatches no signal itself.
    if (!tickupHelper || !tickupHelper->isTickupRunning())
        return;
    tickupHelper->stopTickup();
    stopTickupSound();
}

void SlotMessageArea::stopTickupSound()
{
    SlotSoundPlayer::instance()->stopSound(SlotSoundRole::SlotMessageAreaTickupLoop, 0.2);
}

void SlotMessageArea::setWinAmount(double winAmount)
{
    if (!_component)
        return;
    _currentWinAmount = winAmount;
    if (tickupHelper) {
        // A count that kept running would overwrite the final amount written below.
        stopTickup();
        tickupHelper->setValue(winAmount);
        _winAmountLabel->setText(NumberFormatUtils::formatNumber(winAmount));
    }
    showWinAmount();
}

void SlotMessageArea::showWinAmount()
{
    // The start of the minimum display time that showNextMessage measures.
    winAmountLastUpdateTime = Clock::the().milliseconds();
    _winAmountDisplayed = true;
    if (_winAmountPanel) {
        _winAmountPanel->setVisible(true);
        _winAmountPanel->setAlpha(1);
    }
    showMessageLabel("");
}

// ---- Highlights ----

void SlotMessageArea::playOnOldMediumWin()
{
    // The default panel type plays the highlight inside the message background. Other types use
    // the overlay, which stays hidden except while it plays.
    if (SlotRoomManager::instance->webSlotControlPanelType() == WebSlotControlPanelType::Default) {
        if (_messageAreaBackgroundInnerPanel)
            _messageAreaBackgroundInnerPanel->gotoAndPlay("#" + WinScale::Medium->name());
    } else if (_overlayWinAnimation) {
        _overlayWinAnimation->setVisible(true);
        ClipUtils::gotoAndPlayAndHide(_overlayWinAnimation, "#PlayOnMediumWin");
    }
}

void SlotMessageArea::highlightOnBigWins()
{
    auto panel = _messageAreaBackgroundInnerPanel;
    // The clip itself chooses the animation: a property value "Glow" plays "#Glow". Without the
    // property, nothing is played.
    if (Text label = panel ? panel->getClientProperty("frameLabelToPlayToBigWins").to<Text>() : nullptr)
        panel->gotoAndPlay("#" + label);
}

void SlotMessageArea::playLights(Ref<WinScale> winScale)
{
    // The lights exist only between processClip and destroy, and only if a message area was found.
    if (slotMessageAreaWinLights)
        slotMessageAreaWinLights->playOnWin(winScale);
}

void SlotMessageArea::stopLights()
{
    if (slotMessageAreaWinLights)
        slotMessageAreaWinLights->stopLights();
}
