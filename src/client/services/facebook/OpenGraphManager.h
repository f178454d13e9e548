#pragma once

#include "runtime/Runtime.h"

class Room;

// Called when the player does something that could be posted on Facebook. It posts nothing.
class OpenGraphManager : public Object {
    CLASS()
public:
    // The only object of this class, which is created again at every start of the application. Null while the
    // application isn't running.
    static inline Ref<OpenGraphManager> instance;

    void postPlaySlot(Ref<Room>) {}
    void postUnlockSlot(Ref<Room>) {}

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
