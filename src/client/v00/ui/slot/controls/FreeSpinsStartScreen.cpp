/*
 * Waits for the player to start the free spins and reports a click or the space key through the
 * same signal. Key events come from the stage, so the listener is added and removed along with the
 * visibility. If the clip is missing, the screen stays inactive.
 */
#include "v00/ui/slot/controls/FreeSpinsStartScreen.h"

#include "common/gui/MouseListener.h"
#include "common/gui/StageHelper.h"
#include "common/utils/DestroyUtils.h"
#include "platform/display/Touch.h"
#include "starpak/ui/RaraClip.h"

void FreeSpinsStartScreen::processClip(Ref<RaraClip> mainContainer)
{
    _component = mainContainer->fishRaraClip("_freeSpinsStartScreen");
    if (!_component)
        return;
    startButton = _component->fishRaraClip("startButton");
    if (startButton)
        MouseListener::addClickListener(startButton, {this, &FreeSpinsStartScreen::onPressed});
    clicked = make<Signal<>>();
}

void FreeSpinsStartScreen::setVisible(bool visible)
{
    if (!_component)
        return;
    _component->setVisible(visible);
    listenToKeys(visible);
}

void FreeSpinsStartScreen::destroy()
{
    _component = startButton = nullptr;
    clicked = DestroyUtils::destroy(clicked);
    listenToKeys(false);
}

void FreeSpinsStartScreen::addClickCallback(Function<void()> callback)
{
    // Requires that processClip() has found the clip, since clicked and _component are null
    // otherwise.
    clicked->addOnce(callback);
    // If the player has pressed the key during the introduction, the key listener was removed before this callback
    // existed.
    listenToKeys(_component->visible());
}

void FreeSpinsStartScreen::onPressed()
{
    // One press of the key ends the listening until the screen is shown again or a new callback is
    // added.
    listenToKeys(false);
    // The signal is null after destroy().
    if (clicked)
        clicked->dispatch();
}

void FreeSpinsStartScreen::onKeyUp(Ref<KeyEvent> event)
{
    if (event->keyCode == KeyEvent::Space)
        onPressed();
}

void FreeSpinsStartScreen::listenToKeys(bool listen)
{
    auto stage = StageHelper::stage();
    if (listen)
        stage->addEventListener("keyUp", {this, &FreeSpinsStartScreen::onKeyUp});
    else if (stage)
        stage->removeEventListener("keyUp", {this, &FreeSpinsStartScreen::onKeyUp});
}
