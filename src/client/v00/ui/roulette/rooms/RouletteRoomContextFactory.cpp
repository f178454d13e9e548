#include "v00/ui/roulette/rooms/RouletteRoomContextFactory.h"

#include "data/lobby/Room.h"
#include "v00/ui/roulette/rooms/atlantic/RouletteRoomAtlantic.h"

Ref<RoomType> RouletteRoomContextFactory::roomType() { return RoomType::Roulette; }

Ref<IRoomContext> RouletteRoomContextFactory::createRoomContext(Text name)
{
    if (name == "Atlantic")
        return make<RouletteRoomContextAtlantic>();
    throw Error("No " + roomType()->name() + " Room Context Class found for " + name);
}
