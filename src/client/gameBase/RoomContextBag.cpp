/*
 * Builds and tears down the objects of one room visit. build() gets the room's own list of objects
 * from the factory for its type, lets it fill a new context under the parent context, builds that
 * and then calls onInit(). destroy() reverses this, and also cleans up after a build() that failed
 * halfway.
 */
#include "gameBase/RoomContextBag.h"

#include "data/lobby/Room.h"
#include "gameBase/RoomContextFactoryManager.h"
#include "platform/log/Log.h"

static constinit Log logger(RoomContextBag::record);

// The name is read from the member _room, since the parameter has already been moved from. This
// needs _room to be declared before _roomServiceName in the class.
RoomContextBag::RoomContextBag(Ref<Context> parentContext, Ref<Room> room)
    : _parentContext(std::move(parentContext)), _room(std::move(room)), _roomServiceName(_room->serviceName)
{
}

void RoomContextBag::build()
{
    logger.info("Building Wiring Context for room {0}", _roomServiceName);
    auto roomContext = RoomContextFactoryManager::getFactory(_room->roomType)->createRoomContext(_roomServiceName);
    // This is set first, so that the objects that have already started are stopped if another one fails.
    _context = make<Context>(_parentContext);
    roomContext->configureBuilder(_room, _context);
    _context->build();
    // Set only after the context was built, so that destroy() doesn't call onDestroy() for a room
    // whose objects never all started.
    _roomContext = roomContext;
    _roomContext->onInit();
    logger.info("Successfully Built Wiring Context for room {0}\n", _roomServiceName);
}

void RoomContextBag::destroy()
{
    _roomServiceName = nullptr;
    // Clearing the field first means that context() is already null while the objects are
    // destroyed, and that a second call does nothing.
    auto context = std::exchange(_context, nullptr);
    if (!context)
        return;
    context->destroy();
    if (_roomContext)
        _roomContext->onDestroy();
}
