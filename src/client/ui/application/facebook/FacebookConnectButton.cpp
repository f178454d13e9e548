#include "ui/application/facebook/FacebookConnectButton.h"

#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "services/facebook/FacebookService.h"

FacebookConnectButton::FacebookConnectButton(Ref<RaraClip> raraClip)
{
    if (!raraClip)
        return;
    _button = SmartButton::fromClip(raraClip);
    _button->clicked()->add({this, &FacebookConnectButton::connect});
}

void FacebookConnectButton::connect() { FacebookService::instance->getConnectToFacebookPopupsFlowTask()->execute(); }

bool FacebookConnectButton::visible() const { return _button && _button->visible(); }

void FacebookConnectButton::setVisible(bool visible)
{
    if (_button)
        _button->setVisible(visible);
}

void FacebookConnectButton::setResponsive(bool responsive)
{
    if (_button)
        _button->setResponsive(responsive);
}

void FacebookConnectButton::destroy() { _button = DestroyUtils::destroy(_button); }
