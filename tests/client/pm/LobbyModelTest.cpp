/*
 * Feeds hand-built login answers to the lobby model and checks which rooms, pages and badges come
 * of them, then checks rooms and room states read singly from JSON, and a tester's hook. The lobby
 * tests first fill the shared `answer`, with offer() for rooms and slots pages and personal() for
 * the personal pages. A login then hands it to the model, so a change to `answer` shows only after
 * the next login.
 */
#include "tests/client/pm/ModelFixture.h"

#include "data/dynamiccontent/FeaturedBadgeType.h"
#include "data/lobby/DemoHook.h"
#include "data/lobby/RoomState.h"
#include "data/lobby/TableRooms.h"
#include "data/lobbylist/LobbyList.h"
#include "data/parallaxlobby/ParallaxLobby.h"
#include "ui/lobby/LobbyType.h"

namespace {
struct LobbyModel : Models {
    // Offers a room for each of these levels. The ids of the rooms count from 1. The player has level 5.
    void offer(std::vector<int> levels)
    {
        Json entries = Json::array();
        answer["lobbyRooms"] = Json::array();
        for (int level : levels) {
            // One entry is pushed for each room, so the count plus one is the next id: with {12,
            // 9} room 1 opens at 12 and room 2 at 9.
            size_t id = entries.size() + 1;
            answer["lobbyRooms"].push_back(wire("400002", {{"id", id}, {"uniqueName", "Room" + std::to_string(id)}}));
            entries.push_back(
                wire("9v38", {{"roomId", id}, {"minimumXpLevelNumber", level}, {"featuredBadgeType", "New"}}));
        }
        // Room 99 has an entry but isn't in lobbyRooms, so lookups have to pass over it. It
        // follows the loop because ids are counted from the entries.
        entries.push_back(wire("9v38", {{"roomId", 99}, {"minimumXpLevelNumber", 8}}));
        entries.push_back(wire("K274"));
        Json pages = Json::array({wire("nFXF", {{"entries", entries}})});
        answer["lobbyLists"] = Json::array({wire("S5FV", {{"lobbyListType", "Slots"}, {"pages", pages}})});
    }
    // Returns the rooms of the personal lobby, such as "5 Favorite, 7 Lucky | 1 Recommended". Each letter of `plan`
    // stands for a room of one kind.
    std::string personal(std::string_view plan, std::vector<int> favourites, std::vector<int> lucky)
    {
        std::map<char, const char*> names{{'F', "FavoriteRoom"}, {'L', "LuckyRoom"}, {'R', "RecommendedRoom"},
            {'U', "RecentlyUnlockedRoom"}, {'?', "Odd"}};
        answer["personalLobby"] = wire("300000", {{"favoriteRoomIds", favourites}, {"luckyRoomIds", lucky}});
        for (char letter : plan)
            answer["personalLobby"]["entries"].push_back(wire("300001", {{"category", names[letter]}}));
        logIn();
        Text text = "";
        for (auto page : lobby->personalLobbyPages())
            for (auto entry : page->entries) {
                auto game = as<LobbyListGameEntry>(entry);
                text += Text(!text                                ? ""
                                : entry == page->entries->first() ? " | "
                                                                  : ", ")
                    + game->roomId + " " + game->featuredBadgeType->name();
            }
        return text.str();
    }
};

using Rooms = Models;
} // namespace

TEST_F(LobbyModel, FindsRoomsByIdNameAndLevel)
{
    // Room 4 is the only one open to a player of level 5. Rooms 2 and 3 share level 9, and the
    // first of them is found.
    offer({12, 9, 9, 1, 20});
    logIn();
    EXPECT_EQ(lobby->getRoomById(2.5), lobby->getRoomByUniqueName("ROOM2"));
    EXPECT_FALSE(lobby->getRoomById(99) || lobby->getRoomByUniqueName(nullptr) || lobby->isVipRoom(99));
    EXPECT_EQ(lobby->getMostPromotedRoomId(), 4);
    EXPECT_EQ(lobby->findRoomLobbyEntryAfterLevel(7)->roomId, 2) << "the lobby knows no room that opens at 8";
    EXPECT_EQ(lobby->getRoomOpenOnLevel(9)->id, 2);
    EXPECT_FALSE(lobby->getRoomOpenOnLevel(8));

    HostVarsManager::addParameter("roomName", "room3");
    EXPECT_EQ(lobby->getRoomByURL()->id, 3);
    // The name room3 is still set, but the id goes first, and the name doesn't make up for an
    // unknown id.
    HostVarsManager::addParameter("roomId", "77");
    EXPECT_FALSE(lobby->hasRoomInUrl());

    lobby->openAllSlots();
    EXPECT_EQ(lobby->getMostPromotedRoomId(), 1);
    // Without its first element every room has moved up by one, so a lookup that relied on the old
    // positions would return room 4.
    lobby->rooms()->shift();
    EXPECT_EQ(lobby->getRoomById(3)->id, 3) << "after a script has changed the list";
}

