/*
 * Shows one of three sets of placed objects, depending on the button's state, and turns touches
 * into events. Touch events arrive in onTouch, which picks the next state; setState then replaces
 * the children through show. A touch that ends while the state is Down leads to click, which
 * dispatches the event first and the signal second. The listener for touches is attached just
 * while the button is enabled.
 */
#include "starpak/ui/SimpleButton.h"

#include "Platform.h"
#include "common/gui/ButtonWrapperUtils.h"
#include "common/utils/DestroyUtils.h"
#include "platform/display/MouseEvent.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"

SimpleButton::SimpleButton(Ref<RaraPak> pak, Ref<SimpleButtonDefinition> definition)
    : _pak(pak), _definition(definition)
{
    setTouchGroup(true);
    setUseHandCursor(true);
    // Goes through the setter because _enabled starts as false and _state as None: this call
    // attaches the listener and builds the first picture.
    setEnabled(true);
}

void SimpleButton::destroy() { _clicked = DestroyUtils::destroy(_clicked); }

void SimpleButton::setEnabled(bool enabled)
{
    if (enabled == _enabled)
        return;
    _enabled = enabled;
    // Comes before the listener is removed, so a button disabled while pressed doesn't stay in its
    // Down picture.
    setState(Up);
    if (enabled)
        addEventListener("touch", {this, &SimpleButton::onTouch});
    else
        removeEventListener("touch", {this, &SimpleButton::onTouch});
}

// ---- What it shows ----

void SimpleButton::setState(State state)
{
    if (state == _state)
        return;
    _state = state;
    // The new state is already stored here, so without the package in RAM the state changes but
    // the children stay as they were.
    if (_pak->mediaState() != RaraPakMediaState::InRAM)
        return;
    removeChildren();
    show(state == Up ? _definition->up : state == Over ? _definition->over : _definition->down);
    ButtonWrapperUtils::mm(this);
}

void SimpleButton::show(const Ref<List<Ref<RaraClipPlaceObject>>>& objects)
{
    for (auto object : objects) {
        auto child = RaraClip::createChild(_pak, object->objectDefinition, -1, nullptr, object->filters);
        if (object->matrix)
            child->setTransformationMatrix(*object->matrix);
        // An alpha of -1 means that the definition sets none, and the child keeps its own.
        if (object->alpha != -1)
            child->setAlpha(object->alpha);
        if (!object->blendMode.isNull())
            child->setBlendMode(object->blendMode);
        addChild(child);
        // The clip must already be in the button when its first commands run.
        if (auto clip = as<RaraClip>(child))
            clip->constructRaraClip(clip->pak(), clip->definition(), true);
    }
}

// ---- What it hears ----

SimpleButton::State SimpleButton::released()
{
    return Platform::current && Platform::current->isCanvasOrWindows() ? Over : Up;
}

void SimpleButton::onTouch(Ref<TouchEvent> event)
{
    auto touch = event->getTouch(this);
    if (!touch) {
        setState(Up);
        return;
    }
    auto phase = touch->phase();
    if (phase == TouchPhase::Hover) {
        setState(released());
        dispatchEvent(make<MouseEvent>(MouseEvent::ROLL_OVER));
    } else if (phase == TouchPhase::Began) {
        setState(Down);
    } else if (phase == TouchPhase::Moved) {
        bool isOver = bool(hitTest(touch->getLocation(this)));
        // Dragging off a pressed button shows Up and dragging back shows Down again. A release
        // outside therefore finds the state Up and doesn't click.
        if (isOver ? _state == Up : _state == Down)
            setState(isOver ? Down : Up);
    } else if (phase == TouchPhase::Ended && _state == Down) {
        setState(released());
        // The screen may have disappeared while the finger was down.
        if (stage())
            click();
    }
}

void SimpleButton::click()
{
    dispatchEvent(make<MouseEvent>(MouseEvent::CLICK));
    // A listener of the event can have destroyed the button.
    if (_clicked)
        _clicked->dispatch();
}
