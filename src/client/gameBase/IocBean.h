#pragma once

#include "runtime/Runtime.h"

// One of the objects that a game room is made of. It is notified when all of them have started, and when all have been
// destroyed.
class IocBean : public Interface {
    INTERFACE()
    // Called when all objects of the room have started, in the order in which the room lists them.
    virtual void iocInit() = 0;
    // Called when all objects of the room have been destroyed, in the order in which the room lists them.
    virtual void iocDestroy() = 0;
};
