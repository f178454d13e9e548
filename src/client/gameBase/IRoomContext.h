#pragma once

#include "runtime/Runtime.h"

class Context;
class Room;
class RoomType;

// Knows which objects a room is made of.
class IRoomContext : public Interface {
    INTERFACE()
    // Adds them to a context, before it is built.
    virtual void configureBuilder(Ref<Room> room, Ref<Context> contextBuilder) = 0;
    // After that is built, and after it is destroyed.
    virtual void onInit() = 0;
    virtual void onDestroy() = 0;
};

// Knows the games of one type of room.
class IRoomContextFactory : public Interface {
    INTERFACE()
    // By the room's service name. An unknown one is an error.
    virtual Ref<IRoomContext> createRoomContext(Text name) = 0;
    PROPERTY virtual Ref<RoomType> roomType() = 0;
};
