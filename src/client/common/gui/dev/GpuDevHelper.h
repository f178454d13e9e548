#pragma once

#include "runtime/Runtime.h"

class GpuDevHelper : public Object {
    CLASS()
public:
    // Set by a developer's tool, it is called in place of what would follow once the GPU draws.
    static inline Function<void()> onInitQuickTest;
};
