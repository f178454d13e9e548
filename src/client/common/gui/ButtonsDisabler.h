#pragma once

#include "common/gui/SmartButton.h"

class Container;

// Makes all buttons in a container ignore touches, and later restores those that it has changed.
//
//     _disabler = ButtonsDisabler::create(list)->excludeButton(close)->makeButtonsUnresponsive();
//     _disabler = DestroyUtils::destroy(_disabler);
class ButtonsDisabler : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit ButtonsDisabler(Ref<Container> container) : _container(std::move(container)) {}
    static Ref<ButtonsDisabler> create(Ref<Container> container) { return make<ButtonsDisabler>(container); }

    // Lets this button keep working. Null is ignored. Returns this object, so that calls can be chained.
    Ref<ButtonsDisabler> excludeButton(Ref<SmartButton> button);
    Ref<ButtonsDisabler> makeButtonsUnresponsive(bool moveToUpState = false);
    // Lets the buttons react to touches again, and forgets which ones were excluded.
    Ref<ButtonsDisabler> restoreButtons();
    void destroy() override;

private:
    void freeze(const Ref<Container>& container, bool moveToUpState);

    Ref<Container> _container;
    Ref<List<Ref<SmartButton>>> _changed = make<List<Ref<SmartButton>>>();
    Ref<List<Ref<SmartButton>>> _excluded = make<List<Ref<SmartButton>>>();
};
