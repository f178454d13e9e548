#include "ui/lobby/roomloader/RoomsLoaderHandler.h"

#include "data/lobby/Room.h"

void RoomsLoaderHandler::initAndAdd(Ref<Container>, Ref<Room> room, Function<void(double)> loadRoom)
{
    loadRoom(room->id);
}
