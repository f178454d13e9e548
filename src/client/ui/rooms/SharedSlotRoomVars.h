#pragma once

#include "runtime/Runtime.h"

// How the next room is entered. It stays readable as long as the player is in there.
class SharedSlotRoomVars : public Object {
    CLASS()
public:
    PROPERTY static Ref<SharedSlotRoomVars> instance()
    {
        if (!_instance)
            _instance = make<SharedSlotRoomVars>();
        return _instance;
    }
    PROPERTY static void setInstance(Ref<SharedSlotRoomVars> instance) { _instance = instance; }

    void reset()
    {
        tournamentId = aceTournamentDefinitionId = -1;
        vipRoom = loadInTutorialMode = false;
        _properties = make<Dictionary>();
    }
    // Free for features.
    PROPERTY Ref<Dictionary> properties() const { return _properties; }

    double tournamentId = -1, aceTournamentDefinitionId = -1;
    bool vipRoom = false, loadInTutorialMode = false;

private:
    static inline Ref<SharedSlotRoomVars> _instance;
    Ref<Dictionary> _properties = make<Dictionary>();
};
