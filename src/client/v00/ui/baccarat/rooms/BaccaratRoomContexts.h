#pragma once

#include "gameBase/RoomContextBase.h"
#include "v00/ui/table/TableRoomContextFactory.h"

class BaccaratRoomContextFactory : public TableRoomContextFactory {
    CLASS()
public:
    BaccaratRoomContextFactory();
};

class BaccaratRoomContextBase : public RoomContextBase {
    CLASS()
public:
    // Dispatched when a baccarat room is created, before its room manager is added, so that modules and scripts can add
    // objects of their own to the room.
    PROPERTY static Ref<Signal<Ref<RoomContextBase>>> createContextBeansSignal() { return beansSignalOf(record()); }

protected:
    void createContextBeans() override;
};

class BaccaratRoomContextMacau : public BaccaratRoomContextBase {
    CLASS(in macau)
protected:
    void createContextBeans() override;
};
