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
    // Dispatched when a blackjack room is created, before its room manager is added, so that modules and scripts can
    // add objects of their own to the room.
    PROPERTY static Ref<Signal<Ref<RoomContextBase>>> createContextBeansSignal() { return beansSignalOf(record()); }

protected:
    void createContextBeans() override;
};

class BlackjackRoomContextNevada : public BlackjackRoomContextBase {
    CLASS(in nevada)
protected:
    void createContextBeans() override;
};
