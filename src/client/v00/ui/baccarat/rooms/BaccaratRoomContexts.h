#pragma once

#include "gameBase/RoomContextBase.h"
#include "v00/ui/cards/CardRoomContextFactory.h"

class BaccaratRoomContextFactory : public CardRoomContextFactory {
    CLASS()
public:
    BaccaratRoomContextFactory();
    PROPERTY Ref<RoomType> roomType() override;
};

class BaccaratRoomContextBase : public RoomContextBase {
    CLASS()
public:
    // Its listeners add their objects after the table's own, and before the room manager. A restart removes them.
    PROPERTY static Ref<Signal<Ref<RoomContextBase>>> createContextBeansSignal();

protected:
    void createContextBeans() override;

private:
    static inline Ref<Signal<Ref<RoomContextBase>>> _createContextBeansSignal;
};

class BaccaratRoomContextMacau : public BaccaratRoomContextBase {
    CLASS(in macau)
protected:
    void createContextBeans() override;
};
