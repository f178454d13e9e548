#pragma once

#include "gameBase/IRoomContext.h"

class RouletteRoomContextFactory : public Object, public virtual IRoomContextFactory {
    CLASS()
public:
    Ref<IRoomContext> createRoomContext(Text name) override;
    PROPERTY Ref<RoomType> roomType() override;
};
