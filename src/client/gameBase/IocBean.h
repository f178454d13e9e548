#pragma once

#include "runtime/Runtime.h"

// An object of a room's context that wants to know when all the others are there, and when they are gone.
class IocBean : public Interface {
    INTERFACE()
    // After the ON_INIT of all, in the order of the context's list.
    virtual void iocInit() = 0;
    // After the ON_DESTROY of all, in the same order.
    virtual void iocDestroy() = 0;
};
