/*
 * Stands in for a room where a test needs an IRoomManager but nothing of a game. It answers
 * questions about names and the id from a Room record, which init() can replace, and hands out one
 * container and one progress signal that stay the same for its lifetime. Loading and destroying do
 * nothing, and the context, the main clip and the other game parts are null, so callers under test
 * must cope with that.
 */
#pragma once

#include "data/lobby/Room.h"
#include "ui/rooms/IRoomManager.h"

// A room that only has a name, but no game.
class OneRoom : public Object, public virtual IRoomManager {
    CLASS()
public:
    explicit OneRoom(Text uniqueName = "Fish") { _room->uniqueName = uniqueName; }

    // The new record replaces the one named by the constructor, so the name given there is lost.
    // The context is ignored, and context() stays null.
    void init(Ref<Room> room, Ref<Context>) override { _room = room; }
    void loadRoom(Ref<RoomLoginResponse>) override {}
    void destroy() override {}

    Ref<Room> room() override { return _room; }
    int roomId() override { return toInt32(_room->id); }
    Text roomUniqueName() override { return _room->uniqueName; }
    Text roomServiceName() override { return _room->serviceName; }
    Text roomAssetName() override { return _room->assetName; }
    Ref<Container> getRoomContainer() override { return container; }
    Ref<Container> roomContainer() override { return container; }
    Ref<Signal<int>> roomLoadProgressUpdated() override { return progress; }

    Ref<Context> context() override { return nullptr; }
    int loadingCompleteTime() override { return -1; }
    Text getBasePakPath() override { return ""; }
    Text getPakWithPath(Text fileName) override { return fileName; }
    Ref<RoomSignalsBase> signalsBase() override { return nullptr; }
    Ref<RaraClip> getMainStageClip() override { return nullptr; }
    Ref<List<Ref<DemoHook>>> getDemoHooks() override { return nullptr; }
    Text getRoomLogoutStatsString() override { return ""; }

    Ref<Container> container = make<Container>();
    Ref<Signal<int>> progress = make<Signal<int>>();

private:
    // It exists before the body of the constructor runs, which writes the name into it.
    Ref<Room> _room = make<Room>();
};
