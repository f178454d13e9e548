#pragma once

#include "runtime/Context.h"

class Room;

// The objects of the room that the player is in: a context below the application's. There are no rooms yet.
class RoomContextBag : public Object {
    CLASS()
public:
    RoomContextBag(Ref<Context> /*parentContext*/, Ref<Room> /*room*/) {}

    virtual void build() { throw Error("No RoomContextFactory found: there are no rooms yet"); }
    // Null before it is built.
    PROPERTY virtual Ref<Context> context() { return nullptr; }
    virtual void destroy() {}
};
