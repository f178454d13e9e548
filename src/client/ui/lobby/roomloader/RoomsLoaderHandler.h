#pragma once

#include "platform/display/Container.h"

class Room;

// The screen between the lobby and a room. There is none yet: its intro and outro are over at once.
class RoomsLoaderHandler : public Object {
    CLASS()
public:
    // Calls back with the room's id when the room can be entered.
    virtual void initAndAdd(Ref<Container> /*parent*/, Ref<Room> room, Function<void(double)> loadRoom);
    virtual void playOutro(Function<void()> completed) { completed(); }
    virtual void dispose() {}
};
