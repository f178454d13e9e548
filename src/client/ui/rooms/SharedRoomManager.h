#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/Container.h"

class Context;
class Room;
class RoomLoginResponse;

// Runs the game in one room, whatever game it is.
class IRoomManager : public virtual Destroyable {
    INTERFACE()
    PROPERTY virtual Ref<Room> room() = 0;
    virtual void init(Ref<Room> room, Ref<Context> context) = 0;
    // Ends with GameSignals::roomReadyForView, or with an error popup that leads back to the lobby.
    virtual void loadRoom(Ref<RoomLoginResponse> response) = 0;
    // Null until the room is loaded.
    virtual Ref<Container> getRoomContainer() = 0;
    // With per cent.
    PROPERTY virtual Ref<Signal<int>> roomLoadProgressUpdated() = 0;
    PROPERTY virtual int roomId() = 0;
    // What the server is told when the player leaves.
    virtual Text getRoomLogoutStatsString() = 0;
};

class SharedRoomManager : public Object {
    CLASS()
public:
    // Null while the player is in no room. Only the game controller sets it.
    static inline Ref<IRoomManager> instance;
    PROPERTY static bool isActive() { return bool(instance); }
};
