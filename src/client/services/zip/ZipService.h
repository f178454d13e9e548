#pragma once

#include "runtime/Runtime.h"

// Whether the device has a faster way to unpack archives than the program's own.
class ZipService : public Object {
    CLASS()
public:
    static inline bool active = false;

    // Looks for one. Not built yet: the search; it finds none.
    static void init() {}
};
