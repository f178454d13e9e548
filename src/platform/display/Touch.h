#pragma once

#include "platform/display/DisplayObject.h"

// The state of a touch. Hover means that the mouse moves without a pressed button.
class TouchPhase : public Enum {
    CLASS()
public:
    static Constant<TouchPhase> Hover, Began, Moved, Stationary, Ended;
};

// A touch by a finger or by the mouse, from its beginning to its end. It keeps the target on which it began.
class Touch : public Object {
    CLASS()
public:
    PROPERTY int id() const { return _id; }
    PROPERTY Ref<TouchPhase> phase() const { return _phase; }
    PROPERTY Ref<DisplayObject> target() const { return _target; }
    // The current position, in pixels of the stage.
    PROPERTY double globalX() const { return _global.x; }
    PROPERTY double globalY() const { return _global.y; }
    Point getLocation(Ref<DisplayObject> space) const;
    // Returns true if the object is the target, or contained it when the touch began.
    bool isTouching(Ref<DisplayObject> object) const;
    // True if the system has taken the touch away. It then moves far away and ends there, so that nothing is clicked.
    PROPERTY bool isCancelled() const { return _global == kFarOff; }

private:
    friend class Stage;
    static constexpr Point kFarOff{-1e6, -1e6};
    bool isDown() const { return _phase != TouchPhase::Hover.ref(); }

    int _id = 0;
    Ref<TouchPhase> _phase;
    Ref<DisplayObject> _target;
    // The target and all containers above it, up to the stage, as they were when the touch began.
    std::vector<Ref<DisplayObject>> _chain;
    Point _global;
};

// The event "touch", which carries all current touches. It is dispatched to the target and the containers above it,
// once to each. An object that the pointer has left gets an event that has no touch on this object.
class TouchEvent : public Event {
    CLASS()
public:
    explicit TouchEvent(Ref<List<Ref<Touch>>> touches = nullptr) : Event("touch", true), touches(std::move(touches)) {}

    const Ref<List<Ref<Touch>>> touches;

    // Returns the first touch on the object or inside it, or null. If `phase` is set, only touches in this phase count.
    Ref<Touch> getTouch(Ref<DisplayObject> on, Ref<TouchPhase> phase = nullptr) const;
    Ref<List<Ref<Touch>>> getTouches(Ref<DisplayObject> on, Ref<TouchPhase> phase = nullptr) const;
};

// The events "keyDown" and "keyUp". They are dispatched to the stage and to the object with the focus. The code of a
// letter is that of its capital.
class KeyEvent : public Event {
    CLASS()
public:
    explicit KeyEvent(Text type = "keyDown", int keyCode = 0, bool ctrl = false, bool alt = false, bool shift = false)
        : Event(std::move(type)), keyCode(keyCode), ctrlKey(ctrl), altKey(alt), shiftKey(shift)
    {
    }
    const int keyCode;
    const bool ctrlKey, altKey, shiftKey;

    enum Code {
        Backspace = 8,
        Tab = 9,
        Enter = 13,
        Escape = 27,
        Space = 32,
        PageUp = 33,
        PageDown = 34,
        End = 35,
        Home = 36,
        Left = 37,
        Up = 38,
        Right = 39,
        Down = 40,
        Delete = 46,
        F1 = 112,
        BackQuote = 192,
        Back = 16777238,
        Search = 16777247
    };
};

// The event "textInput", with the text that the player has typed. It is dispatched to the object with the focus.
class TextInputEvent : public Event {
    CLASS()
public:
    explicit TextInputEvent(Text text = "") : Event("textInput"), text(std::move(text)) {}
    const Text text;
};
