#pragma once

#include "gameBase/RoomContextBase.h"

// The objects that all roulette rooms have. Each kind of room adds its own manager.
class RouletteRoomContextBase : public RoomContextBase {
    CLASS()
public:
    // Modules and scripts listen to this signal to add their own objects to the room, before the room manager is added.
    PROPERTY static Ref<Signal<Ref<RoomContextBase>>> createContextBeansSignal() { return beansSignalOf(record()); }

protected:
    void createContextBeans() override;
};
