/*
 * Turns the touch events of a display object into signals for pressing, clicking, hovering and
 * leaving. onTouch() derives the next state from the touch phase and the current state, and
 * become() stores it and tells the listeners.
 */
#include "common/gui/TouchHelper.h"

#include "platform/display/Touch.h"
#include "runtime/Retire.h"

TouchHelper::TouchHelper(Ref<DisplayObject> object, Ref<DisplayObject> excluded) : _object(object)
{
    addExcluded(excluded);
    object->setTouchable(true);
    object->addEventListener("touch", {this, &TouchHelper::onTouch});
}

void TouchHelper::addExcluded(Ref<DisplayObject> object)
{
    if (object)
        _excluded->push(object);
}

void TouchHelper::onTouch(Ref<TouchEvent> event)
{
    // An earlier listener of the same event may have destroyed this helper.
    if (!_object)
        return;
    auto touch = event->getTouch(_object);
    // A touch on an excluded object counts as no touch at all, so it also cancels a press.
    for (auto excluded : _excluded)
        if (event->getTouch(excluded))
            touch = nullptr;
    auto phase = touch ? touch->phase() : nullptr;
    if (!touch) {
        become(ButtonState::Up, _mouseRollOut);
    } else if (phase == TouchPhase::Hover) {
        become(ButtonState::Over, _mouseOver);
    } else if (phase == TouchPhase::Began && _state != ButtonState::Down) {
        become(ButtonState::Down, _mouseDown);
    } else if (phase == TouchPhase::Moved) {
        // Dragging a pressed pointer off the object releases it, and dragging it back presses it
        // again. Ending the touch outside therefore gives no click.
        bool isHit = bool(_object->hitTest(touch->getLocation(_object)));
        if (_state == ButtonState::Down && !isHit)
            become(ButtonState::Up, _mouseRollOut);
        else if (_state == ButtonState::Up && isHit)
            become(ButtonState::Down, _mouseDown);
    } else if (phase == TouchPhase::Ended && _state == ButtonState::Down) {
        become(ButtonState::Over, _clicked);
    }
}

void TouchHelper::become(Ref<ButtonState> state, const Ref<Signal<>>& told)
{
    // Stored before the dispatch, because a listener may destroy this helper.
    _state = state;
    told->dispatch();
}

void TouchHelper::destroy() { retire(this); }
