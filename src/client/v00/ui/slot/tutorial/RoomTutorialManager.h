#pragma once

#include "runtime/Runtime.h"

class ITask;

// Shows a new player around the first room.
class RoomTutorialManager : public Object {
    CLASS(scriptable)
public:
    // When the room is built.
    virtual void init() {}
    // It runs in place of the popups that greet a player in a room. Null for none.
    virtual Ref<ITask> getFirstDisplayTask() { return nullptr; }
};
