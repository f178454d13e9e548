/*
 * Keeps two buttons in step with the window's full screen state and the game's sound volume. The
 * full screen button reads the state from the window at each refresh, so changes made by other
 * means show up too. The sound button flips its own look first and derives the volume from it.
 * Both classes accept a clip without their button.
 */
#include "ui/topbar/ToggleButtons.h"

#include "common/gui/ButtonState.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/utils/DestroyUtils.h"
#include "gameBase/GameGlobalVolume.h"
#include "platform/display/Window.h"
#include "starpak/ui/RaraClip.h"

void FullScreenToggleButton::init(Ref<RaraClip> topBar)
{
    _button = topBar->fishSmartButton("fullScreenButton");
    // No listener is added without a button, which is why onWindowClicked() can use _button
    // without a test.
    if (!_button)
        return;
    StageHelper::nativeStage()->addEventListener("click", {this, &FullScreenToggleButton::onWindowClicked});
    StageHelper::nativeStage()->addEventListener("fullScreen", {this, &FullScreenToggleButton::refreshView});
    // With a low priority, because popups use the key first.
    StageHelper::stage()->addEventListener("keyUp", {this, &FullScreenToggleButton::onKeyUp}, false, -1);
    refreshView();
}

void FullScreenToggleButton::refreshView()
{
    if (_button)
        _button->setPressed(Window::the().displayState() == "fullScreen");
}

void FullScreenToggleButton::onWindowClicked()
{
    // The native click concerns the whole window, so two tests decide whether it was meant for the
    // button: its state must not be Up, and the object under the mouse must belong to it. The
    // second test fails when a popup covers the button.
    if (_button->buttonState() == ButtonState::Up || !StageHelper::mousePoint)
        return;
    auto hit = StageHelper::stage()->hitTest(*StageHelper::mousePoint);
    if (!hit || !_button->raraClip()->contains(hit))
        return;
    // Any state other than "normal" leads back to "normal", and that includes
    // "fullScreenInteractive", in which the button looks released.
    Window::the().setDisplayState(Window::the().displayState() == "normal" ? "fullScreen" : "normal");
    refreshView();
}

void FullScreenToggleButton::onKeyUp(Ref<KeyEvent> event)
{
    // On Windows, the game starts in the state "fullScreenInteractive", which only the button ends.
    if (event->keyCode == KeyEvent::Escape && !event->isDefaultPrevented()
        && Window::the().displayState() == "fullScreen")
        Window::the().setDisplayState("normal");
}

void FullScreenToggleButton::destroy()
{
    endCallbacks(this);
    _button = DestroyUtils::destroy(_button);
}

void VolumeMuteToggleButton::init(Ref<RaraClip> container)
{
    _button = container->fishSmartButton("volumeToggleButton");
    if (_button)
        _button->clicked()->add(this, &VolumeMuteToggleButton::onClicked);
    refreshView();
}

void VolumeMuteToggleButton::refreshView()
{
    // Only a volume of exactly 0 counts as off. At 0.3 the button looks released.
    if (_button)
        _button->setPressed(GameGlobalVolume::globalSoundVolume() == 0);
}

void VolumeMuteToggleButton::onClicked()
{
    _button->setPressed(!_button->pressed());
    // The earlier volume isn't kept: switching off at 0.3 and on again gives 1.
    GameGlobalVolume::setGlobalSoundVolume(_button->pressed() ? 0 : 1);
}
