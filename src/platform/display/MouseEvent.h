#pragma once

#include "platform/events/Event.h"

// What the mouse or a finger does to an object, for code that doesn't need touch events. The stage dispatches it to all
// objects that listen, from the target upwards. "mouseMove" and "mouseOver" are never dispatched.
class MouseEvent : public Event {
    CLASS()
public:
    static inline const char* const CLICK = "click";
    static inline const char* const ROLL_OVER = "rollOver";
    static inline const char* const ROLL_OUT = "rollOut";
    static inline const char* const MOUSE_MOVE = "mouseMove";
    static inline const char* const MOUSE_DOWN = "mouseDown";
    static inline const char* const MOUSE_OVER = "mouseOver";
    static inline const char* const MOUSE_UP = "mouseUp";

    explicit MouseEvent(Text type = nullptr, bool bubbles = false) : Event(std::move(type), bubbles) {}
};