TEST_F(LobbyModel, KeepsItsRoomsAndTakesNewPagesAtALaterLogin)
{
    offer({10});
    logIn();
    EXPECT_EQ(lobby->getMostPromotedRoomId(), -1);
    offer({1, 1});
    logIn(false);
    // The new pages open room 1 at level 1, while the room list still holds only room 1, so the
    // entry for room 2 has no room.
    EXPECT_EQ(lobby->getMostPromotedRoomId(), 1);
    EXPECT_FALSE(LobbyPage::gameEntriesOf(lobby->slotsLobbyPages())[1]->getEntryRoom());

    Ref<Object> asked;
    GameSignals::instance->roomLoginRequest->add(lobby, [&](Ref<Object> room) { asked = room; });
    lobby->requestLoginToRoomById(1);
    EXPECT_EQ(asked, lobby->getRoomById(1));
}

TEST_F(LobbyModel, FillsThePersonalPagesKindByKind)
{
    offer({1, 5, 5, 3, 30});
    // A place whose kind has run out goes to a lucky room and, without one, to a recommended room.
    // A favourite that is listed twice takes one place only.
    EXPECT_EQ(personal("FF", {5}, {7}), "5 Favorite, 7 Lucky");
    EXPECT_EQ(personal("FFF", {5, 5, 6}, {}), "5 Favorite, 6 Favorite, 1 Recommended");
    EXPECT_EQ(personal("R?", {}, {7}), "1 Recommended, 7 Lucky");
    EXPECT_EQ(personal("FRRRRR", {5}, {}), "5 Favorite, 1 Recommended, 2 Recommended, 3 Recommended");
    // The highest level comes first, and among equals the later room: 3 and 2 open at 5, 4 at 3
    // and 1 at 1. Room 5 opens at 30 and is left out.
    EXPECT_EQ(
        personal("UUUUUL", {}, {7}), "3 RecentlyUnlocked, 2 RecentlyUnlocked, 4 RecentlyUnlocked, 1 RecentlyUnlocked");
    // With this brand a page holds three rooms, so the fourth starts a second page.
    Brand::init(Brand::Harvale);
    EXPECT_EQ(personal("FRLL", {5}, {7, 8}), "5 Favorite, 1 Recommended, 7 Lucky | 8 Lucky");

    auto slots = LobbyPage::gameEntriesOf(lobby->slotsLobbyPages());
    EXPECT_EQ(slots[4]->featuredBadgeType, FeaturedBadgeType::Favorite.ref());
    EXPECT_EQ(slots[0]->featuredBadgeType, FeaturedBadgeType::New.ref()) << "it is only recommended";
    EXPECT_EQ(LobbyPage::gameEntriesOf(lobby->personalLobbyPages())[0]->minimumXpLevelNumber, 1);
}

TEST_F(LobbyModel, EntriesAndFloorsTellWhatTheyAre)
{
    auto kindOf = [](Json ids) {
        return read<LobbyListFeatureEntry>(wire("qZgS", ids))->lobbyListFeatureType()->name();
    };
    EXPECT_EQ(kindOf(Json::object()), "FireJackpot");
    // A challenge id goes before a cash race, and even -1 counts as given.
    EXPECT_EQ(kindOf({{"challengeId", -1}, {"cashRaceDefinitionId", 2}}), "Challenge");
    EXPECT_EQ(kindOf({{"raraJackpotDefinitionId", 2}}), "RaraJackpot");

    Json floor = wire("Xth6", {{"floorName", "Slots"}, {"pakUrl2", "b"}, {"pakUrl5", ""}});
    auto parallax = read<ParallaxLobby>(wire("lr5i", {{"floors", Json::array({floor})}}));
    // Numbered addresses that are missing are skipped, while an empty one stays in the list.
    EXPECT_EQ(parallax->getFirstFloor(LobbyType::Slots)->pakUrls()->items(), (std::vector<Text>{"b", ""}));
    EXPECT_FALSE(parallax->getFirstFloor(LobbyType::VIP));
}

