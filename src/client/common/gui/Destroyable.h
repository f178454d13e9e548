#pragma once

#include "runtime/Runtime.h"

// Holds listeners, timers or display objects, and lets go of them when asked. It may be asked twice.
class Destroyable : public Interface {
    INTERFACE()
    virtual void destroy() = 0;
};
