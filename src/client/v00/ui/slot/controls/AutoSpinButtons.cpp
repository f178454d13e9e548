/*
 * Offers two ways to start automatic spins, which both work on the count in SlotMachinePm: a
 * switch that stays on until it is toggled again, and a panel button with a menu of counts. The
 * switch reports its state through autoSpinRequest. The button receives a count from the menu's
 * selection signal, stores it and dispatches spinRequest, which in turn closes the menu. The stage
 * listeners, for keys while the switch is on and for touches while the menu is open, are removed
 * at the latest by the destroy() methods.
 */
#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/SuperButton.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "platform/display/Touch.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/controls/AutoSpinButton.h"
#include "v00/ui/slot/controls/AutoSpinButton2.h"
#include "v00/ui/slot/controls/AutoSpinMenu.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/reels/ReelsClickableLayer.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

// ---- The switch of older machines ----

AutoSpinButton::AutoSpinButton(Ref<SlotMachinePm> slotPm) : slotPm(slotPm) {}

void AutoSpinButton::processClip(Ref<RaraClip> mainClip)
{
    _component = mainClip->fishRaraClip("_autoSpinButton2");
    if (!_component)
        return;
    _autoSpinButton = make<SuperButton>(_component);
    _autoSpinButton->clicked()->add({this, &AutoSpinButton::toggle});
    if (auto stop = mainClip->fishRaraClip("_stopAutoSpinButton")) {
        _stopButton = make<SuperButton>(stop);
        _stopButton->setVisible(false);
        // Both buttons call the same toggle(). This one works as a stop button because it is shown
        // when toggle() turns the switch on.
        _stopButton->clicked()->add({this, &AutoSpinButton::toggle});
    }
    SlotRoomSignals::instance->spinFailedNotEnoughMoney()->add({this, &AutoSpinButton::showStopButton, false});
}

void AutoSpinButton::destroy()
{
    // A listener left on the stage could still call this object after its buttons are gone. The
    // stage itself may be null by now.
    if (auto stage = StageHelper::stage())
        stage->removeEventListener("keyUp", {this, &AutoSpinButton::onKeyUp});
    _autoSpinButton = DestroyUtils::destroy(_autoSpinButton);
    _stopButton = DestroyUtils::destroy(_stopButton);
    _component = nullptr;
}

void AutoSpinButton::toggle()
{
    if (!_component)
        return;
    setSelected(!_selected);
    // Its key listener comes after the spin button's, for which a space must still find it selected.
    if (_selected) {
        slotPm->setAutoSpinsLeft(UNLIMITED_SPINS);
        StageHelper::stage()->addEventListener("keyUp", {this, &AutoSpinButton::onKeyUp}, false, -1);
    } else {
        slotPm->stopAutoSpin();
        StageHelper::stage()->removeEventListener("keyUp", {this, &AutoSpinButton::onKeyUp});
    }
    showStopButton(_selected);
    // Comes last, so that listeners find the model and both buttons already changed.
    SlotRoomSignals::instance->autoSpinRequest()->dispatch(_selected);
}

void AutoSpinButton::onKeyUp(Ref<KeyEvent> event)
{
    // A space can end the series but not begin one. The test of _selected matters if
    // setSelected(false) was called while the listener was still registered.
    if (event->keyCode == KeyEvent::Space && _selected)
        toggle();
}

void AutoSpinButton::showStopButton(bool visible)
{
    if (_stopButton)
        _stopButton->setVisible(visible);
}

void AutoSpinButton::setSelected(bool selected)
{
    if (!_component)
        return;
    // toggle() inverts this value, so setting it also decides what the next click does: after
    // setSelected(true), a click stops the spins.
    _selected = selected;
    _autoSpinButton->setSelected(selected);
}

void AutoSpinButton::setVisible(bool visible)
{
    if (_component)
        _component->setVisible(visible);
}

// ---- The button of the control panel ----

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
    // Created even without a menu clip, so _menu is set wherever _button is. onClick() asks
    // initialized() to tell the two cases apart.
    _menu = make<AutoSpinMenu>(holder, slotPm);
    _menu->init();
    _menu->selection->add({this, &AutoSpinButton2::startAutoSpins});

    auto clip = _button->raraClip();
    _button->clicked()->add({this, &AutoSpinButton2::onClick});
    // This and the next setting come from properties of the button's clip, so each machine's art
    // can choose them; both are false by default.
    _buttonEnabledDuringAutoSpin = clip->getClientProperty("buttonEnabledDuringAutoSpin", false).toBoolean();
    _forceStoppingAutoSpin = clip->getClientProperty("forceStoppingAutoSpin", false).toBoolean();
    _autoSpinsLeft = as<ITextField>(clip->fishSmartTextField("autoSpinsLeft"));
    slotPm->autoSpinsUpdated()->add({this, &AutoSpinButton2::onAutoSpinsUpdated});
    // A spin requested elsewhere closes the menu too, so it doesn't stay open over turning reels.
    signals->spinRequest()->add({_menu, &AutoSpinMenu::hide});
}

