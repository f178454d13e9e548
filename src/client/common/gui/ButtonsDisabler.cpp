#include "common/gui/ButtonsDisabler.h"

#include "starpak/ui/RaraClip.h"

Ref<ButtonsDisabler> ButtonsDisabler::excludeButton(Ref<SmartButton> button)
{
    if (button)
        _excluded->push(button);
    return this;
}

Ref<ButtonsDisabler> ButtonsDisabler::makeButtonsUnresponsive(bool moveToUpState)
{
    freeze(_container, moveToUpState);
    return this;
}

void ButtonsDisabler::freeze(const Ref<Container>& container, bool moveToUpState)
{
    // Copy the children, because changing a button's look can run commands that add or remove some.
    auto children = container->children();
    for (auto& child : children) {
        if (auto clip = as<RaraClip>(child)) {
            auto button = SmartButton::getSmartButton(clip);
            if (button && !_excluded->contains(button)) {
                if (button->responsive()) {
                    button->setResponsive(false);
                    _changed->push(button);
                }
                if (moveToUpState)
                    button->setButtonState(ButtonState::Up);
            }
            freeze(clip, moveToUpState);
        } else if (child->typeInt() == 1) {
            freeze(as<Container>(child), moveToUpState);
        }
    }
}

Ref<ButtonsDisabler> ButtonsDisabler::restoreButtons()
{
    for (auto button : _changed) {
        // The button was disabled while it was pressed, so it doesn't know that the press has ended.
        if (button->buttonState() == ButtonState::Down)
            button->setButtonState(ButtonState::Up);
        button->setResponsive(true);
    }
    _changed->clear();
    _excluded->clear();
    return this;
}

void ButtonsDisabler::destroy()
{
    restoreButtons();
    _container = nullptr;
}
