#pragma once

#include "sample/server/Game.h"

namespace sample {

// A game of the casino's page joins the lobby by its room:
//
//     SHARE("tableRooms", "poker") { answer.push_back(tableRoom("6ary", 711, "Jacks", "Jacks or Better",
//     "VideoPoker")); }
//
// The name is its service name and its asset name too.
inline Json tableRoom(const char* typeId, int id, const std::string& name, const std::string& title,
    const char* roomType, Json more = Json::object())
{
    more.update(
        {{"id", id}, {"uniqueName", name}, {"uiDisplayName", title}, {"assetName", name}, {"clientServiceName", name},
            {"mobileDeviceOrientation", "Landscape"}, {"roomGroup", "Plain"}, {"roomType", roomType}});
    return wire(typeId, more);
}

} // namespace sample
