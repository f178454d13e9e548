#pragma once

#include "runtime/Runtime.h"

// Whether the symbols stay on the reels after a spin ("ClassicSpin"), or winning symbols disappear and others fall down
// ("CollapsingReels").
class SpinMethod : public Enum {
    CLASS()
public:
    static Constant<SpinMethod> ClassicSpin, CollapsingReels;

    // Returns the method with this name, or null if the name is null. Throws an error for unknown names.
    static Ref<SpinMethod> from(Text name) { return constantNamed<SpinMethod>(name); }
};
