#pragma once

#include "gameBase/RoomContextBase.h"

// The objects that every slot room has. A machine adds after them: its regular spin handler, its free-spins handler,
// its sound manager, its reels manager, and its "roomManager".
class SlotRoomContextBase : public RoomContextBase {
    CLASS(scriptable)
public:
    // Modules add their objects here, before the machine's. A restart drops the listeners.
    PROPERTY static Ref<Signal<Ref<SlotRoomContextBase>>> createContextBeansSignal();

protected:
    void createContextBeans() override;
    // Whether the server plays a spin with all that follows from it in one call.
    PROPERTY virtual bool isFullSpin();

private:
    static inline Ref<Signal<Ref<SlotRoomContextBase>>> _createContextBeansSignal;
};
