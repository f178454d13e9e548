#pragma once

#include "runtime/Enum.h"

// What a finger or the mouse does to a button.
class ButtonState : public Enum {
    CLASS()
public:
    static Constant<ButtonState> Up, Over, Down;

    // The label at which a clip shows it.
    PROPERTY Text frameName() const { return "#" + name(); }
};
