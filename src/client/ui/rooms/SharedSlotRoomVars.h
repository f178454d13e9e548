#pragma once

#include "runtime/Runtime.h"

class RoomSymbolType;

// How the next room is entered. It stays readable as long as the player is in there; leaving a room resets it.
class SharedSlotRoomVars : public Object {
    CLASS()
public:
    PROPERTY static Ref<SharedSlotRoomVars> instance();
    PROPERTY static void setInstance(Ref<SharedSlotRoomVars> instance) { _instance = instance; }

    void reset();
    // Free for features.
    PROPERTY Ref<Dictionary> properties() const { return _properties; }
    Text toString() const override;

    // -1 for none.
    double tournamentId = -1, aceTournamentDefinitionId = -1;
    bool vipRoom = false, loadInTutorialMode = false, loginToMatch = false;
    // The logo that the room loader shows when the lobby hands it none; null is the square one.
    Ref<RoomSymbolType> roomSymbolType;

private:
    static inline Ref<SharedSlotRoomVars> _instance;
    Ref<Dictionary> _properties = make<Dictionary>();
};
