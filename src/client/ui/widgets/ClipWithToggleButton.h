#pragma once

#include "runtime/Runtime.h"

// A clip that its button "toggleClipButton" shows and hides.
class ClipWithToggleButton : public Object {
    CLASS()
public:
    // Lets frame labels name it.
    static void register_() {}
};
