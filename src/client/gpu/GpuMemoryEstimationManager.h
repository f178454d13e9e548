#pragma once

#include "runtime/Runtime.h"

// Estimates how much GPU memory the program's textures take. Code that creates or releases a texture has to report it
// here.
class GpuMemoryEstimationManager : public Object {
    CLASS()
public:
    static constexpr int LIMIT_MB = 170, LIMIT_BYTES = LIMIT_MB << 20;
    // While the textures take too much memory, `lastAlertDisplayTime` changes at most once in this time, in
    // milliseconds.
    static constexpr int ALERT_INTERVAL = 15000;
    // The time at which the textures on a phone last took more memory than the limit, as a value of
    // Clock::milliseconds().
    static inline int lastAlertDisplayTime = 0;

    // These functions add the size of a new texture to the estimate. The first function is for pictures, the second one
    // for compressed textures. Pass a negative number for a released texture.
    static void incPngMemBytes(double bytes);
    static void incCtexMemBytes(double bytes);
    static Text getMemoryStatusMessage();

private:
    static inline double _pngBytes = 0, _ctexBytes = 0;
};