Ref<RaraClip> AutoSpinButton2::component() { return _button ? _button->raraClip() : nullptr; }

void AutoSpinButton2::destroy()
{
    _button = DestroyUtils::destroy(_button);
    _menu = DestroyUtils::destroy(_menu);
    slotPm = nullptr;
    signals = nullptr;
}

void AutoSpinButton2::setEnabled(bool enabled)
{
    _enabled = enabled;
    // A choice from it would spin at a moment at which the room allows none.
    if (!enabled && _menu)
        _menu->hide();
    changeAutoButtonModeBySpinsLeft();
}

void AutoSpinButton2::setResponsive(bool responsive)
{
    if (_button)
        _button->setResponsive(responsive);
}

// As an ace tournament does before its start and after its end, when the server would refuse a spin.
static bool isSpinningForbidden() { return SlotRoomManager::instance->slotMainStage()->spinButton()->forceDisabled(); }

void AutoSpinButton2::onClick()
{
    // Stopping is checked first, because it has to work even while _enabled is false or spinning
    // is forbidden.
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
    // The menu may call this long after onClick() made its checks. The prefix marks a running
    // series, whose count a second choice would overwrite.
    if (_button->prefix() == AUTO_ON_PREFIX || isSpinningForbidden())
        return;
    _menu->hide();
    // The model gets the count before the request, so that the spin's handlers already see the
    // series.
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
    // slotPm is null after destroy(), so the button has to be tested before the model is read.
    if (!_button)
        return;
    bool spinning = slotPm->autoSpinsLeft() > 0;
    _button->setPrefix(spinning ? AUTO_ON_PREFIX : nullptr);
    // For example, _enabled with 0 spins left gives an enabled button, and with 20 left a disabled
    // one. _buttonEnabledDuringAutoSpin keeps it enabled in both cases, as is needed for a click
    // to stop the series.
    _button->setEnabled(_buttonEnabledDuringAutoSpin || (_enabled && !spinning));
}

// ---- Its menu ----

AutoSpinMenu::AutoSpinMenu(Ref<RaraClip> holder, Ref<SlotMachinePm> slotPm) : _holder(holder), slotPm(slotPm) {}

void AutoSpinMenu::init()
{
    _menu = _holder->fishRaraClip("_menu");
    if (!_menu)
        return;
    _menu->setVisible(false);
    for (int i = 0; i < 5; ++i) {
        auto option = _menu->fishSmartButton(Text("option") + i);
        // The first gap ends the search: with "option0", "option1" and "option3", only the first
        // two are used.
        if (!option)
            break;
        int count = toInt32(slotPm->getAutoSpinAmount(i));
        ContainerUtils::updateSmartTextFieldNumber(option->raraClip(), "amountLabel", count);
        // The count is bound here, so the label and the dispatched number agree. Amounts that
        // change in the model later don't reach the menu.
        option->clicked()->add({this, &AutoSpinMenu::choose, count});
        _options->push(option);
    }
}

void AutoSpinMenu::destroy()
{
    // Has to run while _menu is still set; otherwise hide() would return early and leave the touch
    // listener on the stage.
    hide();
    DestroyUtils::destroyAll(_options);
    _options->clear();
    selection->removeAll();
    _holder = _menu = nullptr;
}

void AutoSpinMenu::toggleVisibility()
{
    if (!_menu)
        return;
    // Read once before show() or hide() changes it, because both the sound and the action depend
    // on it.
    bool opens = !_menu->visible();
    SlotSoundPlayer::instance()->playSound(
        opens ? SlotSoundRole::AutoSpinClickToChooseOrOpen : SlotSoundRole::AutoSpinClickToClose);
    opens ? show() : hide();
}

void AutoSpinMenu::show()
{
    _menu->setVisible(true);
    _menu->gotoAndPlay("#Show");
    StageHelper::stage()->addEventListener("touch", {this, &AutoSpinMenu::onStageTouch});
}

void AutoSpinMenu::hide()
{
    // spinRequest leads here whether or not the menu is open, so a call on a closed menu has to do
    // nothing.
    if (!_menu || !_menu->visible())
        return;
    _menu->setVisible(false);
    if (auto stage = StageHelper::stage())
        stage->removeEventListener("touch", {this, &AutoSpinMenu::onStageTouch});
}

void AutoSpinMenu::choose(int count)
{
    // A second finger may have closed it, and started a spin, while this one was down.
    if (!_menu->visible())
        return;
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::AutoSpinClickToChooseOrOpen);
    // The menu isn't closed here. startAutoSpins() does that when it accepts the count.
    selection->dispatch(count);
}

void AutoSpinMenu::onStageTouch(Ref<TouchEvent> event)
{
    // The holder contains the button as well as the menu, so a touch on the button doesn't count
    // as outside. If it closed the menu here, the click that follows would open it again.
    for (auto touch : event->touches)
        if (touch->phase() == TouchPhase::Began && !touch->isTouching(_holder)) {
            ReelsClickableLayer::ignoreTouch(touch);
            return hide();
        }
}
