#pragma once

#include "runtime/Runtime.h"

// What happens on the reels after a spin.
class SpinMethod : public Enum {
    CLASS()
public:
    static Constant<SpinMethod> ClassicSpin, CollapsingReels;

    // Returns the method with this name, or null if the name is null. Throws an error for unknown names.
    static Ref<SpinMethod> from(Text name) { return constantNamed<SpinMethod>(name); }
};
