#pragma once

#include "runtime/Runtime.h"

// What the textures of the program take on the GPU, by those who make and release them.
class GpuMemoryEstimationManager : public Object {
    CLASS()
public:
    // Bytes, negative ones for what was released.
    static void incPngMemBytes(double bytes);
    static void incCtexMemBytes(double bytes);
    // One line for the log.
    static Text getMemoryStatusMessage();
};
