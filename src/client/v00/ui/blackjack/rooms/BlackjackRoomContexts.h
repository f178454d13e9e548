#pragma once

#include "gameBase/RoomContextBase.h"
#include "v00/ui/cards/CardRoomContextFactory.h"

class BlackjackRoomContextFactory : public CardRoomContextFactory {
    CLASS()
public:
    BlackjackRoomContextFactory();
    PROPERTY Ref<RoomType> roomType() override;
};

class BlackjackRoomContextBase : public RoomContextBase {
    CLASS()
public:
    // Its listeners add their objects after the table's own, and before the room manager. A restart removes them.
    PROPERTY static Ref<Signal<Ref<RoomContextBase>>> createContextBeansSignal();

protected:
    void createContextBeans() override;

private:
    static inline Ref<Signal<Ref<RoomContextBase>>> _createContextBeansSignal;
};

class BlackjackRoomContextNevada : public BlackjackRoomContextBase {
    CLASS(in nevada)
protected:
    void createContextBeans() override;
};
