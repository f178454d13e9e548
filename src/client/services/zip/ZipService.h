#pragma once

#include "runtime/Runtime.h"

// Knows whether the device can unpack archives faster than the application itself.
class ZipService : public Object {
    CLASS()
public:
    static inline bool active = false;

    // Checks the device, but only once in a process.
    static void init();

private:
    static inline bool _isInitialised = false;
};
