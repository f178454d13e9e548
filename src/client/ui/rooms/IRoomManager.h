#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/Container.h"

class Context;
class DemoHook;
class RaraClip;
class Room;
class RoomLoginResponse;
class RoomSignalsBase;

// Runs the game in a room, whatever kind of game it is. For each visit to a room, a new manager is created. Its
// functions init(), loadRoom() and destroy() are called in this order.
class IRoomManager : public virtual Destroyable {
    INTERFACE()
    PROPERTY virtual Ref<Room> room() = 0;
    // Prepares the manager for this room. Called when the room's context has been built, before the login to the room
    // is sent.
    virtual void init(Ref<Room> room, Ref<Context> context) = 0;
    PROPERTY virtual Ref<Context> context() = 0;
    // Loads and shows the room. When it is ready, dispatches GameSignals::roomReadyForView. If it can't be loaded, an
    // error popup leads back to the lobby.
    virtual void loadRoom(Ref<RoomLoginResponse> response) = 0;
    // The milliseconds from the application's start until the room was built, or -1 before that.
    PROPERTY virtual int loadingCompleteTime() = 0;
    // Dispatched while the room loads, with the progress in percent.
    PROPERTY virtual Ref<Signal<int>> roomLoadProgressUpdated() = 0;

    PROPERTY virtual int roomId() = 0;
    PROPERTY virtual Text roomUniqueName() = 0;
    // The key of the machine or table. It selects the class of the room's context.
    PROPERTY virtual Text roomServiceName() = 0;
    // The name that the room's folder and packages start with, for example "Fish".
    PROPERTY virtual Text roomAssetName() = 0;
    // Returns what the paths of the room's packages start with, for example "gpu/core/slot-skins/fish/fish-".
    virtual Text getBasePakPath() = 0;
    // Returns the path of one of the room's packages. For "main", this is "gpu/core/slot-skins/fish/fish-main.starpak".
    virtual Text getPakWithPath(Text fileName) = 0;

    PROPERTY virtual Ref<RoomSignalsBase> signalsBase() = 0;
    // The container on the stage that shows the room, and the room's main clip. Null before the room is loaded, and
    // after the player has left it.
    virtual Ref<Container> getRoomContainer() = 0;
    PROPERTY virtual Ref<Container> roomContainer() = 0;
    virtual Ref<RaraClip> getMainStageClip() = 0;

    // The results that a test player can choose for the next spin or round.
    virtual Ref<List<Ref<DemoHook>>> getDemoHooks() = 0;
    // Statistics that are sent to the server when the player leaves the room.
    virtual Text getRoomLogoutStatsString() = 0;
};
