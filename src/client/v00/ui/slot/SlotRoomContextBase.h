#pragma once

#include "gameBase/RoomContextBase.h"

// The objects that every slot room has. A machine adds after them: its regular spin handler, its free-spins handler,
// its sound manager, its reels manager, and its "roomManager".
class SlotRoomContextBase : public RoomContextBase {
    CLASS(scriptable)
public:
    // Modules and scripts listen to it to add objects of their own, which come before the room manager.
    PROPERTY static Ref<Signal<Ref<RoomContextBase>>> createContextBeansSignal() { return beansSignalOf(record()); }

protected:
    void createContextBeans() override;
    // Whether the server plays a spin with all that follows from it in one call.
    PROPERTY virtual bool isFullSpin();
};
