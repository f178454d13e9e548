#pragma once

#include "runtime/Runtime.h"

class ITask;

// The tutorial of the room in which a new player starts.
class RoomTutorialManager : public Object {
    CLASS(scriptable)
public:
    // Prepares the tutorial. Called when the room is built.
    virtual void init() {}
    // Returns the task that replaces the popups usually shown on entering a room, or null.
    virtual Ref<ITask> getFirstDisplayTask() { return nullptr; }
};
