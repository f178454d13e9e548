#pragma once

#include "runtime/Runtime.h"

// Lets a developer tool take over once the GPU can draw.
class GpuDevHelper : public Object {
    CLASS()
public:
    // A developer tool to start instead of the game. Null, which is normal, lets the start continue.
    static inline Function<void()> onInitQuickTest;
};
