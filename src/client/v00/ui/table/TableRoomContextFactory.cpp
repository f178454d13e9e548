/*
 * Looks up the context class by name in the map given to the constructor and creates a new
 * instance on each call. An unknown name throws instead of returning null.
 */
#include "v00/ui/table/TableRoomContextFactory.h"

#include "data/lobby/Room.h"

TableRoomContextFactory::TableRoomContextFactory(
    Ref<RoomType> roomType, std::initializer_list<Contexts::Entry> contexts)
    : _roomType(std::move(roomType)), _contextClasses(make<Contexts>(contexts))
{
}

Ref<IRoomContext> TableRoomContextFactory::createRoomContext(Text name)
{
    if (!_contextClasses->has(name))
        throw Error("No " + _roomType->name() + " Room Context Class found for " + name);
    return as<IRoomContext>(_contextClasses->get(name)->newInstance());
}
