#pragma once

#include "data/lobby/Room.h"
#include "ui/rooms/SharedRoomManager.h"
#include "v00/ui/application/RoomLayoutManager.h"

// A room that is entered, and no more.
struct OneRoom : Object, virtual IRoomManager {
    explicit OneRoom(Text uniqueName = "Fish") { _room->uniqueName = uniqueName; }
    Object* object() const override { return Object::object(); }
    Ref<Room> room() override { return _room; }
    void init(Ref<Room>, Ref<Context>) override {}
    void loadRoom(Ref<RoomLoginResponse>) override {}
    Ref<Container> getRoomContainer() override { return nullptr; }
    Ref<Signal<int>> roomLoadProgressUpdated() override { return nullptr; }
    int roomId() override { return 0; }
    Text getRoomLogoutStatsString() override { return ""; }
    void destroy() override {}

private:
    Ref<Room> _room = make<Room>();
};
