// The rooms, and the pages of the lobby that show them.

#include "sample/server/handlers/Scheduled.h"
#include "sample/server/slots/Machine.h"

namespace sample {

// The words on the loading screen are in its art, where they are translated.
static Json loaderTextsOf(const Machine& machine)
{
    // A machine with 5 reels and 3 rows shows "5 × 3".
    std::string size = std::to_string(machine.reels) + " × " + std::to_string(machine.rows);
    return {{"leftArea", {{"lines", Json::array({{{"text", size}, {"fontSize", 110}}})}}}};
}

SHARE("staticData", "0 machines")
{
    for (auto& machine : game.machines())
        answer["rooms"].push_back(wire("400002",
            {{"id", machine.roomId}, {"uniqueName", machine.key}, {"uiDisplayName", machine.row.at("title")},
                {"assetName", machine.row.at("assetName")}, {"clientServiceName", machine.key},
                {"mobileDeviceOrientation", machine.row.value("orientation", "Landscape")},
                {"roomGroup", machine.row.value("group", "Plain")}, {"roomType", "SlotMachine"},
                {"loaderBehaviour", loaderTextsOf(machine)}}));
}

SHARE("staticData", "1 tables")
{
    // The tables come from another feature through a share. If nothing provides them, the empty
    // array adds no rooms.
    for (auto& room : game.share("tableRooms", Json::array()))
        answer["rooms"].push_back(room);
}

// "lists" replaces the usual pages. For each page's name, it has a list of parts, which are lists of entries.
SHARE("newPlayer", "2 lobby")
{
    // The defaults leave the lobby as it is: no page is replaced, and 0 floors means no house.
    // Scenes add to "scheduled", so the arcade button stays beside whatever they bring.
    answer["lobby"] = {{"lists", Json::object()}, {"floors", 0},
        {"scheduled",
            {scheduled("xHzg", 2701, "LobbyControlPanelButton", "lobby/buttons/arcade",
                {{"buttonType", "ARCADE"}, {"priority", 9}})}}};
}

static Json entryOf(const Machine& machine, Json fields = Json::object())
{
    Json entry = wire("9v38", {{"roomId", machine.roomId}, {"minimumXpLevelNumber", machine.row.value("level", 1)}});
    // The given fields come last and so can override the machine's own minimum level, as the VIP
    // page and manyEntries() do.
    entry.update(fields);
    return entry;
}

static Json usualLists(Game& game)
{
    Json slots = Json::array(), vip = Json::array(), arcade = Json::array();
    for (auto& machine : game.machines()) {
        if (!machine.row.value("inLobby", true))
            continue;
        // Arcade machines leave the loop here, so they appear neither among the slots nor on the
        // VIP page, and they don't shift the badges.
        if (machine.row.value("page", "") == "Arcade") {
            arcade.push_back(entryOf(machine));
            continue;
        }
        // The badge depends on how many slots are already listed. The first is featured, and sizes
        // 1, 8 and 15 make the second, ninth and sixteenth new.
        const char* badge = slots.empty() ? "Featured" : slots.size() % 7 == 1 ? "New" : nullptr;
        slots.push_back(badge ? entryOf(machine, {{"featuredBadgeType", badge}}) : entryOf(machine));
        // These machines are listed a second time, up to five of them. The VIP level comes from
        // the size of the list before the entry is added, which gives 1, 1, 2, 3 and 4.
        if (machine.row.value("template", "") != "classic" && machine.row.value("level", 1) > 12
            && vip.size() < 5) // VIP players can enter these machines earlier.
            vip.push_back(entryOf(
                machine, {{"minimumXpLevelNumber", 1}, {"minimumVipLevelNumber", std::max(int(vip.size()), 1)}}));
    }
    // The client shows a room that it doesn't know as "coming soon". With this level, it never counts as recently
    // unlocked.
    slots.push_back(wire("9v38", {{"roomId", 999'999}, {"minimumXpLevelNumber", 1000}}));
    Json casino = Json::array();
    for (auto& room : game.share("tableRooms", Json::array()))
        casino.push_back(wire("9v38", {{"roomId", room["id"]}, {"minimumXpLevelNumber", 1}}));
    // The extra array around each list makes it the only part of its page group. Without it, login
    // would take every single entry for a page of its own.
    return {{"Slots", Json::array({slots})}, {"VIP", Json::array({vip})}, {"Arcade", Json::array({arcade})},
        {"Casino", Json::array({casino})},
        {"Tournaments", Json::array({game.share("tournamentEntries", Json::array())})}};
}

static Json floorsOf(int count)
{
    Json floors = Json::array();
    for (int floor = 0; floor < count; ++floor) {
        // There are three sets of pictures, numbered 0 to 2, so a fourth floor would look like the
        // first again.
        std::string folder = "gpu/core/lobby/floors/" + std::to_string(floor % 3);
        floors.push_back(wire("Xth6",
            {{"floorName", "Slots"}, {"pakUrl", folder + "-far.starpak"}, {"pakUrl1", folder + "-near.starpak"}}));
    }
    return wire("lr5i", {{"id", 1}, {"name", "The house"}, {"floors", floors}});
}

SHARE("login", "2 lobby")
{
    const Json& lobby = game.player["lobby"];
    Json lists = usualLists(game);
    // Replaces whole lists by name. A scene that sets only "Slots" keeps the usual VIP, Arcade,
    // Casino and Tournaments pages.
    lists.update(lobby["lists"]);
    for (auto& [name, list] : lists.items()) {
        Json pages = Json::array();
        for (auto& entries : list)
            pages.push_back(wire("nFXF", {{"programName", name}, {"entries", entries}}));
        answer["lobbyLists"].push_back(wire("S5FV", {{"lobbyListType", name}, {"name", name}, {"pages", pages}}));
    }
    // Covers machines that aren't shown in the lobby too, unlike usualLists().
    for (auto& machine : game.machines())
        answer["lobbyLayoutEntries"].push_back(wire(
            "236", {{"roomId", machine.roomId}, {"minLevelNumber", machine.row.value("level", 1)}, {"betFactor", 1}}));

    Json plan = Json::array();
    for (auto* category : {"FavoriteRoom", "LuckyRoom", "RecentlyUnlockedRoom", "RecommendedRoom"})
        plan.push_back(wire("300001", {{"category", category}}));
    answer["personalLobby"] = wire("300000",
        {{"entries", plan}, {"favoriteRoomIds", {game.machine("Fish").roomId}},
            {"luckyRoomIds", {game.machine("VezirUV").roomId}}});
    // In the edition Harvale, the lobby can only show its machines in a house with floors.
    bool needsHouse = request.is_object() && request.value("brandName", Json()) == "harvale";
    // A house has at least one floor where it is needed, and otherwise as many as the scene asks
    // for. With 0 the field is left out.
    if (int floors = std::max(lobby["floors"].get<int>(), int(needsHouse)))
        answer["parallaxLobby"] = floorsOf(floors);
    for (auto& asset : lobby["scheduled"])
        answer["dynamicAssets"].push_back(asset);
}

// Repeats the machines until there are `count` entries. From the ninth entry on, every third machine is locked.
static Json manyEntries(const Game& game, int count)
{
    Json entries = Json::array();
    auto& machines = game.machines();
    for (int i = 0; i < count; ++i)
        entries.push_back(entryOf(
            machines[size_t(i) % machines.size()], {{"minimumXpLevelNumber", i >= 8 && i % 3 == 2 ? 12 + i : 1}}));
    return entries;
}

SCENE("many-rooms", "A page of 200 rooms")
{
    // Json::array() makes sure that the 200 entries are one part inside an outer list, and so one
    // page. Plain braces around a single value may be read as a copy of that value.
    game.player["lobby"]["lists"]["Slots"] = Json::array({manyEntries(game, 200)});
}

SCENE("floors", "The lobby is a house with three floors, in the edition Harvale")
{
    game.player["lobby"]["floors"] = 3;
    // Three parts make three pages, with 12, 2 and 8 entries. Only the first is long enough to
    // have locked machines.
    game.player["lobby"]["lists"]["Slots"] = {manyEntries(game, 12), manyEntries(game, 2), manyEntries(game, 8)};
}

SCENE("lobby-festival", "The lobby is decorated for a festival, with a fleet and an hourly gift")
{
    Json& lobby = game.player["lobby"];
    // The button names the popup by its id, so 2705 must be the same in both places.
    for (auto& asset : {scheduled("406", 2702, "LobbyBackground", "lobby/festival/background"),
             scheduled("406", 2703, "LobbyControlPanel", "lobby/festival/banner", {{"assetLocation", "Banner"}}),
             scheduled("406", 2704, "LobbyDynamicAsset", "lobby/festival/gift"),
             scheduled("406", 2705, "GenericPopup", "lobby/festival/fleet"),
             scheduled("xHzg", 2706, "LobbyControlPanelButton", "lobby/buttons/fleet",
                 {{"buttonType", "FLEET"}, {"popupIds", {2705}}})})
        lobby["scheduled"].push_back(asset);
    Json slots = manyEntries(game, 11);
    // The decorated tile becomes the third entry, between machines, which makes 12 entries in all.
    slots.insert(slots.begin() + 2,
        wire("EUOK", {{"dynamicAsset", scheduled("406", 2707, "LobbyListEntry", "lobby/festival/tile")}}));
    lobby["lists"]["Slots"] = Json::array({slots});
    // Brings in the state of the fleet feature, which the button and the popup above belong to.
    game.enterScene("fleet");
}

SCENE("lobby-news", "News after the login, after a room and in the VIP lounge")
{
    int id = 2710;
    // The id is raised before use, so the three popups get 2711, 2712 and 2713. The event's name
    // also chooses the popup's package.
    for (auto* event : {"LoginToApplication", "BackToLobby", "ShowVipLobby"})
        game.player["lobby"]["scheduled"].push_back(scheduled("410", ++id, "ApplicationPopup",
            std::string("lobby/news/") + event, {{"scheduling", "Daily"}, {"events", {event}}}));
}

} // namespace sample
