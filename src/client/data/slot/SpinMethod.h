#pragma once

#include "runtime/Runtime.h"

// What happens on the reels after a spin.
class SpinMethod : public Enum {
    CLASS()
public:
    static Constant<SpinMethod> ClassicSpin, CollapsingReels;

    // Returns null for null and throws an error for unknown names.
    static Ref<SpinMethod> from(Text name) { return constantNamed<SpinMethod>(name); }
};
