/*
 * Ties an object to a named button in a clip and releases it again. attach() stores the button and
 * its two places, and destroy() ends the callbacks and clears the button, after which the object
 * can be attached to another clip. A null _button means that nothing is connected, and the
 * functions that show, move or disable the button test for it. onTestersLongTouch() and
 * playSoundOnHover() don't, so they need a successful attach() first.
 */
#include "ui/topbar/TopBarButton.h"

#include "common/gui/ButtonState.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "platform/display/Window.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/sounds/LobbySoundPlayer.h"

bool TopBarButton::attach(Ref<RaraClip> container, Text name)
{
    _button = container->fishSmartButton(name);
    if (!_button)
        return false;
    _button->clicked()->add(this, &TopBarButton::onClicked);
    // Stored before moveToSecondLocation() can move the button, since nothing else remembers the
    // way back.
    _primaryLocation = GuiUtils::location(displayObject());
    // For "shopButton" this looks for "shopButtonSecondLocation". If there is none, the value
    // stays empty and moveToSecondLocation() leaves the button where it is.
    _secondLocation = ContainerUtils::fishLocation(container, name + "SecondLocation");
    return true;
}

void TopBarButton::destroy()
{
    endCallbacks(this);
    _button = DestroyUtils::destroy(_button);
}

Ref<DisplayObject> TopBarButton::displayObject() const { return _button ? _button->displayObject() : nullptr; }

void TopBarButton::setVisible(bool visible)
{
    if (_button)
        _button->setVisible(visible);
}

void TopBarButton::setResponsive(bool responsive)
{
    if (!_button)
        return;
    _button->setResponsive(responsive);
    // A button that is held down at this moment would otherwise keep its pressed look.
    _button->setButtonState(ButtonState::Up);
}

void TopBarButton::moveToPrimaryLocation()
{
    if (_button)
        GuiUtils::setLocation(displayObject(), _primaryLocation);
}

void TopBarButton::moveToSecondLocation()
{
    if (_button && _secondLocation)
        GuiUtils::setLocation(displayObject(), *_secondLocation);
}

void TopBarButton::onTestersLongTouch(Function<void()> action)
{
    // The player's status is read once, when the button is set up, and not at each touch.
    if (ApplicationPm::isDevModeOrTestPlayer())
        _button->longTouchHelper()->longTouched()->add(action);
}

void TopBarButton::playSoundOnHover()
{
    _button->mouseOver()->add([] { LobbySoundPlayer::instance()->playSound(LobbySoundRole::LobbyButtonOver); });
}

void TopBarButton::toggleStatistics() { Window::the().toggleStatistics(); }
