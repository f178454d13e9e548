// The rooms, and which of them the lobby's pages show.

#include "sample/server/slots/Machine.h"

namespace sample {

SHARE("staticData", "0 machines")
{
    for (auto& machine : game.machines())
        answer["rooms"].push_back(wire("400002",
            {{"id", machine.roomId}, {"uniqueName", machine.key}, {"uiDisplayName", machine.row.at("title")},
                {"assetName", machine.row.at("assetName")}, {"clientServiceName", machine.key},
                {"mobileDeviceOrientation", machine.row.value("orientation", "Landscape")},
                {"roomGroup", machine.row.value("group", "Plain")}, {"roomType", "SlotMachine"}}));
}

SHARE("login", "2 lobby")
{
    Json entries = Json::array();
    for (auto& machine : game.machines()) {
        if (!machine.row.value("inLobby", true))
            continue;
        int level = machine.row.value("level", 1);
        entries.push_back(wire("9v38", {{"roomId", machine.roomId}, {"minimumXpLevelNumber", level}}));
        answer["lobbyLayoutEntries"].push_back(
            wire("236", {{"roomId", machine.roomId}, {"minLevelNumber", level}, {"betFactor", 1}}));
    }
    Json page = wire("nFXF", {{"programName", "Slots"}, {"entries", entries}});
    answer["lobbyLists"].push_back(
        wire("S5FV", {{"lobbyListType", "Slots"}, {"name", "Slots"}, {"pages", Json::array({page})}}));
}

} // namespace sample
