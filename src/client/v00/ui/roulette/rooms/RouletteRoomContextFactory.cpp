/*
 * Presets the table factory for roulette, with "Atlantic" as its one room name and context class.
 */
#include "v00/ui/roulette/rooms/RouletteRoomContextFactory.h"

#include "data/lobby/Room.h"
#include "v00/ui/roulette/rooms/atlantic/RouletteRoomAtlantic.h"

RouletteRoomContextFactory::RouletteRoomContextFactory()
    : TableRoomContextFactory(RoomType::Roulette, {{"Atlantic", RouletteRoomContextAtlantic::record().ref()}})
{
}
