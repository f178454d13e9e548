#pragma once

#include "runtime/Runtime.h"

class Room;

// Is told what the player could tell the social network about. It posts nothing.
class OpenGraphManager : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<OpenGraphManager> instance;

    void postPlaySlot(Ref<Room>) {}
    void postUnlockSlot(Ref<Room>) {}

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
