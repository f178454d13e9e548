#pragma once

#include "runtime/Runtime.h"

// Takes over the program to show the art of a package on a real device. Not built yet: the test.
class GpuServerTest : public Object {
    CLASS()
public:
    PROPERTY static bool isActive() { return false; }
    static void go() {}
};
