#include "gameBase/RoomContextFactoryManager.h"

static constexpr const char* kFactories[] = {"SlotsRoomContextFactory", "RouletteRoomContextFactory",
    "BlackjackRoomContextFactory", "VideoPokerRoomContextFactory", "BaccaratRoomContextFactory"};

void RoomContextFactoryManager::addFactory(Ref<Object> factory)
{
    if (!_factories)
        _factories = make<List<Ref<Object>>>();
    _factories->push(factory);
}

void RoomContextFactoryManager::addKnownFactories()
{
    for (auto* name : kFactories)
        if (auto* type = Class::findSimplyNamed(name))
            addFactory(type->newInstance());
}
