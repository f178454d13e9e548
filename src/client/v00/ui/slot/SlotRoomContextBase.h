#pragma once

#include "gameBase/RoomContextBase.h"

// Lists the objects of every slot room's context. A machine adds its own after them: its handlers for regular spins and
// free spins, its sound manager, its reels manager, and its "roomManager".
class SlotRoomContextBase : public RoomContextBase {
    CLASS(scriptable)
public:
    // Dispatched when a slot room is created, before its room manager is added, so that modules and scripts can add
    // objects of their own to the room.
    PROPERTY static Ref<Signal<Ref<RoomContextBase>>> createContextBeansSignal() { return beansSignalOf(record()); }

protected:
    void createContextBeans() override;
    // Whether one call to the server plays a spin together with everything that follows from it, such as respins.
    PROPERTY virtual bool isFullSpin();
};
