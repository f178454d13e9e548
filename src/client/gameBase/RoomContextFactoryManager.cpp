/*
 * Keeps one shared list of room context factories and picks the first that fits a room type.
 */
#include "gameBase/RoomContextFactoryManager.h"

#include "common/utils/RequiredClass.h"
#include "data/lobby/Room.h"

static constexpr const char* kFactories[] = {"SlotsRoomContextFactory", "RouletteRoomContextFactory",
    "BlackjackRoomContextFactory", "VideoPokerRoomContextFactory", "BaccaratRoomContextFactory"};

Ref<List<Ref<IRoomContextFactory>>> RoomContextFactoryManager::factories()
{
    // Made on first use, so the other functions can call factories() without checking for null.
    if (!_factories)
        _factories = make<List<Ref<IRoomContextFactory>>>();
    return _factories;
}

void RoomContextFactoryManager::addFactory(Ref<IRoomContextFactory> factory) { factories()->push(factory); }

void RoomContextFactoryManager::addKnownFactories()
{
    // Removes the factories of a start that has failed, because the modules add their slot machines to the latest ones.
    factories()->clear();
    // The order matters if two factories have the same type, because getFactory() takes the
    // earlier one.
    for (auto* name : kFactories)
        addFactory(as<IRoomContextFactory>(requiredClass(name).newInstance()));
}

Ref<IRoomContextFactory> RoomContextFactoryManager::getFactory(Ref<RoomType> roomType)
{
    for (auto factory : factories())
        if (factory->roomType() == roomType)
            return factory;
    // A null type can get here too, so its name is only read if there is one.
    throw Error("No RoomContextFactory found for Room Type - " + (roomType ? roomType->name() : Text()));
}
