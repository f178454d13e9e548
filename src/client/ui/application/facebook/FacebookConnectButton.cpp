#include "ui/application/facebook/FacebookConnectButton.h"

#include "GameSignals.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/ITask.h"
#include "common/utils/DestroyUtils.h"
#include "services/facebook/FacebookService.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/LobbyIdleAnimationManager.h"

static bool hidesWhenConnected(const Ref<RaraClip>& clip)
{
    return clip->getClientProperty("hide_when_connected_to_facebook", false).toBoolean();
}

FacebookConnectButton::FacebookConnectButton(Ref<RaraClip> raraClip, bool destroyOnRemovedFromStage)
{
    if (!raraClip)
        return;
    _button = SmartButton::fromClip(raraClip);
    _button->clicked()->add(this, &FacebookConnectButton::connect);
    if (auto animations = LobbyIdleAnimationManager::instance)
        animations->addPlayer(this);
    if (destroyOnRemovedFromStage)
        StageHelper::onRemovedFromStage(raraClip, {this, &FacebookConnectButton::destroy});

    if (hidesWhenConnected(raraClip)) {
        FacebookService::instance->connectionStateChangedSignal()->add(this, &FacebookConnectButton::hideWhenConnected);
        hideWhenConnected();
    }
    if (raraClip->getClientProperty("show_only_in_lobby", true).toBoolean()) {
        GameSignals::instance->lobbyBecameVisible->add(this, &FacebookConnectButton::showInLobby);
        GameSignals::instance->lobbyBecameHidden->add(this, &FacebookConnectButton::setVisible, false);
        if (!ApplicationGameView::isLobbyShown())
            setVisible(false);
    }
}

void FacebookConnectButton::hideWhenConnected()
{
    setVisible(!FacebookService::instance->isUserConfiguredAsConnected());
}

void FacebookConnectButton::showInLobby()
{
    if (_button && hidesWhenConnected(_button->raraClip()))
        hideWhenConnected();
    else
        setVisible(true);
}

bool FacebookConnectButton::playIdleAnimation()
{
    return visible() && LobbyIdleAnimationManager::playDefaultIdleAnimation(_button->raraClip());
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

void FacebookConnectButton::destroy()
{
    if (auto animations = LobbyIdleAnimationManager::instance)
        animations->removePlayer(this);
    _button = DestroyUtils::destroy(_button);
    endCallbacks(this);
}
