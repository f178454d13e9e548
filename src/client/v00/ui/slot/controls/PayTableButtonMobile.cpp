/*
 * Finds the pay table button in a panel and turns each click into a showPayTableRequest signal.
 * Without the button, setEnabled does nothing and component returns null.
 */
#include "v00/ui/slot/controls/PayTableButtonMobile.h"

#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/ui/RaraClip.h"

void PayTableButtonMobile::processClip(Ref<RaraClip> panel)
{
    _button = panel->fishSmartButton("_payTableButton");
    // The handler captures nothing, so it doesn't depend on this object.
    if (_button)
        _button->clicked()->add([] { GameSignals::instance->showPayTableRequest->dispatch(); });
}

Ref<RaraClip> PayTableButtonMobile::component() { return _button ? _button->raraClip() : nullptr; }

void PayTableButtonMobile::setEnabled(bool enabled)
{
    if (_button)
        _button->setEnabled(enabled);
}

void PayTableButtonMobile::destroy() { _button = DestroyUtils::destroy(_button); }
