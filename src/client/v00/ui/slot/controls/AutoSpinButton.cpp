/*
 * Works the auto-spin switch and its optional stop button, which share one handler: a click on
 * either, or a space while the switch is on, runs toggle(). That method flips the selection, then
 * starts or stops the automatic spins in the model, and finally announces the new state through
 * autoSpinRequest. If the switch's clip isn't found, processClip() connects nothing.
 */
#include "v00/ui/slot/controls/AutoSpinButton.h"

#include "common/gui/StageHelper.h"
#include "common/gui/SuperButton.h"
#include "common/utils/DestroyUtils.h"
#include "platform/display/Touch.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomSignals.h"

AutoSpinButton::AutoSpinButton(Ref<SlotMachinePm> slotPm) : slotPm(slotPm) {}

void AutoSpinButton::processClip(Ref<RaraClip> mainClip)
{
    _component = mainClip->fishRaraClip("_autoSpinButton2");
    if (!_component)
        return;
    _autoSpinButton = make<SuperButton>(_component);
    _autoSpinButton->clicked()->add(this, &AutoSpinButton::toggle);
    if (auto stop = mainClip->fishRaraClip("_stopAutoSpinButton")) {
        _stopButton = make<SuperButton>(stop);
        _stopButton->setVisible(false);
        _stopButton->clicked()->add(this, &AutoSpinButton::toggle);
    }
    // The bound value is the argument for showStopButton(), so a spin that fails for lack of money
    // hides the stop button.
    SlotRoomSignals::instance->spinFailedNotEnoughMoney()->add(this, &AutoSpinButton::showStopButton, false);
}

void AutoSpinButton::destroy()
{
    _autoSpinButton = DestroyUtils::destroy(_autoSpinButton);
    _stopButton = DestroyUtils::destroy(_stopButton);
    // toggle(), setSelected() and setVisible() test _component, so later calls to them do nothing.
    _component = nullptr;
}

void AutoSpinButton::toggle()
{
    if (!_component)
        return;
    setSelected(!_selected);
    // This key listener is called after that of the spin button, which still has to find the button selected.
    if (_selected) {
        slotPm->setAutoSpinsLeft(UNLIMITED_SPINS);
        StageHelper::stage()->addEventListener("keyUp", {this, &AutoSpinButton::onKeyUp}, false, -1);
    } else {
        slotPm->stopAutoSpin();
        StageHelper::stage()->removeEventListener("keyUp", {this, &AutoSpinButton::onKeyUp});
    }
    showStopButton(_selected);
    // Dispatched last, so that listeners find the model and the stop button already in the new
    // state.
    SlotRoomSignals::instance->autoSpinRequest()->dispatch(_selected);
}

void AutoSpinButton::onKeyUp(Ref<KeyEvent> event)
{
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
    _selected = selected;
    _autoSpinButton->setSelected(selected);
}

void AutoSpinButton::setVisible(bool visible)
{
    if (_component)
        _component->setVisible(visible);
}
