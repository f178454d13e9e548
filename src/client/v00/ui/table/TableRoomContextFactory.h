#pragma once

#include "gameBase/IRoomContext.h"

// Creates the contexts of one table game's rooms, which it knows by their service names.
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
