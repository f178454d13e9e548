#pragma once

#include "runtime/Runtime.h"

// An object that holds listeners, timers or display objects, and releases them in destroy(). It must be possible to
// call destroy() twice.
class Destroyable : public Interface {
    INTERFACE()
    virtual void destroy() = 0;
};
