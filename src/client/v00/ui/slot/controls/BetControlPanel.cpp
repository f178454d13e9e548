/*
 * Lets the player raise and lower the bet with two buttons or the keyboard, and shows the total
 * bet. onBetUp() and onBetDown() change only the model; redraw() then brings the label, the
 * buttons and the look for the highest bet into line with it. canRaise() and canLower() decide
 * which buttons can be used. Many parts of the clip are optional, so the methods test for them,
 * but the two bet buttons have to come as a pair.
 */
#include "v00/ui/slot/controls/BetControlPanel.h"

#include "GameSignals.h"
#include "Platform.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/display/Touch.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/controls/MaxBetButton.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

static constexpr int kKeypadPlus = 107, kKeypadMinus = 109;

BetControlPanel::BetControlPanel(Ref<SlotMachinePm> slotPm, Ref<SlotRoomSignals> signals)
    : slotPm(slotPm), signals(signals)
{
}

void BetControlPanel::processClip(Ref<RaraClip> component)
{
    _component = component;
    if (!component)
        return;
    _bounds = component->fish("_betControlPanelBounds");
    if (_bounds)
        _bounds->setVisible(false);
    // Looked up before the return for a missing "_betControlPanel", so that a panel without bet
    // buttons can still show the total bet.
    _totalBetPanel = component->fishRaraClip("_totalBetPanel");
    if (_totalBetPanel)
        _totalBetLabel = as<ITextField>(_totalBetPanel->fishSmartTextField("totalBetLabel"));
    component->gotoAndStopIfExists("#Shown");

    _betControlPanelMc = component->fishRaraClip("_betControlPanel");
    if (!_betControlPanelMc)
        return;
    _betUpButton = _betControlPanelMc->fishSmartButton("betUpButton");
    _betDownButton = _betControlPanelMc->fishSmartButton("betDownButton");
    // Later code tests only _betControlPanelMc before it uses both buttons, so one without the
    // other has to be refused here.
    if (!_betUpButton || !_betDownButton)
        throw Error("The control panel's _betControlPanel needs both a betUpButton and a betDownButton");
    _betUpButton->clicked()->add(this, &BetControlPanel::onBetUp);
    _betDownButton->clicked()->add(this, &BetControlPanel::onBetDown);
    updateFromModel();
    slotPm->betChangedSignal()->add(this, &BetControlPanel::onBetChanged);
    if (Platform::current->isCanvasOrWindows())
        StageHelper::stage()->addEventListener("keyUp", {this, &BetControlPanel::onKeyUp});
}

void BetControlPanel::destroy()
{
    _betUpButton = DestroyUtils::destroy(_betUpButton);
    _betDownButton = DestroyUtils::destroy(_betDownButton);
    _component = _betControlPanelMc = nullptr;
}

void BetControlPanel::onBetUp()
{
    GameSignals::instance->hidePopupsRequest->dispatch();
    // The model changes first, so the test below concerns the new bet: the step that reaches the
    // highest coin plays no BetUp sound.
    slotPm->changeBetUp();
    // The highest bet has its own sound.
    if (slotPm->canBetHigherCoins())
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::BetUp);
}

void BetControlPanel::onBetDown()
{
    GameSignals::instance->hidePopupsRequest->dispatch();
    slotPm->changeBetDown();
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::BetDown);
}

void BetControlPanel::onKeyUp(Ref<KeyEvent> event)
{
    // _component is null after destroy(), when the buttons can no longer be asked. An open modal
    // window keeps the keys from changing the bet behind it.
    if (!_component || BaseMessagePopup::hasOpenModalWindow())
        return;
    int key = event->keyCode;
    // A key works only while its button is enabled, so the keyboard can't pass the limits that
    // redraw() has set.
    if ((key == KeyEvent::Up || key == kKeypadPlus) && _betUpButton->enabled())
        onBetUp();
    else if ((key == KeyEvent::Down || key == kKeypadMinus) && _betDownButton->enabled())
        onBetDown();
}

// A fixed bet blocks both directions, even where the model has a higher or lower coin.
bool BetControlPanel::canRaise() const { return slotPm->canBetHigherCoins() && !slotPm->isBetFixed(); }
bool BetControlPanel::canLower() const { return slotPm->canBetLowerCoins() && !slotPm->isBetFixed(); }

void BetControlPanel::updateFromModel()
{
    if (_component)
        redraw(slotPm->totalBet(), false);
}

void BetControlPanel::redraw(double totalBet, bool animate)
{
    if (!_component)
        return;
    // During a contest the label shows the constant bet of the match in full, and totalBet is
    // ignored. Otherwise the number is shortened.
    setTotalBetLabelText(ContestHelper::isContestActive()
            ? NumberFormatUtils::formatNumber(ContestHelper::TOTAL_BET_IN_MATCH)
            : NumberFormatUtils::shortenAndFormatNumber(totalBet));
    if (_betControlPanelMc) {
        _betDownButton->setEnabled(canLower());
        _betUpButton->setEnabled(canRaise());
    }
    if (_totalBetPanel)
        redrawMaxBetLook(animate);
    // Makes the buttons responsive again within the same limits, so a redraw also ends an earlier
    // setEnabled(false).
    setEnabled(true);
}

void BetControlPanel::redrawMaxBetLook(bool animate)
{
    // Labels that begin with "@" are commands, such as "@stop", and don't describe the panel's look.
    Text look = _totalBetPanel->currentHashFrameLabel();
    // The current look keeps this from repeating: the first redraw at the highest bet leaves
    // "#RegularMode", and the next one finds another label, so neither the highlight nor the sound
    // starts again.
    if (look == "#RegularMode" && MaxBetButton::isAtMaxBet(slotPm)) {
        _totalBetPanel->gotoAndPlay(animate ? "#HighlightMaxBet" : "#MaxBetMode");
        if (animate)
            RaraPakLibrary::playSoundSafely("com.slot.common.sounds.MaxBet");
    } else if ((look == "#MaxBetMode" || look == "#HighlightMaxBet") && !MaxBetButton::isAtMaxBet(slotPm)) {
        // The highlight would continue into the frames for the highest bet, and a lower bet would keep that look.
        _totalBetPanel->gotoAndPlay("#RegularMode");
    }
}

void BetControlPanel::setEnabled(bool enabled)
{
    if (!_betControlPanelMc)
        return;
    // Only the responsiveness changes here. Whether a button is enabled is left to redraw() and
    // disableButtons().
    _betDownButton->setResponsive(enabled && canLower());
    _betUpButton->setResponsive(enabled && canRaise());
}

void BetControlPanel::disableButtons()
{
    // If notifyAspect() returns true, the buttons are left as they are.
    if (notifyAspect<"BetControlPanel.disableButtons">(this) || !_betControlPanelMc)
        return;
    // The buttons stay disabled until the next redraw(), because this class's setEnabled() doesn't
    // enable them.
    _betDownButton->setEnabled(false);
    _betUpButton->setEnabled(false);
}

Text BetControlPanel::getTotalBetLabelText() const { return _totalBetLabel ? _totalBetLabel->text() : ""; }

void BetControlPanel::setTotalBetLabelText(Text text)
{
    // The comparison avoids setting the same text again, since redraw() runs even when the bet
    // shown hasn't changed.
    if (_totalBetLabel && _totalBetLabel->text() != text)
        _totalBetLabel->setText(text);
}

void BetControlPanel::setVisible(bool visible)
{
    if (_component)
        _component->setVisible(visible);
}
