#include "ui/rooms/SharedRoomManager.h"

#include "pm/LobbyPm.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/rooms/SharedSlotRoomVars.h"

void SharedRoomManager::loginToRoom(double roomId)
{
    if (!(roomId > 0) || !LobbyPm::instance->isRoomExists(roomId))
        return;
    if (isActive())
        BackToLobbyHelper::enterRoom(roomId);
    else
        LobbyPm::instance->requestLoginToRoomById(roomId);
}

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
    _properties = make<Dictionary>();
}

Text SharedSlotRoomVars::toString() const
{
    return Text("SharedSlotRoomVars{tournamentId=") + tournamentId + ",_properties=" + _properties->toString() + "}";
}
