#pragma once

#include "gameBase/RoomContextBase.h"

// The objects of every roulette room; each kind adds its manager.
class RouletteRoomContextBase : public RoomContextBase {
    CLASS()
public:
    // For modules and scripts that add objects of their own. A restart drops its listeners.
    PROPERTY static Ref<Signal<Ref<RouletteRoomContextBase>>> createContextBeansSignal();

protected:
    void createContextBeans() override;

private:
    static inline Ref<Signal<Ref<RouletteRoomContextBase>>> _createContextBeansSignal;
};
