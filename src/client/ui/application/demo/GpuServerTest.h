#pragma once

#include "runtime/Runtime.h"

// Takes over the program, where the server says so, to show the art of a package on a real device.
class GpuServerTest : public Object {
    CLASS()
public:
    PROPERTY static bool isActive();
    static void go();
};
