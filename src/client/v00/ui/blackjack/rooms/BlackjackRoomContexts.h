#pragma once

#include "gameBase/RoomContextBase.h"
#include "v00/ui/table/TableRoomContextFactory.h"

class BlackjackRoomContextFactory : public TableRoomContextFactory {
    CLASS()
public:
    BlackjackRoomContextFactory();
};

class BlackjackRoomContextBase : public RoomContextBase {
    CLASS()
public:
    // Modules and scripts listen to this signal to add their own objects to the room, before the room manager is added.
    PROPERTY static Ref<Signal<Ref<RoomContextBase>>> createContextBeansSignal() { return beansSignalOf(record()); }

protected:
    void createContextBeans() override;
};

class BlackjackRoomContextNevada : public BlackjackRoomContextBase {
    CLASS(in nevada)
protected:
    void createContextBeans() override;
};
