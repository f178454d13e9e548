#pragma once

#include "runtime/Runtime.h"

// Knows whether the device can unpack archives faster than the application itself.
class ZipService : public Object {
    CLASS()
public:
    static inline bool active = false;

    // Finds out whether the device can unpack archives. Only the first call in a process has an effect.
    static void init();

private:
    static inline bool _isInitialised = false;
};
