/*
 * Starts automatic spins from the control panel and keeps the button in step with the number left.
 * A click opens the menu or, without one, starts a series at once; both ways lead to
 * startAutoSpins(), which stores the count in the model and requests a spin. Changes of the count
 * come back through autoSpinsUpdated, and the button's prefix and enabled state are derived from
 * them.
 */
#include "v00/ui/slot/controls/AutoSpinButton2.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/controls/AutoSpinMenu.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"

AutoSpinButton2::AutoSpinButton2(Ref<SlotMachinePm> slotPm, Ref<SlotRoomSignals> signals)
    : slotPm(slotPm), signals(signals)
{
}

void AutoSpinButton2::processClip(Ref<RaraClip> panel)
{
    auto holder = panel->fishRaraClip("_autoSpinButton");
    _button = holder ? holder->fishSmartButton("_button") : nullptr;
    if (!_button)
        return;
    // The menu object is created even if the holder has no menu clip; initialized() is then false.
    // Where _button is set, _menu can therefore be used without a test.
    _menu = make<AutoSpinMenu>(holder, slotPm);
    _menu->init();
    _menu->selection->add(this, &AutoSpinButton2::startAutoSpins);

    auto clip = _button->raraClip();
    _button->clicked()->add(this, &AutoSpinButton2::onClick);
    _buttonEnabledDuringAutoSpin = clip->getClientProperty("buttonEnabledDuringAutoSpin", false).toBoolean();
    _forceStoppingAutoSpin = clip->getClientProperty("forceStoppingAutoSpin", false).toBoolean();
    _autoSpinsLeft = as<ITextField>(clip->fishSmartTextField("autoSpinsLeft"));
    slotPm->autoSpinsUpdated()->add(this, &AutoSpinButton2::onAutoSpinsUpdated);
    signals->spinRequest()->add(_menu, &AutoSpinMenu::hide);
}

Ref<RaraClip> AutoSpinButton2::component() { return _button ? _button->raraClip() : nullptr; }

void AutoSpinButton2::destroy()
{
    _button = DestroyUtils::destroy(_button);
    _menu = DestroyUtils::destroy(_menu);
}

void AutoSpinButton2::setEnabled(bool enabled)
{
    _enabled = enabled;
    // Closes the menu, because choosing an entry would start a spin while the room doesn't allow one.
    if (!enabled && _menu)
        _menu->hide();
    changeAutoButtonModeBySpinsLeft();
}

void AutoSpinButton2::setResponsive(bool responsive)
{
    if (_button)
        _button->setResponsive(responsive);
}

// Returns true, for example, before the start and after the end of an ace tournament, when the server would refuse a
// spin.
static bool isSpinningForbidden() { return SlotRoomManager::instance->slotMainStage()->spinButton()->forceDisabled(); }

void AutoSpinButton2::onClick()
{
    // This precedes the test of _enabled, so that a running series can be stopped while the room
    // allows no new spin.
    if (_forceStoppingAutoSpin && slotPm->isAutoSpinActive())
        return slotPm->stopAutoSpin();
    if (!_enabled || !_button || isSpinningForbidden())
        return;
    if (_menu->initialized())
        _menu->toggleVisibility();
    else
        startAutoSpins(ENDLESS_SPINS_AMOUNT);
}

void AutoSpinButton2::startAutoSpins(int count)
{
    // A choice from the menu arrives some time after the tests in onClick(), so the state is
    // checked again. The prefix shows that a series is already running.
    if (_button->prefix() == AUTO_ON_PREFIX || isSpinningForbidden())
        return;
    _menu->hide();
    // The count comes before the request, so that whatever handles the request finds the series in
    // the model.
    slotPm->setAutoSpinsLeft(count);
    signals->spinRequest()->dispatch();
}

void AutoSpinButton2::onAutoSpinsUpdated()
{
    if (_autoSpinsLeft && _button)
        _autoSpinsLeft->setText(NumberFormatUtils::formatNumber(slotPm->autoSpinsLeft()));
    changeAutoButtonModeBySpinsLeft();
}

void AutoSpinButton2::changeAutoButtonModeBySpinsLeft()
{
    if (!_button)
        return;
    bool spinning = slotPm->autoSpinsLeft() > 0;
    _button->setPrefix(spinning ? AUTO_ON_PREFIX : nullptr);
    // With 5 spins left the button is disabled even if _enabled is true, unless
    // _buttonEnabledDuringAutoSpin is set. That flag also outweighs a false _enabled, which is why
    // onClick() tests _enabled itself.
    _button->setEnabled(_buttonEnabledDuringAutoSpin || (_enabled && !spinning));
}
