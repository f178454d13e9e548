#pragma once

#include "common/gui/Destroyable.h"

class Event;
class RaraClip;

// An older kind of button. It shows the labels "up", "over", "down" and "downOver" of a clip, and can be a toggle
// button.
class ButtonWrapper : public Object, public virtual Destroyable {
    CLASS()
public:
    // Makes a button of the clip, which has a label for each state of the button. If the label for "over" is missing,
    // the button shows "up" instead; if the one for "downOver" is missing, it shows "down".
    explicit ButtonWrapper(Ref<RaraClip> button, bool toggle = false, Text upLabel = "up", Text overLabel = "over",
        Text downLabel = "down", Text downOverLabel = "downOver");
    static Ref<ButtonWrapper> wrapButton(Ref<RaraClip> button, bool toggle = false, Text upLabel = "up",
        Text overLabel = "over", Text downLabel = "down", Text downOverLabel = "downOver");

    // Calls the callback at every click, with the context, `pressed` and the event. Without a context, a callback with
    // a single parameter gets `pressed`.
    void addClickHandler(AnyFunction callback, Value context = nullptr);
    void addRollOverHandler(Function<void()> handler) { _onRollOver = std::move(handler); }
    void addRollOutHandler(Function<void()> handler) { _onRollOut = std::move(handler); }

    PROPERTY Ref<RaraClip> button() const { return _button; }
    // True if a toggle button is switched on.
    PROPERTY bool pressed() const { return _pressed; }
    PROPERTY void setPressed(bool pressed);
    PROPERTY bool interactive() const { return _interactive; }
    PROPERTY void setInteractive(bool interactive);
    void reset();
    void destroy() override;

private:
    void onMouseDown();
    void onRollOver();
    void onMouseUp();
    void onRollOut();
    void rollOut();
    void onClick(Ref<Event> event);
    void redraw();

    Ref<RaraClip> _button;
    bool _toggle;
    Text _upLabel, _upOverLabel, _downLabel, _downOverLabel;
    bool _over = false;
    bool _held = false;
    bool _pressed = false;
    bool _interactive = true;
    AnyFunction _onClick;
    Value _context = nullptr;
    Function<void()> _onRollOver, _onRollOut;
};
