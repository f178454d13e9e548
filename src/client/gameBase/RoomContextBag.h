#pragma once

#include "runtime/Context.h"

class IRoomContext;
class Room;

// The objects of the room that the player is in: a context below the application's, for one visit.
class RoomContextBag : public Object {
    CLASS()
public:
    RoomContextBag(Ref<Context> parentContext, Ref<Room> room);

    // A room of a game that nobody knows is an error.
    virtual void build();
    virtual void destroy();

    // Null before it is built.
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
