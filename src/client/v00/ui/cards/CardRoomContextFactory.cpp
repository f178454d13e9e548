/*
 * Creates a room's context from the class registered under the room's name, and throws for an
 * unregistered name.
 */
#include "v00/ui/cards/CardRoomContextFactory.h"

#include "data/lobby/Room.h"

Ref<IRoomContext> CardRoomContextFactory::createRoomContext(Text name)
{
    if (!_contextClasses->has(name))
        throw Error("No " + roomType()->name() + " Room Context Class found for " + name);
    return as<IRoomContext>(_contextClasses->get(name)->newInstance());
}
