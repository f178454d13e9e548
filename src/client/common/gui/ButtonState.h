#pragma once

#include "runtime/Enum.h"

// Whether a button is idle, under the mouse pointer, or pressed.
class ButtonState : public Enum {
    CLASS()
public:
    static Constant<ButtonState> Up, Over, Down;

    // The frame label at which a button's clip shows this state.
    PROPERTY Text frameName() const { return "#" + name(); }
};
