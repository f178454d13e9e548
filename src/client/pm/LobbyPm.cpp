#include "pm/LobbyPm.h"

#include "data/app/ApplicationLoginResponse.h"
#include "ui/application/ApplicationPm.h"

template <class Fits> static Ref<Room> firstRoom(Fits fits)
{
    if (auto rooms = ApplicationPm::instance->applicationLoginResponse()->lobbyRooms)
        for (auto room : rooms)
            if (fits(*room))
                return room;
    return nullptr;
}

Ref<Room> LobbyPm::getRoomById(double id)
{
    return firstRoom([&](const Room& room) { return room.id == id; });
}

Ref<Room> LobbyPm::getRoomByUniqueName(Text name)
{
    return firstRoom([&](const Room& room) { return room.uniqueName && room.uniqueName.toLower() == name.toLower(); });
}
