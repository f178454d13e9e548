#pragma once

#include "runtime/Runtime.h"

// How a machine's reels resolve a spin.
class SpinMethod : public Enum {
    CLASS()
public:
    static Constant<SpinMethod> ClassicSpin, CollapsingReels;

    // Null for null; an error for another name.
    static Ref<SpinMethod> from(Text name) { return constantNamed<SpinMethod>(name); }
};
