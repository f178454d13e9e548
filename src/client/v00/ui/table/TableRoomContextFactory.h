#pragma once

#include "gameBase/IRoomContext.h"

// Creates the context of a room, which contains all its objects, for one kind of table, such as roulette. The room's
// service name determines the class of the context.
class TableRoomContextFactory : public Object, public virtual IRoomContextFactory {
    CLASS()
public:
    Ref<IRoomContext> createRoomContext(Text name) override;
    PROPERTY Ref<RoomType> roomType() override { return _roomType; }

protected:
    using Contexts = Map<Text, Ref<Class>>;
    TableRoomContextFactory(Ref<RoomType> roomType, std::initializer_list<Contexts::Entry> contexts);

private:
    Ref<RoomType> _roomType;
    Ref<Contexts> _contextClasses;
};
