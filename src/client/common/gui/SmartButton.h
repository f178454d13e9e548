#pragma once

#include "runtime/Runtime.h"

// The button of the program, over a clip.
class SmartButton : public Object {
    CLASS()
};
