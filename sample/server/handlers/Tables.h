#pragma once

#include "sample/server/Game.h"

namespace sample {

// Returns a room of the casino page, such as a table game. It is added to the lobby like this:
//
//     SHARE("tableRooms", "poker")
//     {
//         answer.push_back(tableRoom("6ary", 711, "Jacks", "Jacks or Better", "VideoPoker"));
//     }
//
// `name` is the room's unique name, and also that of its art.
inline Json tableRoom(const char* typeId, int id, const std::string& name, const std::string& title,
    const char* roomType, Json more = Json::object())
{
    more.update(
        {{"id", id}, {"uniqueName", name}, {"uiDisplayName", title}, {"assetName", name}, {"clientServiceName", name},
            {"mobileDeviceOrientation", "Landscape"}, {"roomGroup", "Plain"}, {"roomType", roomType}});
    return wire(typeId, more);
}

} // namespace sample
