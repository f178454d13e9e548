#pragma once

#include "runtime/Runtime.h"

class Context;
class Room;
class RoomType;

// Lists the objects that a game room is made of. Together, they are the room's context.
class IRoomContext : public Interface {
    INTERFACE()
    // Adds the objects of the room to its context, which hasn't been built yet.
    virtual void configureBuilder(Ref<Room> room, Ref<Context> contextBuilder) = 0;
    // Called after the room's objects have been connected and started.
    virtual void onInit() = 0;
    // Called after the room's objects have been destroyed.
    virtual void onDestroy() = 0;
};

// Creates the contexts (the lists of objects) for the rooms of one type, such as all slot machines.
class IRoomContextFactory : public Interface {
    INTERFACE()
    // Returns the context for the room of the game with this name. Throws an error if there is no such game.
    virtual Ref<IRoomContext> createRoomContext(Text name) = 0;
    PROPERTY virtual Ref<RoomType> roomType() = 0;
};