TEST_F(Rooms, NameTheirLogosAndStayInTheirFolder)
{
    auto room = read<BlackjackRoom>(
        wire("jeC7", {{"assetName", "BigTable"}, {"clientServiceName", "Jack"}, {"roomGroup", "Odd"}}));
    EXPECT_EQ(room->getRoomSymbolPakName(RoomSymbolType::VIP),
        "gpu/core/lobby/rooms/symbols/bigtable/symbol-bigtable-narrow.starpak");
    EXPECT_EQ(room->getRoomSymbolFqdn(RoomSymbolType::Terminal_Mechanic), "com.orvanta.rooms.TerminalRoomLogo_Jack");
    EXPECT_FALSE(room->roomGroup || room->getBetLevel(1) || room->createRoomSymbolBySymbolType(RoomSymbolType::Square));
    EXPECT_THROW(room->getRoomSymbolFqdn(nullptr), Error);
    // The asset name becomes a folder in the pak's path, so a name that could lead out of that
    // folder is read as empty.
    for (auto* name : {"../../secrets", "/etc", "c:x", "a\\b"})
        EXPECT_EQ(read<Room>(wire("94", {{"assetName", name}}))->assetName, "") << name;
}

TEST_F(Rooms, HaveTheOrientationOfTheLobbyUnlessTheyNeedAnother)
{
    Platform::current = Platform::ANDROID;
    EXPECT_TRUE(read<Room>(wire("94"))->isDisplayOrientationSameAsDeviceNative());
    EXPECT_FALSE(
        read<Room>(wire("94", {{"mobileDeviceOrientation", "Portrait"}}))->isDisplayOrientationSameAsDeviceNative());
}

TEST_F(Rooms, StatesTellHowFarASpinHasCome)
{
    auto spin = [](bool respin) { return wire("61", {{"respinRequired", respin}}); };
    auto free = [](int left, Json spinData = nullptr) {
        return wire("55", {{"spinsRemaining", left}, {"spinData", spinData}});
    };
    // A required respin keeps the session open, also inside a free spin with none remaining. Free
    // spins without a main spin leave it finished. In these cases only a respin of the main spin
    // stops a new session from starting.
    const struct {
        Json spinData, freeSpinsData;
        bool finished, more, acknowledged, startsNew;
    } cases[] = {
        {nullptr, nullptr, true, false, true, true},
        {nullptr, free(2), true, true, true, true},
        {spin(true), nullptr, false, false, false, false},
        {spin(false), free(2), false, true, true, true},
        {spin(false), free(0, spin(true)), false, true, false, true},
        {spin(false), free(0, spin(false)), true, false, true, true},
    };
    for (auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        auto state = read<RoomState>(wire("95", {{"spinData", each.spinData}, {"freeSpinsData", each.freeSpinsData}}));
        EXPECT_EQ(state->isSpinSessionFinished(), each.finished);
        EXPECT_EQ(state->isFreeSpinsActiveAndHasMoreSpins(), each.more);
        EXPECT_EQ(state->wasLastSpinAcknowledged(), each.acknowledged);
        EXPECT_EQ(state->isStartingNewSpinSession(), each.startsNew);
        EXPECT_FALSE(state->hasPerformedSpinBefore());
    }
}

TEST_F(Rooms, OnlyNumericPropertiesAreRead)
{
    Json json = wire("95");
    // The first value of a repeated key wins, and text after a number is ignored: "a" gives 12,
    // not 9.
    for (auto [key, value] : {std::pair{"a", "12abc"}, {"a", "9"}, {"b", "0x1F"}, {"c", "1.5e2"}, {"d", "many"}})
        json["properties"].push_back(wire("74", {{"key", key}, {"value", value}}));
    auto state = read<RoomState>(json);
    EXPECT_EQ(state->getPropertyInt("a"), 12);
    EXPECT_EQ(state->getPropertyInt("b"), 31);
    EXPECT_EQ(state->getPropertyNumber("c"), 150);
    EXPECT_EQ(state->getPropertyInt("e", 4), 4);
    EXPECT_THROW(state->getPropertyInt("d"), Error);
}

TEST_F(Rooms, ATestersGridsAreUsedForOneSpin)
{
    EXPECT_EQ(make<DemoHook>("none")->snapshots->items(), std::vector<Text>{""});
    DemoHook::currentHook = make<DemoHook>("two", Rest{arrayOf(" a ", "===", "b", "c")});
    // A line of === separates two snapshots, and each other line is trimmed and ends in a line
    // break. This call also takes the hook away, so the next one finds none.
    EXPECT_EQ(DemoHook::getCurrentHook()->snapshots->items(), (std::vector<Text>{"a\n", "b\nc\n"}));
    EXPECT_FALSE(DemoHook::getCurrentHook());
}
