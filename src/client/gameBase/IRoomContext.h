#pragma once

#include "runtime/Runtime.h"

class Context;
class Room;
class RoomType;

// Lists the objects that a room is made of.
class IRoomContext : public Interface {
    INTERFACE()
    // Adds the objects to a context that hasn't been built yet.
    virtual void configureBuilder(Ref<Room> room, Ref<Context> contextBuilder) = 0;
    // Called after the context has been built.
    virtual void onInit() = 0;
    // Called after the context has been destroyed.
    virtual void onDestroy() = 0;
};

// Creates the room contexts for all games of one room type.
class IRoomContextFactory : public Interface {
    INTERFACE()
    // Returns the context for the game with this service name. Throws an error if there is no such game.
    virtual Ref<IRoomContext> createRoomContext(Text name) = 0;
    PROPERTY virtual Ref<RoomType> roomType() = 0;
};
