#pragma once

#include "runtime/Runtime.h"

// What the textures of the program take on the GPU. Whoever makes or releases one says so here.
class GpuMemoryEstimationManager : public Object {
    CLASS()
public:
    static constexpr int LIMIT_MB = 170, LIMIT_BYTES = LIMIT_MB << 20;
    // Duration in milliseconds.
    static constexpr int ALERT_INTERVAL = 15000;
    // When there was last too much on a phone.
    static inline int lastAlertDisplayTime = 0;

    // Of pictures and of compressed textures; negative for what was released.
    static void incPngMemBytes(double bytes);
    static void incCtexMemBytes(double bytes);
    static Text getMemoryStatusMessage();

private:
    static inline double _pngBytes = 0, _ctexBytes = 0;
};
