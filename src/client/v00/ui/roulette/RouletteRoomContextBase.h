#pragma once

#include "gameBase/RoomContextBase.h"

// The objects that all roulette rooms have. Each kind of room adds its own manager.
class RouletteRoomContextBase : public RoomContextBase {
    CLASS()
public:
    // Dispatched when a roulette room is created, before its room manager is added, so that modules and scripts can add
    // objects of their own to the room.
    PROPERTY static Ref<Signal<Ref<RoomContextBase>>> createContextBeansSignal() { return beansSignalOf(record()); }

protected:
    void createContextBeans() override;
};
