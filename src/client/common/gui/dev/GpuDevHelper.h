#pragma once

#include "runtime/Runtime.h"

// Lets a developer tool take over once the GPU can draw.
class GpuDevHelper : public Object {
    CLASS()
public:
    // If set, this is called instead of continuing with the start.
    static inline Function<void()> onInitQuickTest;
};
