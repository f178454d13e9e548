#pragma once

#include "platform/events/Event.h"

// What the pointer does to one object, for those who need no touches. The stage tells every object that listens
// to it, from the target up; "mouseMove" and "mouseOver" are told by nobody.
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
