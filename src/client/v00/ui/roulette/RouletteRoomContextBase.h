#pragma once

#include "gameBase/RoomContextBase.h"

// The objects of every roulette room; each kind adds its manager.
class RouletteRoomContextBase : public RoomContextBase {
    CLASS()
public:
    // Modules and scripts listen to it to add objects of their own, which come before the room manager.
    PROPERTY static Ref<Signal<Ref<RoomContextBase>>> createContextBeansSignal() { return beansSignalOf(record()); }

protected:
    void createContextBeans() override;
};
