#pragma once

#include "runtime/Runtime.h"

class Room;

// Called when the player does something that could be posted on Facebook. It posts nothing.
class OpenGraphManager : public Object {
    CLASS()
public:
    // The object that belongs to the application's context. Null while there is no context.
    static inline Ref<OpenGraphManager> instance;

    void postPlaySlot(Ref<Room>) {}
    void postUnlockSlot(Ref<Room>) {}

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
