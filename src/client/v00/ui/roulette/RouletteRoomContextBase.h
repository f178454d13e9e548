#pragma once

#include "gameBase/RoomContextBase.h"

// The objects that all roulette rooms have. Each kind of room adds its own manager.
class RouletteRoomContextBase : public RoomContextBase {
    CLASS()
public:
    // Modules and scripts listen to it to add objects of their own, which come before the room manager.
    PROPERTY static Ref<Signal<Ref<RoomContextBase>>> createContextBeansSignal() { return beansSignalOf(record()); }

protected:
    void createContextBeans() override;
};
