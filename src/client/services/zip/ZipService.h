#pragma once

#include "runtime/Runtime.h"

// Whether the device has a faster way to unpack archives than the program's own.
class ZipService : public Object {
    CLASS()
public:
    static inline bool active = false;

    // Looks for one, once in a process.
    static void init();

private:
    static inline bool _isInitialised = false;
};
