/*
 * Enters a room that the lobby knows, by a different route if another room is open.
 */
#include "ui/rooms/SharedRoomManager.h"

#include "pm/LobbyPm.h"
#include "ui/lobby/BackToLobbyHelper.h"

void SharedRoomManager::loginToRoom(double roomId)
{
    // Also true for NaN.
    if (!(roomId > 0) || !LobbyPm::instance->isRoomExists(roomId))
        return;
    if (isActive())
        BackToLobbyHelper::enterRoom(roomId);
    else
        LobbyPm::instance->requestLoginToRoomById(roomId);
}
