#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/Container.h"

class Context;
class DemoHook;
class RaraClip;
class Room;
class RoomLoginResponse;
class RoomSignalsBase;

// Runs the game in one room, whatever game it is. It serves one visit: init(), loadRoom(), destroy().
class IRoomManager : public virtual Destroyable {
    INTERFACE()
    PROPERTY virtual Ref<Room> room() = 0;
    // Right after the room's context is built, before the login is sent.
    virtual void init(Ref<Room> room, Ref<Context> context) = 0;
    PROPERTY virtual Ref<Context> context() = 0;
    // Ends with GameSignals::roomReadyForView, or with an error popup that leads back to the lobby.
    virtual void loadRoom(Ref<RoomLoginResponse> response) = 0;
    // In milliseconds since the application started; -1 until the room is built.
    PROPERTY virtual int loadingCompleteTime() = 0;
    // With per cent.
    PROPERTY virtual Ref<Signal<int>> roomLoadProgressUpdated() = 0;

    PROPERTY virtual int roomId() = 0;
    PROPERTY virtual Text roomUniqueName() = 0;
    // The key of the machine or table, which chose the room's context.
    PROPERTY virtual Text roomServiceName() = 0;
    // The stem of the names of the room's folder and packages.
    PROPERTY virtual Text roomAssetName() = 0;
    // "gpu/core/slot-skins/fish/fish-"
    virtual Text getBasePakPath() = 0;
    // Of "main": "gpu/core/slot-skins/fish/fish-main.starpak".
    virtual Text getPakWithPath(Text fileName) = 0;

    PROPERTY virtual Ref<RoomSignalsBase> signalsBase() = 0;
    // Null until the room is loaded, and after it is left.
    virtual Ref<Container> getRoomContainer() = 0;
    PROPERTY virtual Ref<Container> roomContainer() = 0;
    virtual Ref<RaraClip> getMainStageClip() = 0;

    // The prepared results that a test player may pick.
    virtual Ref<List<Ref<DemoHook>>> getDemoHooks() = 0;
    // What the server is told when the player leaves.
    virtual Text getRoomLogoutStatsString() = 0;
};
