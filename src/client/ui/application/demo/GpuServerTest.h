#pragma once

#include "runtime/Runtime.h"

// Shows the art of a package on a real device instead of the game, if the server asks for it.
class GpuServerTest : public Object {
    CLASS()
public:
    PROPERTY static bool isActive();
    static void go();
};
