#pragma once

#include "platform/display/DisplayObject.h"

class TouchPhase : public Enum {
    CLASS()
public:
    static Constant<TouchPhase> Hover, Began, Moved, Stationary, Ended;
};

// One finger or the mouse, from its beginning to its end. It keeps the target it began on.
class Touch : public Object {
    CLASS()
public:
    PROPERTY int id() const { return _id; }
    PROPERTY Ref<TouchPhase> phase() const { return _phase; }
    PROPERTY Ref<DisplayObject> target() const { return _target; }
    // In pixels of the stage.
    PROPERTY double globalX() const { return _global.x; }
    PROPERTY double globalY() const { return _global.y; }
    Point getLocation(Ref<DisplayObject> space) const;
    // Whether the object is the target, or was above it when the touch began.
    bool isTouching(Ref<DisplayObject> object) const;
    // The system took it away: it is told of as a move far off and an end there, so that nothing is clicked.
    PROPERTY bool isCancelled() const { return _global == kFarOff; }

private:
    friend class Stage;
    static constexpr Point kFarOff{-1e6, -1e6};
    bool isDown() const { return _phase != TouchPhase::Hover.ref(); }

    int _id = 0;
    Ref<TouchPhase> _phase;
    Ref<DisplayObject> _target;
    // From the target up to the stage, as they stood when it began.
    std::vector<Ref<DisplayObject>> _chain;
    Point _global;
};

// "touch": all touches that live now. It bubbles from the target to the stage, and each object gets it once. An
// object that the pointer has left gets one without a touch of its own.
class TouchEvent : public Event {
    CLASS()
public:
    explicit TouchEvent(Ref<List<Ref<Touch>>> touches = nullptr) : Event("touch", true), touches(std::move(touches)) {}

    const Ref<List<Ref<Touch>>> touches;

    // The first one on the object or in it, of that phase if one is given; or null.
    Ref<Touch> getTouch(Ref<DisplayObject> on, Ref<TouchPhase> phase = nullptr) const;
    Ref<List<Ref<Touch>>> getTouches(Ref<DisplayObject> on, Ref<TouchPhase> phase = nullptr) const;
};

// "keyDown" and "keyUp", to the stage and to the field with the focus. Letters by their capital's code.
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

// "textInput", to the field with the focus: what the player typed, as the system's keyboard makes it.
class TextInputEvent : public Event {
    CLASS()
public:
    explicit TextInputEvent(Text text = "") : Event("textInput"), text(std::move(text)) {}
    const Text text;
};
