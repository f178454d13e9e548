#pragma once

#include "runtime/Runtime.h"

class RoomSymbolType;

// Options for entering the next room. They can be read until the player leaves that room, and are then reset.
class SharedSlotRoomVars : public Object {
    CLASS()
public:
    PROPERTY static Ref<SharedSlotRoomVars> instance();
    PROPERTY static void setInstance(Ref<SharedSlotRoomVars> instance) { _instance = instance; }

    void reset();
    // Further values for the next room, which features can set.
    PROPERTY Ref<Dictionary> properties() const { return _properties; }
    Text toString() const override;

    // The tournament for which the player enters the room. Both ids are -1 if there is none.
    double tournamentId = -1, aceTournamentDefinitionId = -1;
    bool vipRoom = false, loadInTutorialMode = false, loginToMatch = false;
    // The shape of the room's logo on the screen that is shown while the room loads. Used if the lobby doesn't pass
    // one. Null stands for the square logo.
    Ref<RoomSymbolType> roomSymbolType;

private:
    static inline Ref<SharedSlotRoomVars> _instance;
    Ref<Dictionary> _properties = make<Dictionary>();
};
