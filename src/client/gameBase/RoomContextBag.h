#pragma once

#include "runtime/Context.h"

class IRoomContext;
class Room;

// Creates and destroys the objects of the room that the player is in. Together, they are the room's context, which
// exists for one visit. Its parent is the application's context.
class RoomContextBag : public Object {
    CLASS()
public:
    RoomContextBag(Ref<Context> parentContext, Ref<Room> room);

    // Creates the objects of the room. Throws an error if the room's game is unknown.
    virtual void build();
    virtual void destroy();

    // The context that contains the room's objects. Null before build() and after destroy().
    PROPERTY virtual Ref<Context> context() { return _context; }
    PROPERTY Ref<IRoomContext> roomContext() const { return _roomContext; }
    PROPERTY Ref<Context> parentContext() const { return _parentContext; }
    PROPERTY Ref<Room> room() const { return _room; }
    PROPERTY Text roomServiceName() const { return _roomServiceName; }

private:
    const Ref<Context> _parentContext;
    const Ref<Room> _room;
    Text _roomServiceName;
    Ref<IRoomContext> _roomContext;
    Ref<Context> _context;
};
