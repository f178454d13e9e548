/*
 * Keeps a button in step with the bet and raises the bet to the maximum on a click. betChanged
 * runs once during setup and again on each bet signal. Setup, handlers and setters first offer the
 * call to a named aspect hook, and do nothing themselves if it returns true.
 */
#include "v00/ui/slot/controls/MaxBetButton.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

bool MaxBetButton::isAtMaxBet(const Ref<SlotMachinePm>& slotPm)
{
    return !slotPm->canBetHigherCoins() && !ContestHelper::isContestActive();
}

void MaxBetButton::processClip(Ref<RaraClip> clip)
{
    if (notifyAspect<"MaxBetButton.processClip">(this, clip))
        return;
    slotPm = SlotMachinePm::instance;
    _enabled = true;
    _button = clip->fishSmartButton("maxBetButton");
    if (_button) {
        _button->clicked()->add(this, &MaxBetButton::onClicked);
        _neverHide = _button->raraClip()->getClientProperty("neverHideMe", false).toBoolean();
    }
    betChanged(slotPm->totalBet());
    slotPm->betChangedSignal()->add(this, &MaxBetButton::betChanged);
}

void MaxBetButton::betChanged(double totalBet)
{
    if (notifyAspect<"MaxBetButton.betChanged">(this, totalBet) || !_button)
        return;
    _button->setPressed(isAtMaxBet(slotPm));
    // Reads back the pressed state set just above, so the button is enabled only if it isn't
    // pressed and the bet isn't fixed.
    _button->setEnabled(!_button->pressed() && !slotPm->isBetFixed());
}

void MaxBetButton::onClicked()
{
    if (notifyAspect<"MaxBetButton.onClicked">([this] { return arrayOf(Ref(this)); }))
        return;
    // _enabled is tracked apart from the button's own enabled state, which betChanged overwrites,
    // so both conditions are tested here.
    if (_enabled && _button && !_button->pressed())
        slotPm->changeToMaxBet();
}

void MaxBetButton::setEnabled(bool enabled)
{
    if (notifyAspect<"MaxBetButton.setEnabled">(this, enabled))
        return;
    _enabled = enabled;
    if (_button)
        _button->setResponsive(enabled);
}

void MaxBetButton::setVisible(bool visible)
{
    if (notifyAspect<"MaxBetButton.visible">(this, visible) || !_button)
        return;
    if (!_neverHide)
        return _button->setVisible(visible);
    if (!visible)
        _enabledBeforeHiding = _enabled;
    setEnabled(visible && _enabledBeforeHiding);
}

void MaxBetButton::destroy() { _button = DestroyUtils::destroy(_button); }
