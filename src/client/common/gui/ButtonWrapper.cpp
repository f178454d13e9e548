/*
 * Turns a clip into a button: the mouse handlers translate events into the flags _over, _held and
 * _pressed, and redraw() picks the frame label from them. While the button isn't interactive, the
 * handlers ignore the mouse, but setPressed() and reset() still work.
 */
#include "common/gui/ButtonWrapper.h"

#include "common/gui/StageHelper.h"
#include "platform/display/MouseEvent.h"
#include "runtime/Retire.h"
#include "starpak/ui/RaraClip.h"

ButtonWrapper::ButtonWrapper(
    Ref<RaraClip> button, bool toggle, Text upLabel, Text overLabel, Text downLabel, Text downOverLabel)
    : _button(button), _toggle(toggle), _upLabel(upLabel), _upOverLabel(button->hasLabel(overLabel) ? overLabel : "up"),
      _downLabel(downLabel), _downOverLabel(button->hasLabel(downOverLabel) ? downOverLabel : "down")
{
    button->setUseHandCursor(true);
    // With its children left out, the clip receives the mouse events as a whole.
    button->setMouseChildren(false);
    button->addEventListener(MouseEvent::MOUSE_DOWN, {this, &ButtonWrapper::onMouseDown});
    button->addEventListener(MouseEvent::ROLL_OVER, {this, &ButtonWrapper::onRollOver});
    button->addEventListener(MouseEvent::MOUSE_UP, {this, &ButtonWrapper::onMouseUp});
    button->addEventListener(MouseEvent::ROLL_OUT, {this, &ButtonWrapper::onRollOut});
    button->addEventListener(MouseEvent::CLICK, {this, &ButtonWrapper::onClick});
    redraw();
}

Ref<ButtonWrapper> ButtonWrapper::wrapButton(
    Ref<RaraClip> button, bool toggle, Text upLabel, Text overLabel, Text downLabel, Text downOverLabel)
{
    return make<ButtonWrapper>(button, toggle, upLabel, overLabel, downLabel, downOverLabel);
}

void ButtonWrapper::destroy() { retire(this); }

void ButtonWrapper::redraw()
{
    // A listener may have destroyed the button.
    if (!_button)
        return;
    // Away from the pointer, the toggle state decides. Under the pointer only _held counts, so a
    // toggle button that is switched on shows its "over" look there.
    if (!_over)
        _button->gotoAndStop(_pressed ? _downLabel : _upLabel);
    else if (!_held)
        _button->gotoAndStop(_upOverLabel);
    else if (_button->currentLabel() != _downOverLabel)
        _button->gotoAndStop(_downOverLabel);
}

void ButtonWrapper::addClickHandler(AnyFunction callback, Value context)
{
    // There is one callback per button: a second call replaces the first callback and its context.
    _onClick = callback;
    _context = context;
}

void ButtonWrapper::setPressed(bool pressed)
{
    if (pressed == _pressed)
        return;
    _pressed = pressed;
    redraw();
}

void ButtonWrapper::setInteractive(bool interactive)
{
    // Clears the "over" and "held" looks, which the handlers could no longer do once the button is
    // disabled. The roll-out handler runs at every call, even if the pointer wasn't over the
    // button.
    rollOut();
    _interactive = interactive;
}

void ButtonWrapper::reset()
{
    // Also switches a toggle button off. Neither the click callback nor the roll-out handler is
    // called.
    _over = _pressed = _held = false;
    redraw();
}

// ---- The pointer ----

void ButtonWrapper::onMouseDown()
{
    if (!_interactive)
        return;
    _held = true;
    redraw();
}

void ButtonWrapper::onRollOver()
{
    if (!_interactive)
        return;
    _over = true;
    if (_onRollOver)
        _onRollOver();
    redraw();
}

void ButtonWrapper::onMouseUp()
{
    if (!_interactive)
        return;
    _held = false;
    redraw();
}

void ButtonWrapper::onRollOut()
{
    if (_interactive)
        rollOut();
}

void ButtonWrapper::rollOut()
{
    _over = _held = false;
    if (_onRollOut)
        _onRollOut();
    redraw();
}

void ButtonWrapper::onClick(Ref<Event> event)
{
    if (!_interactive)
        return;
    if (_toggle)
        _pressed = !_pressed;
    _held = false;
    _over = true;
    // Drawn before the callback runs, so that the callback already finds the new look and the new
    // value of pressed().
    redraw();
    if (_onClick) {
        // Example: a toggle button that was just switched on passes true, true and the event to a
        // callback with one parameter and no context.
        bool wantsPressed = _context.isNull() && _onClick->parameterCount() == 1;
        const Value arguments[] = {wantsPressed ? Value(_pressed) : _context, _pressed, event};
        _onClick(arguments);
    }
    StageHelper::requestFocus();
}
