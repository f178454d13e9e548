#pragma once

#include "runtime/Runtime.h"

// An object of a room's context that is notified when all objects have started, and when all have been destroyed.
class IocBean : public Interface {
    INTERFACE()
    // Called after the ON_INIT functions of all objects, in the order of the context's list.
    virtual void iocInit() = 0;
    // Called after the ON_DESTROY functions of all objects, in the same order.
    virtual void iocDestroy() = 0;
};
