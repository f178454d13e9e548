#pragma once

#include "runtime/Runtime.h"

// Where a developer tries something out before the screens come.
class GpuQuickTest : public Object {
    CLASS()
public:
    static void checkGpuQuickTest() {}
};
