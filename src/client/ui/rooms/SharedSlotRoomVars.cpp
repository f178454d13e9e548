/*
 * Holds one shared set of options, which is created on first use and can be reset.
 */
#include "ui/rooms/SharedSlotRoomVars.h"

Ref<SharedSlotRoomVars> SharedSlotRoomVars::instance()
{
    if (!_instance)
        _instance = make<SharedSlotRoomVars>();
    return _instance;
}

void SharedSlotRoomVars::reset()
{
    tournamentId = aceTournamentDefinitionId = -1;
    vipRoom = loadInTutorialMode = loginToMatch = false;
    roomSymbolType = nullptr;
    // A new dictionary, so that references taken earlier keep their values.
    _properties = make<Dictionary>();
}

Text SharedSlotRoomVars::toString() const
{
    return Text("SharedSlotRoomVars{tournamentId=") + tournamentId + ",_properties=" + _properties->toString() + "}";
}
