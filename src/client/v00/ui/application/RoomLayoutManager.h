#pragma once

#include "ui/application/layout2/ILayoutComponent.h"

// Lays out the parts of a room around its game.
class RoomLayoutManager : public Object {
    CLASS()
public:
    // Null outside a room.
    static inline Ref<RoomLayoutManager> instance;

    // From now on it is laid out with the room.
    virtual void addLayoutComponent(Ref<ILayoutComponent>) {}
};
