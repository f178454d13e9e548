// Tests the lobby, its pages, and the ways into a room and back.

#include "tests/journeys/Journey.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/AspectHooks.h"
#include "data/friends/PlayerActivity.h"
#include "data/lobby/Room.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/display/TextField.h"
#include "pm/LobbyPm.h"
#include "pm/LotteryPm.h"
#include "pm/UserPm.h"
#include "pm/playersactivity/PlayersActivityPm.h"
#include "sample/server/handlers/Economy.h"
#include "sample/server/slots/Machine.h"
#include "services/facebook/FacebookService.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/facebook/MobileFacebookService.h"
#include "ui/application/sounds/LobbySoundPlayer.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/lobby/LobbyHelper.h"
#include "ui/lobby/LobbyMainStage.h"
#include "ui/lobby/SelvinaLobbyManager.h"
#include "ui/lobby/roomloader/RoomsLoaderMainStage.h"
#include "ui/lobby/worlds/swipe/LobbyListPanel.h"

#include <fstream>

using sample::Json;
using View = ApplicationGameView;

// Plays the lobby as a user would, against the sample server, and checks what can be seen, tapped
// and heard. A test usually sets the device, the brand and the server's data first, then starts
// the game, taps its way through pages and rooms, and looks at the result. Where a tap can't cause
// the situation, it calls the client's own objects inside turn(). Several tests also count
// packages, objects or sounds, to see that a page or room gives back what it has loaded.
// SwitchedFacebook replaces the real service, so that a test decides whether the player is
// connected.
class SwitchedFacebook : public MobileFacebookService {
    CLASS()
public:
    bool isUserConfiguredAsConnected() override { return isConnected; }
    // Changing this informs nobody. The test must also dispatch the service's signal if a lobby
    // that is already open shall follow.
    bool isConnected = false;
};

namespace {

// Has no fields of its own. It adds ways to write the server's lists, to read the state of the
// lobby, and to move between its pages.
struct LobbyJourney : Journey {
    // Makes one room of a page's list from the key of a machine. The fields can add conditions
    // such as a minimum level. The room's id is written last, so it wins over one in the fields.
    Json entry(const std::string& key, Json fields = Json::object())
    {
        fields["roomId"] = game.machine(key).roomId;
        return sample::wire("9v38", fields);
    }
    // Replaces what the server lists on a page. The entries form a single inner list, so an empty
    // page still has one, without rooms. Tests call this directly after start(), before the lobby
    // is used.
    void list(const char* page, std::vector<Json> entries)
    {
        game.player["lobby"]["lists"][page] = Json::array({Json(entries)});
    }
    // The bar is a clip whose frame number serves as the percentage, with frame 100 for a full
    // bar.
    int loadedPercent() { return as<RaraClip>(find("progressBar"))->currentFrame(); }
    std::string page() { return SelvinaLobbyManager::instance->currentVisibleLobby->name().str(); }
    // Changes the page without its button. This also reaches pages while another change is still
    // running, when a button might not accept a tap.
    void goTo(Ref<LobbyType> type)
    {
        turn([&] { SelvinaLobbyManager::instance->gotoToLobby(type, true); });
    }
    // Counts the packages in the library whose name contains this part. Zero shows that a page has
    // released its packages, and an empty part counts them all.
    int packagesNamed(const char* part)
    {
        return int(std::ranges::count_if(
            RaraPakLibrary::getAllLibraryNames()->items(), [&](auto& name) { return name.contains(part); }));
    }
    bool plays(const char* role) { return LobbySoundPlayer::instance()->getSound(role)->isPlaying(); }
    Point middleOf(const std::string& name)
    {
        Rectangle bounds = boundsOf(find(name));
        return {bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
    }
    // A direction of -1 pulls the rooms to the left and so shows the next ones, and 1 goes back.
    // On a screen 1280 wide, the finger moves 512. The pause lets the list come to rest before
    // anything is compared.
    void swipe(double direction)
    {
        drag("roomList", {direction * device.width * 0.4, 0}, 100);
        wait(500);
    }

    // Expects that everything that can be tapped is on the screen, and that nothing overlaps.
    void expectTidy()
    {
        std::vector<Rectangle> places;
        for (auto* name : {"roomList/symbolHolder", "lobbyControlPanel/idleAnimation", "pageDots", "claimButton/ground",
                 "inboxPopupButton", "userBalance"})
            for (auto& thing : findAll(name)) {
                Rectangle place = boundsOf(thing);
                // The sides and the bottom tolerate one unit beyond the screen, the top eight.
                EXPECT_GE(place.x, -1) << name;
                EXPECT_GE(place.y, -8) << name;
                EXPECT_LE(place.right(), device.width + 1) << name;
                EXPECT_LE(place.bottom(), device.height + 1) << name;
                for (auto& other : places) {
                    Rectangle both = place.intersected(other);
                    // Two places may touch in a narrow strip. An overlap of 300 by 12 is accepted
                    // because its smaller side is below 18, while one of 20 by 20 fails. If they
                    // don't meet, there is nothing to measure.
                    EXPECT_LT(std::min(both.width, both.height), 18) << name << " at " << place.x << ", " << place.y;
                }
                places.push_back(place);
            }
        // Names that match nothing would make the loop above succeed without checking anything.
        EXPECT_GT(places.size(), 4u);

        // Glows and hidden texts reach beyond their buttons. They must not take touches there.
        for (auto* name : {"pageDots/face", "claimButton/face"})
            for (auto& thing : findAll(name)) {
                Rectangle place = boundsOf(thing);
                // Where a touch can reach the thing, it must do so at the middle. Nothing is
                // expected of a thing that has no place to tap at the moment.
                if (auto reached = placeToTap(thing)) {
                    EXPECT_NEAR(reached->x, place.x + place.width / 2, 2) << name;
                    EXPECT_NEAR(reached->y, place.y + place.height / 2, 2) << name;
                }
            }
    }
};

TEST_F(LobbyJourney, FitsEveryScreen)
{
    const Device wide{"wide phone", 1600, 720, 400, "ANDROID"}, tall{"tall phone", 720, 1600, 400, "ANDROID"};
    // Upright screens are paired with corvalle, the others with orvanta or plm, so the layouts of
    // several editions are covered without trying each one on each screen.
    for (auto [each, brand] : {std::pair{kPhone, "orvanta"}, {wide, "plm"}, {kTablet, "orvanta"}, {kDesktop, "orvanta"},
             {kUprightPhone, "corvalle"}, {tall, "corvalle"}}) {
        SCOPED_TRACE(each.name);
        // The device and the brand belong to the run that start() begins, so they are set before
        // it.
        device = each;
        launchValues["brand"] = brand;
        start("many-rooms");
        waitUntil("a splash screen that covers the whole screen", [&] {
            // The splash screen may be larger than the screen, but no edge may stay free. That
            // holds if the part of it inside the screen is the whole screen. The clip doesn't
            // exist in the first moments, hence the check for null.
            Rectangle screen{0, 0, double(device.width), double(device.height)};
            auto splash = find("NativeSplash_Clip");
            return splash && boundsOf(splash).intersected(screen) == screen;
        });
        picture(std::string("boot on a ") + each.name);
        EXPECT_TRUE(sees("NativeSplash_Clip/debugButton"));
        waitFor("claimButton");
        wait(1000);
        picture(std::string("lobby on a ") + each.name);
        EXPECT_FALSE(sees("NativeSplash_Clip"));
        expectTidy();
        EXPECT_GE(findAll("symbolHolder").size(), 8u);
    }
}

TEST_F(LobbyJourney, ADesktopsWindowCanBeResizedAndHasAListOfFriends)
{
    device = kDesktop;
    start("many-rooms");
    waitForLobby();
    // Leaves the first rooms. Otherwise a list that jumps back to its start when the window
    // changes would go unnoticed.
    swipe(-1);
    // Cuts out the first level on the visible tiles with its number, for example "LEVEL 20", as a
    // mark to find these rooms again.
    std::string shown = textOf("roomList"), level = shown.substr(shown.find("LEVEL"), 8);
    // The fields of the device must agree with the window, because expectTidy() compares places
    // with them.
    device.width = 900, device.height = 820;
    resize(device.width, device.height);
    wait(500);
    picture("lobby in a narrow window");
    expectTidy();
    EXPECT_TRUE(sees("'" + level)) << "the rooms that were shown still are";

    tap("friendsButton");
    wait(400);
    EXPECT_TRUE(canTap("inviteButton"));
    EXPECT_TRUE(canTap("friend4"));
    picture("the friends");
    tap("friendsButton");
    wait(400);
    EXPECT_FALSE(canTap("inviteButton"));
}

TEST_F(LobbyJourney, APlayerWithoutAPictureDoesNotGetSomebodyElses)
{
    // The holder has a picture if it contains an image and has moved to the label for a replaced
    // picture. Both are needed.
    auto isShown = [&](const char* holder) {
        return find(std::string(holder) + "/imageHolder") && as<RaraClip>(find(holder))->currentLabel() == "#Replace";
    };
    device = kDesktop;
    start();
    waitForLobby();
    tap("friendsButton");
    waitUntil("a picture", [&] { return isShown("friend0/profileImage"); });
    wait(500);
    picture("friends with pictures");
    tap("friendsButton");
    // The pictures are taken away while the list is closed. When it opens again, it must not show
    // what the same place held before.
    for (auto player : PlayersActivityPm::instance->playerActivityList())
        player->profileImage = nullptr;
    wait(1000);
    tap("friendsButton");
    wait(1000);
    picture("friends without pictures");
    EXPECT_FALSE(isShown("friend0/profileImage"));
}

TEST_F(LobbyJourney, TheButtonForTheListOfFriendsCoversNothing)
{
    device = kDesktop;
    using Scenes = std::vector<std::string>;
    // From an empty lobby to one with many rooms and jackpots, because each sign takes space that
    // the button could cover.
    for (auto& scenes : {Scenes{}, {"piggy-bank"}, {"many-rooms", "clock-jackpot", "fire-jackpots"}}) {
        start();
        for (auto& scene : scenes)
            game.enterScene(scene);
        waitForLobby();
        wait(4500);
        // A usual window, one that is almost square, and a very wide one. The list is closed again
        // after each, so the next size begins in the same state.
        for (auto [width, height] : {std::pair{1280, 720}, {900, 820}, {2000, 800}}) {
            std::string name = std::to_string(width) + " " + (scenes.empty() ? "" : scenes.back());
            SCOPED_TRACE(name);
            device.width = width, device.height = height;
            resize(width, height);
            wait(1000);
            picture("the closed list of friends " + name);
            EXPECT_FALSE(sees("inviteButton"));
            Rectangle button = boundsOf(find("friendsButton"));
            auto others = findAll("symbolHolder");
            EXPECT_GE(others.size(), 8u);
            // These names find a part inside a sign. The parent stands for the whole sign, whose
            // area is what the button must leave free.
            for (auto* other : {"'GRAND", "piggySign", "pageDots"})
                for (auto& each : findAll(other))
                    others.push_back(each->parent());
            for (auto& other : others)
                EXPECT_TRUE(boundsOf(other).intersected(button).isEmpty()) << other->name().orEmpty();

            tap("friendsButton");
            wait(1000);
            picture("the open list of friends " + name);
            EXPECT_TRUE(canTap("friend0"));
            EXPECT_TRUE(canTap("inviteButton"));
            tap("friendsButton");
            wait(1000);
        }
    }
}

TEST_F(LobbyJourney, TheSignsOfJackpotsAreBelowThoseOfEvents)
{
    start("fire-jackpots");
    for (auto* scene : {"clock-jackpot", "sticker-album", "piggy-bank", "prize-quest", "cash-back-offer", "lottery"})
        game.enterScene(scene);
    waitForLobby();
    wait(1000);
    picture("signs of jackpots and events");
    // Finds a sign by its text and returns the upper edge of the element around that text. As y
    // grows downwards, a sign is below another if its top is greater than the other's bottom.
    auto top = [&](const char* text) { return boundsOf(find(text)->parent()).y; };
    EXPECT_GT(top("'GRAND"), boundsOf(find("questSign")).bottom());
    EXPECT_GT(top("'JACKPOT"), boundsOf(find("'CASH BACK")->parent()).bottom());
}

TEST_F(LobbyJourney, InAWideWindowTheLotterysSignIsBesideTheRooms)
{
    device = {"wide desktop", 2560, 1080, 96, "WINDOWS"};
    start("lottery");
    waitForLobby();
    waitFor("lotteryCountdownTimerHolder_0");
    wait(1000);
    picture("the lottery's sign in a wide window");
    // The right edge of the countdown must lie left of the first room's tile, so that the sign
    // takes space beside the list and not above it.
    EXPECT_LT(boundsOf(find("lotteryCountdownTimerHolder_0")).right(), boundsOf(find("room_VezirUV")).x);
}

TEST_F(LobbyJourney, EachPageHasItsRoomsAndTheLoungeItsMusic)
{
    start();
    // Rooms appear twice here, and one needs VIP level 3. That text must be visible in the lounge
    // and on none of the other pages visited below.
    list("VIP", {entry("Fish"), entry("VezirUV", {{"minimumVipLevelNumber", 3}}), entry("Fish"), entry("VezirUV")});
    list("Casino", {entry("VezirUV")});
    list("Arcade", {entry("VezirUV")});
    // Without rooms, this page must show its message instead of a tile.
    list("Tournaments", {});
    waitForLobby();
    EXPECT_TRUE(plays("AmbientBackground"));
    picture("page Slots");
    // Goes from page to page without returning to the slots in between, so each page must also
    // clear away the one before it.
    for (auto [button, name, panel] :
        {std::tuple{"vipLobbyButton", "VIP", "vipLobbyPanel"}, {"casinoLobbyButton", "Casino", "casinoLobbyPanel"},
            {"personalLobbyButton", "Personal", "personalLobbyPanel"},
            {"controlPanelButton_ARCADE", "Arcade", "arcadeLobbyPanel"},
            {"tournamentsButton", "Tournaments", "tournamentsLobbyPanel"}}) {
        tap(button);
        // The old page and its music need time to go before they can be expected to be absent.
        wait(2200);
        picture(std::string("page ") + name);
        EXPECT_EQ(page(), name);
        EXPECT_FALSE(sees("slotsLobbyPanel"));
        EXPECT_TRUE(sees(panel + std::string(page() == "Tournaments" ? "/emptyMessage" : "/room_VezirUV"))) << name;
        // Comparing with the name of the page checks both directions: the part is there on its own
        // page and absent on the others.
        EXPECT_EQ(sees("tournamentsHistoryButton"), page() == "Tournaments");
        EXPECT_EQ(sees("'VIP 3"), page() == "VIP");
        EXPECT_FALSE(sees("'COMING")) << name;
        EXPECT_EQ(plays("AmbientBackgroundVIP"), page() == "VIP");
        EXPECT_EQ(plays("AmbientBackground"), page() != "VIP");
    }
    // The loop ended on the page of tournaments, and the button of the current page can't be
    // tapped.
    EXPECT_FALSE(canTap("tournamentsButton"));
    EXPECT_FALSE(sees("tournamentsBackToLobbyButton"));

    // This page has no list of rooms, so only the bars remain.
    goTo(LobbyType::Mirtaz);
    wait(600);
    EXPECT_FALSE(sees("listHolder"));
    goTo(LobbyType::Casino);
    tap("backToLobbyButton");
    waitFor("slotsLobbyPanel/room_VezirUV");
}

TEST_F(LobbyJourney, AnotherEditionHasItsBackButtonInThePanel)
{
    // In this edition, the lounge's button makes way for a back button in the same panel. The way
    // into a room and back is tried too, because the loader and the lobby must fit the upright
    // screen.
    launchValues["brand"] = "corvalle";
    device = kUprightPhone;
    start();
    tap("vipLobbyButton");
    waitFor("vipBackToLobbyButton");
    wait(600);
    EXPECT_FALSE(sees("vipLobbyButton"));
    picture("the lounge upright");
    tap("vipBackToLobbyButton");
    tap("slotsLobbyPanel/room_VezirUV");
    waitFor("roomLoader");
    wait(900);
    picture("the loader from upright");
    waitForRoom();
    leave();
    expectTidy();
}

TEST_F(LobbyJourney, TheArcadesPageHasABackButtonInEveryEdition)
{
    for (auto* brand : {"plm", "brontly", "corvalle", "orvanta"}) {
        SCOPED_TRACE(brand);
        launchValues["brand"] = brand;
        device = brand == std::string("corvalle") ? kUprightPhone : kPhone;
        start();
        list("Arcade", {entry("VezirUV")});
        tap("controlPanelButton_ARCADE");
        waitFor("arcadeLobbyPanel/room_VezirUV");
        tap("backToLobbyButton");
        waitFor("slotsLobbyPanel/room_VezirUV");
        wait(600);
        // Back on the main page there is nothing to go back to, so the button must disappear
        // again.
        EXPECT_FALSE(sees("backToLobbyButton"));
    }
}

TEST_F(LobbyJourney, TheLotterysButtonWorksWhileALotteryRuns)
{
    for (auto* brand : {"corvalle", "orvanta"}) {
        launchValues["brand"] = brand;
        start();
        waitForLobby();
        EXPECT_TRUE(sees("lotteryLobbyButton"));
        // Without a running lottery the button is visible but disabled. Both checks are needed to
        // tell this from a missing button.
        EXPECT_FALSE(canTap("lotteryLobbyButton"));
        game.enterScene("lottery");
        // The server has a lottery from now on, but the client learns of it by asking. This makes
        // it ask at once.
        turn([] { LotteryPm::instance->pollRunningGames(nullptr); });
        tap("lotteryLobbyButton");
        waitFor("ticket4");
        picture(std::string("the lottery in ") + brand);
    }
}

TEST_F(LobbyJourney, GiftsReplaceTheConnectButton)
{
    start();
    // The service is exchanged while a room is open, so the lobby that is built on the way back
    // meets the new one from the start.
    enter("VezirUV");
    auto facebook = make<SwitchedFacebook>();
    FacebookService::instance = facebook;
    facebook->isConnected = true;
    leave();
    EXPECT_TRUE(canTap("sendGiftsButton"));
    EXPECT_FALSE(sees("connectToFacebookButton"));
    // The first round reports a connection that already exists, which must change nothing. The
    // second one takes it away.
    for (bool isConnected : {true, false}) {
        facebook->isConnected = isConnected;
        turn([&] { facebook->connectionStateChangedSignal()->dispatch(); });
        EXPECT_EQ(canTap("sendGiftsButton"), isConnected);
        EXPECT_EQ(canTap("connectToFacebookButton"), !isConnected);
        expectTidy();
    }
}

TEST_F(LobbyJourney, SpeaksTheLanguageThatIsChosen)
{
    // The places are those of the buttons in the list of languages. The last round returns to
    // English, so switching back is tested as well.
    start("many-rooms");
    for (auto [place, collect, level] : {std::tuple{"1", "ABHOLEN", "LEVEL 20"}, {"2", "RÉCUPÉRER", "NIVEAU 20"},
             {"4", "ЗАБРАТЬ", "УРОВЕНЬ 20"}, {"0", "COLLECT", "LEVEL 20"}}) {
        tap("settingsButton");
        tap("languagePopupButton");
        tap(std::string("languageButton_") + place);
        waitUntilGone("languageButtons");
        press("Escape");
        wait(800);
        picture(std::string("lobby in language ") + place);
        EXPECT_TRUE(sees(std::string("'") + collect));
        EXPECT_TRUE(sees(std::string("'") + level));
        // A placeholder that is still visible would mean that a translated text was shown without
        // its number.
        EXPECT_FALSE(sees("'{x}"));
        // Takes the text before the space, such as "УРОВЕНЬ". Both the position and the length
        // count bytes, so letters of two bytes are not cut.
        std::string word(level, std::string_view(level).find(' '));
        // Tiles that were outside the screen during the change must speak the new language too.
        // The swipe back restores the start for the next round.
        swipe(-1);
        EXPECT_TRUE(sees("'" + word + " ")) << "the next screen stayed as it was";
        swipe(1);
    }
}

TEST_F(LobbyJourney, TheLastChosenPageIsShown)
{
    start();
    waitForLobby();
    // Ten rounds with pauses from 0 to 450 ms place the next request before, during and after the
    // change of page. Whatever the overlap, the last request must win.
    for (int pause = 0; pause < 500; pause += 50) {
        goTo(LobbyType::VIP);
        wait(pause);
        goTo(LobbyType::Personal);
        wait(pause);
        goTo(LobbyType::Slots);
        wait(1500);
        // A second list would be a page that was left behind when its change was interrupted.
        EXPECT_EQ(findAll("listHolder").size(), 1u) << pause;
        EXPECT_TRUE(canTap("slotsLobbyPanel/room_VezirUV")) << pause;
        EXPECT_TRUE(canTap("vipLobbyButton")) << pause;
        EXPECT_FALSE(plays("AmbientBackgroundVIP")) << pause;
    }
}

TEST_F(LobbyJourney, ALockedRoomShowsItsLevelAndCannotBeEntered)
{
    start();
    // The player has level 12 in this scene. A room that needs 13 is locked, and one that needs
    // exactly 12 is open.
    list("Slots", {entry("VezirUV", {{"minimumXpLevelNumber", 13}}), entry("Fish", {{"minimumXpLevelNumber", 12}})});
    waitForLobby();
    EXPECT_EQ(textOf("room_VezirUV/lock"), "LEVEL 13");
    EXPECT_FALSE(sees("room_Fish/lock"));
    tap("room_VezirUV");
    // Looks while the padlock is still moving. After the shaking, its rotation would prove
    // nothing.
    wait(100);
    EXPECT_NE(find("room_VezirUV/lock/padlock")->rotation(), 0) << "the padlock shakes";
    wait(1000);
    EXPECT_EQ(View::currentView(), View::Lobby);

    // Removes the locks without a new level. The tiles on the screen must follow at once, and the
    // same tap that failed before must now lead into the room.
    turn([] { LobbyPm::instance->openAllSlots(); });
    EXPECT_FALSE(sees("lock"));
    tap("room_VezirUV");
    waitForRoom();
}

TEST_F(LobbyJourney, NewLevelsUnlockTheRoomsThatNeedThem)
{
    start("vip-level-up");
    // One spin completes a level and a VIP level. Fish needs level 13 and Egypt VIP level 2, so
    // both open on the way back, while Buffalo needs 14 and stays locked.
    list("Slots",
        {entry("VezirUV"), entry("Fish", {{"minimumXpLevelNumber", 13}}),
            entry("Egypt", {{"minimumVipLevelNumber", 2}}), entry("Buffalo", {{"minimumXpLevelNumber", 14}})});
    waitForLobby();
    EXPECT_TRUE(sees("room_Fish/lock") && sees("room_Egypt/lock"));
    enter("VezirUV");
    spin("loss");
    waitUntilAtRest();
    closePopups();
    leave();
    EXPECT_FALSE(sees("room_Fish/lock") || sees("room_Egypt/lock"));

    // For example, joining a tournament can complete a level in the lobby.
    EXPECT_TRUE(sees("room_Buffalo/lock"));
    // Raises the level while the lobby is open, from 13 to 14. The data are updated before the
    // signal, since listeners read the new level from them.
    turn([] {
        UserPm::instance->updateUserData(sample::scoreToComplete(13), -1, true, true);
        GameSignals::instance->leveledUp->dispatch(UserPm::instance->levelNumber());
    });
    EXPECT_FALSE(sees("room_Buffalo/lock"));
}

TEST_F(LobbyJourney, ARoomWhoseLogoIsLostShowsItsNameAndCanBeEntered)
{
    start();
    allowError("");
    // Each request for this logo is answered with status 404. The rule is set before the lobby
    // appears, so the first attempt already fails.
    server.behave({{"what", "symbol-veziruv-square.starpak"}, {"how", "status"}, {"status", 404}, {"chance", 1}});
    waitForLobby();
    // The tile needs time to give up the logo and show the room's name in its place.
    wait(3000);
    closePopups();
    EXPECT_EQ(textOf("room_VezirUV/nameLabel"), "Vezir's Sevens");
    tap("room_VezirUV");
    waitForRoom();
}

TEST_F(LobbyJourney, OnlyTheTilesOfVisibleRoomsAreCreated)
{
    start("many-rooms");
    waitForLobby();
    // The number of tiles on one screen is the measure for the rest of the test: it must be the
    // same after any number of swipes.
    size_t perScreen = findAll("symbolHolder").size();
    swipe(-1);
    // Counted after one swipe, so that what the first movement creates isn't taken for growth. The
    // limit below leaves room for 600 objects, since the rooms on the screen differ.
    int objects = livingObjects();
    for (int i = 0; i < 8; ++i)
        swipe(-1);
    EXPECT_EQ(View::currentView(), View::Lobby) << "a swipe that begins on a room does not enter it";
    EXPECT_EQ(findAll("symbolHolder").size(), perScreen);
    EXPECT_LT(livingObjects(), objects + 600);

    std::string shown = textOf("roomList");
    // The last dot leads one page beyond the place where the swipes ended. A single swipe back
    // must therefore show the same rooms as before.
    tapAt(*placeToTap(findAll("pageDots/face").back()));
    wait(500);
    EXPECT_NE(textOf("roomList"), shown);
    swipe(1);
    EXPECT_EQ(textOf("roomList"), shown);

    enter("VezirUV");
    leave();
    EXPECT_EQ(textOf("roomList"), shown) << "the player is back where he was";
}

TEST_F(LobbyJourney, ALobbyCanHaveSeveralFloors)
{
    launchValues["brand"] = "harvale";
    start("floors");
    waitForLobby();
    picture("page Parallax");
    EXPECT_EQ(textOf("floorLabel"), "FLOOR 1");
    EXPECT_FALSE(canTap("previousFloorButton"));
    std::string first = textOf("roomList");
    for (int i = 0; i < 3; ++i)
        swipe(-1);
    EXPECT_NE(textOf("roomList"), first);
    // The floor has many rooms, but as on other pages, tiles exist only for those near the screen.
    EXPECT_LT(findAll("symbolHolder").size(), 10u);

    // The second floor's background arrives a second late, so that the loading sign is visible
    // long enough to be found.
    server.behave({{"what", "1-far.starpak"}, {"how", "late"}, {"ms", 1000}});
    tap("nextFloorButton");
    waitFor("loadingSign");
    waitForText("floorLabel", "FLOOR 2");
    wait(600);
    picture("the second floor");
    // The background of the floor that was left stays in the library but must give up its memory
    // on the graphics processor.
    EXPECT_FALSE(RaraPakLibrary::getLibrary("gpu/core/lobby/floors/0-far.starpak")->isInGpu());

    tap("room_VezirUV");
    waitForRoom();
    // In a room, no package of any floor may remain. The lobby must still remember the floor, as
    // the next check after leaving shows.
    EXPECT_EQ(packagesNamed("floors/"), 0);
    leave();
    EXPECT_EQ(textOf("floorLabel"), "FLOOR 2");
    tap("vipLobbyButton");
    waitUntilGone("floorLabel");
    tap("backToLobbyButton");
    waitFor("parallaxLobbyPanel/room_VezirUV");

    // The chosen floor survives rooms and other pages, but not a restart.
    turn([] { ApplicationRestartHelper::requestRestart("a test"); });
    waitForText("floorLabel", "FLOOR 1");
}

TEST_F(LobbyJourney, TheRoomsOfAFloorReachTheEdgeOfTheScreenAndUnlockAtOnce)
{
    launchValues["brand"] = "harvale";
    start("floors");
    game.enterScene("prize-quest");
    waitForLobby();
    EXPECT_TRUE(canTap("room_VezirUV"));
    for (int i = 0; i < 4; ++i) {
        // This place is below the sign of the event.
        fingerDown({1270, 450});
        // The finger goes from 1270 to 170 in steps of 100. This isn't done with swipe(), because
        // the drag must begin at the very edge, under the sign.
        for (int x = 1170; x > 100; x -= 100)
            fingerTo({double(x), 450});
        fingerUp();
        wait(1000);
    }
    picture("the end of a floor beside the sign of an event");
    EXPECT_TRUE(sees("lock"));
    // The tiles at the end of the list are already on the screen, so their locks must vanish
    // without the list being built anew.
    turn([] { LobbyPm::instance->openAllSlots(); });
    EXPECT_FALSE(sees("lock"));
}

TEST_F(LobbyJourney, NoPathFromTheServerLeadsOutOfTheGamesFolders)
{
    launchValues["brand"] = "harvale";
    allowError("");
    const auto outside = folder / "outside.starpak";
    const std::string far = "gpu/core/lobby/floors/0-far.starpak", climb = "../../../../../../../../../../../..";
    // The same file is named in several ways: as a plain path, as a file address, and by climbing
    // up from a game folder, from a folder with a prefix and from a web address. Each must end
    // without the file being loaded.
    for (std::string path : {outside.string(), "file://" + outside.string(), "gpu/" + climb + outside.string(),
             "|own|" + climb + outside.string(), "https://cdn.example/" + climb + outside.string() + "?v=7"}) {
        SCOPED_TRACE(path);
        start("floors");
        // A package with sounds, outside of the game's folders. The game would load it if the path led there.
        std::ofstream(outside, std::ios::binary) << server.answer({"/local-file/" + far}).body;
        auto size = std::filesystem::file_size(outside);
        // Makes sure that the server delivered a real package. With an empty file, the test would
        // pass even if the path were followed.
        ASSERT_GT(size, 100u);
        // These scenes bring a periodic bonus and a cash back into the login, two of the three
        // places where the server names a package. The floors are the third.
        game.enterScene("bonus-soon");
        game.enterScene("cash-back");
        Json login = game.share("login", Json::object());
        login["parallaxLobby"]["floors"][1]["pakUrl"] = path;
        login["userPeriodicBonus"]["pakUrl"] = path;
        login["appLoginCashBack"]["cashBackDefinitions"][0]["viewPakUrl"] = path;
        // Only the three changed parts are written to the player's login. The other parts of it
        // stay as they are.
        for (auto* key : {"parallaxLobby", "userPeriodicBonus", "appLoginCashBack"})
            game.player["login"][key] = login[key];

        waitForLobby();
        tap("nextFloorButton");
        // The checks below expect that something has not happened. The long pause gives a late
        // attempt the time to show itself.
        wait(70'000);
        closePopups();
        EXPECT_EQ(packagesNamed("outside"), 0);
        // The floor can't be shown without its package, so the player stays on the first one, and
        // no sign of loading may remain.
        EXPECT_EQ(textOf("floorLabel"), "FLOOR 1");
        for (auto* name : {"loadingSign", "claimButton", "activatedButton"})
            EXPECT_FALSE(sees(name)) << name;
        // Looks for copies too: a download saved under the same name would be another file that
        // begins with "outside".
        for (auto& file : std::filesystem::recursive_directory_iterator(folder))
            if (file.path().filename().string().starts_with("outside"))
                EXPECT_EQ(file.path(), outside);
        // The file itself must not have been overwritten either.
        EXPECT_EQ(std::filesystem::file_size(outside), size);
    }
}

TEST_F(LobbyJourney, TheServerCanDecorateTheLobby)
{
    start("lobby-festival");
    waitForLobby();
    picture("the festival");
    EXPECT_TRUE(sees("controlPanelAssetBanner/'HARBOR DAYS"));
    EXPECT_LE(boundsOf(find("hourlyGift")).right(), boundsOf(find("roomList")).x) << "the gift has its own place";
    enter("VezirUV");
    // The decoration's package must be released in a room and loaded again on the way back, which
    // the button checked after leaving shows.
    EXPECT_EQ(packagesNamed("lobby/festival"), 0);
    leave();
    EXPECT_TRUE(sees("controlPanelButton_FLEET"));
}

// ---- Into a room, and back ----

TEST_F(LobbyJourney, TheLogoFliesIntoTheLoaderWhichCountsUp)
{
    start();
    waitForLobby();
    // Remembered before the tap, because the tile is gone when the logo has to be compared with
    // it.
    Point tile = middleOf("room_VezirUV/symbolHolder");
    // The late answer keeps the loader open long enough to follow the flight of the logo and the
    // first steps of the bar.
    server.behave({{"what", "roomFacade.loginToRoom"}, {"how", "late"}, {"ms", 2500}});
    tap("room_VezirUV");
    EXPECT_NEAR(middleOf("roomLoader/symbolHolder").x, tile.x, 30);
    EXPECT_EQ(server.timesAsked("roomFacade.loginToRoom"), 0)
        << "the room is only requested when the loading screen is visible";
    pictures("the way into a room", 12, 60);
    wait(1500);
    EXPECT_NEAR(middleOf("roomLoader/symbolHolder").x, device.width / 2, 2);
    // The lobby is released while the loader is visible, not only when the room opens.
    EXPECT_EQ(packagesNamed("lobby-main"), 0);
    EXPECT_TRUE(sees("'3 × 3"));
    picture("the loader");

    int percent = loadedPercent();
    EXPECT_GT(percent, 0);
    // Looks at the bar about once per frame until the room replaces the loader. The value may rest
    // but not fall, and it must have reached 100 before the room appears. Frames without a visible
    // bar are skipped.
    for (; View::currentView() == View::RoomLoader; wait(16))
        if (sees("progressBar")) {
            EXPECT_GE(loadedPercent(), percent);
            percent = loadedPercent();
        }
    EXPECT_EQ(percent, 100);
    EXPECT_EQ(packagesNamed("rooms/symbols"), 0);
    EXPECT_FALSE(RaraPakLibrary::getLibrary("gpu/core/lobby/room-loader.starpak")->isInGpu());
}

TEST_F(LobbyJourney, TheLoadingScreenAcceptsLongTextsAndMissingSettings)
{
    start();
    waitForLobby();
    auto room = LobbyPm::instance->getRoomByUniqueName("VezirUV");
    // Replaces the first line on the left of the loader by one that is too long. This must happen
    // before the tap, because the loader reads it when it opens.
    auto line = room->loaderBehaviour->valueOf("leftArea").as<MapBase>()->valueOf("lines").as<Array>()->first();
    line.as<Record>()->set("text", "a line that is very much too long for its place");
    Ref<RoomsLoaderMainStage> loader;
    // Uses the hook for the intro sound to get hold of the loader at an early moment and to empty
    // its configuration, as if the server had sent no settings.
    aspects::signalOf("RoomsLoaderMainStage.playIntroSound", true)->add(clock, [&](Value point) {
        loader = point.as<AspectJoinPoint>()->data().as<RoomsLoaderMainStage>();
        loader->setReflectedProperty("_configuration", make<Record>());
    });
    // The room doesn't answer, so the loader stays and only the test moves its bar.
    server.behave({{"what", "roomFacade.loginToRoom"}, {"how", "never"}, {"times", 2}});
    allowError("");
    tap("room_VezirUV");
    // Without settings there is no flight from the tile. The logo is in the middle at once.
    EXPECT_NEAR(middleOf("roomLoader/symbolHolder").x, device.width / 2, 2);
    wait(500);
    auto field = as<TextField>(findAll("leftAreaHolder/textField").front());
    // The text is centred in its field, so its ends are half its width away from the field's
    // middle. They are turned into screen coordinates, because the text must begin on the screen
    // and end before the logo. The bounds of the field would not tell how far the text reaches.
    double half = field->textBounds().width / 2, middle = field->width() / 2;
    EXPECT_GE(field->localToGlobal({middle - half, 0}).x, 10);
    EXPECT_LT(field->localToGlobal({middle + half, 0}).x, boundsOf(find("roomLoader/symbolHolder")).x);

    // The bar moves to 75 slowly, and only then shows what has been reported meanwhile. But when everything has been
    // loaded, the bar is full at once.
    turn([&] { loader->advanceProgress(90); });
    wait(7000);
    // Although 90 has been reported, the bar shows about 36 after seven seconds, since it is still
    // on its slow way to 75.
    EXPECT_NEAR(loadedPercent(), 36, 4);
    turn([&] { loader->advanceProgress(100); });
    wait(250);
    EXPECT_EQ(loadedPercent(), 100);
}

TEST_F(LobbyJourney, LeavingARoomLeadsToTheRightPage)
{
    start();
    list("VIP", {entry("VezirUV")});
    waitForLobby();
    int objects = 0, packages = 0, sounds = 0;
    for (int visit = 0; visit < runLength(6); ++visit) {
        // Even visits start from the player's own page, odd ones from the lounge, and leaving must
        // lead back to the same one.
        bool isVip = visit % 2;
        tap(isVip ? "vipLobbyButton" : "personalLobbyButton");
        wait(600);
        tap("room_VezirUV");
        waitForRoom();
        if (visit < 2) {
            wait(2500);
            EXPECT_FALSE(plays("AmbientBackgroundVIP") || plays("AmbientBackground"));
        }
        leave();
        ASSERT_EQ(page(), isVip ? "VIP" : "Personal");
        ASSERT_TRUE(canTap("room_VezirUV"));
        // The second visit from the lounge sets the measure, when both pages and the room have
        // been loaded before. Only later visits from the lounge are compared with it, so the same
        // page is open each time. A few more objects are tolerated, but no more packages or
        // sounds.
        if (visit == 3)
            std::tie(objects, packages, sounds) = std::tuple(livingObjects(), packagesNamed(""), soundsLoaded());
        if (visit > 3 && isVip) {
            ASSERT_LE(livingObjects(), objects + 40) << visit;
            ASSERT_EQ(packagesNamed(""), packages);
            ASSERT_LE(soundsLoaded(), sounds);
        }
    }

    enter("VezirUV");
    // A room can ask for the page of tournaments in this way. The wish must be cleared once it is
    // fulfilled, or later returns would lead there too.
    SharedLobbyVars::instance()->showTournamentsLobby = true;
    leave();
    EXPECT_EQ(page(), "Tournaments");
    EXPECT_FALSE(SharedLobbyVars::instance()->showTournamentsLobby);
}

TEST_F(LobbyJourney, ThePlayerCanUseTheLobbyEvenIfAScriptFails)
{
    start();
    expectError("a script is broken");
    auto fail = [] { throw Error("a script is broken"); };
    // Scripts can attach to these points, from the first login to the way out of a room. A failure
    // at one of them must not stop the step that the game was about to take.
    for (auto* hook : {"CashBackTopBarView.processTopBar", "TopBarView.initForTheFirstTime",
             "SelvinaLobbyManagerMobile.loginP1Tasks", "requestLoginToRoom",
             "TandivoGameControllerBase.onRoomLoginRequest", "TandivoGameController.onRoomReadyForView",
             "TandivoGameController.performExitToLobby", "BackToLobbyHelper.goBackWithDefaultTask"})
        aspects::signalOf(hook, true)->add(clock, fail);
    waitForLobby();
    EXPECT_TRUE(sees("lblBalance"));

    auto signals = GameSignals::instance;
    // Added after the lobby has appeared, so these failures hit the change of page and the way
    // into a room and back.
    for (auto& signal : {signals->lobbyFullyInitialized, signals->lobbyBecameVisible, signals->lobbyBecameHidden})
        signal->add(clock, fail);
    LobbyMainStage::instance->vipLobbyList->visibilityChanged()->add(clock, fail);
    tap("vipLobbyButton");
    wait(1500);
    tap("backToLobbyButton");
    enter("VezirUV");
    leave();
    EXPECT_TRUE(canTap("room_VezirUV"));
    EXPECT_TRUE(canTap("vipLobbyButton"));
}

TEST_F(LobbyJourney, TheBackKeyAndASecondTouchDoNoHarmAtAnyMoment)
{
    start();
    // One visit comes first, so that the packages are counted in the state in which every later
    // return leaves the lobby.
    enter("VezirUV");
    leave();
    // The places are stored now, because later touches go to them even when the tiles are moving
    // or gone.
    Point room = *placeToTap("room_VezirUV"), other = *placeToTap("room_Fish");
    int packages = packagesNamed("lobby");
    auto expectLobby = [&] {
        waitUntil("the lobby", [] { return View::currentView() == View::Lobby; });
        wait(1000);
        // A back key that arrives in the lobby asks whether to leave the game. The question is
        // answered with no before the lobby is checked.
        if (sees("noButton"))
            tap("noButton");
        wait(1000);
        ASSERT_EQ(View::currentView(), View::Lobby);
        ASSERT_EQ(findAll("lobbyMainStage").size(), 1u);
        ASSERT_FALSE(sees("roomLoader"));
        ASSERT_TRUE(canTap("room_VezirUV"));
        // A tile without its logo would show the room's name, so this finds tiles that lost their
        // logo in an interrupted change.
        ASSERT_TRUE(sees("room_VezirUV/symbolHolder") && !sees("room_VezirUV/nameLabel"));
        ASSERT_EQ(packagesNamed("lobby"), packages);
    };
    // The keys hit the way into the room at moments spread over 1.8 seconds. Steps of 110 make 17
    // rounds, and a long run uses steps of 17.
    for (int moment = 0; moment < 1800; moment += runLength(0) ? 17 : 110) {
        SCOPED_TRACE(moment);
        tapAt(room);
        tapAt(other);
        wait(moment);
        press("AC Back");
        // The gap between the two keys changes as well: it is 0 in the first round, then 10, 20
        // and so on.
        wait(moment % 100);
        press("AC Back");
        ASSERT_NO_FATAL_FAILURE(expectLobby());
    }
    // Here the way back is disturbed: the button, a direct call and the back key ask for it almost
    // together, and only one lobby may result.
    for (int moment = 0; moment < 300; moment += 50) {
        SCOPED_TRACE(moment);
        enter("VezirUV");
        Point back = *placeToTap("backToLobbyButton");
        tapAt(back);
        wait(moment);
        turn([] { BackToLobbyHelper::goBackWithDefaultTask(); });
        press("AC Back");
        ASSERT_NO_FATAL_FAILURE(expectLobby());
    }
}

TEST_F(LobbyJourney, AnotherRoomCanBeRequestedWhileTheLoadingScreenAppears)
{
    start();
    tap("room_Fish");
    // The second wish comes before the first room is requested. It replaces the first, so the
    // server is asked just once.
    turn([&] { BackToLobbyHelper::enterRoom(game.machine("VezirUV").roomId); });
    waitForRoom();
    EXPECT_EQ(server.timesAsked("roomFacade.loginToRoom"), 1);
    EXPECT_EQ(packagesNamed("lobby-main"), 0);
    leave();
    EXPECT_EQ(findAll("lobbyMainStage").size(), 1u);
}

TEST_F(LobbyJourney, ANewPlayerIsShownAroundOnce)
{
    start("many-rooms");
    launchValues["displayTutorial"] = "true";
    game.enterScene("tutorial");
    game.enterScene("prize-quest");
    // The first start had no tutorial. The launch value and the scenes that were added take effect
    // in this new run.
    startAgain();
    waitForRoom();
    closePopups();
    // The tutorial of the lobby begins when the player comes out of the first room.
    turn([] { BackToLobbyHelper::goBackWithDefaultTask(); });
    // The hints must come in this order, as each waits for its own text and only goes on when the
    // step before it is done.
    for (auto [words, target] : {std::pair{"Free coins for", "periodicBonusView"}, {"High rollers", "vipLobbyButton"},
             {"This is your VIP", "vipLevelButton"}, {"Swipe", "pageDots"}, {"Your profile", "playerProfileButton"},
             {"Quest for", "controlPanelButton_PRIZE_QUEST"}}) {
        waitFor(std::string("'") + words);
        wait(500);
        EXPECT_NEAR(middleOf("pointer").x, middleOf(target).x, 10) << words;
        // The pointer stands above or below its target, so it may be further away vertically than
        // horizontally.
        EXPECT_NEAR(middleOf("pointer").y, middleOf(target).y, 160) << words;
        picture(std::string("hint ") + words);
        // The device is turned while this one hint is open, and then turned back, so that the
        // remaining hints meet the usual layout.
        if (std::string(target) == "pageDots") {
            double width = boundsOf(find("bubble")).width;
            turnDevice();
            wait(500);
            EXPECT_NEAR(boundsOf(find("bubble")).width, width, 10)
                << "the bubble has the same size on an upright screen";
            EXPECT_NEAR(middleOf("pointer").x, middleOf(target).x, 10);
            turnDevice();
            wait(500);
        }
        // The player can claim the bonus at once. Tapping the highlighted thing works as well as tapping the OK button.
        if (std::string(target) == "periodicBonusView")
            tap("claimButton");
        else if (std::string(target) == "vipLobbyButton")
            tapAt(middleOf(target));
        else
            tap("okButton");
    }
    wait(1000);
    EXPECT_FALSE(sees("bubble"));
    EXPECT_EQ(page(), "Slots");
    // The tap during the hint was a real claim, and the tutorial didn't cause a second one.
    EXPECT_EQ(server.timesAsked("bonusFacade.performClaim"), 1);
    EXPECT_FALSE(LobbyHelper::shouldShowLobbyTutorial());
    // The highlighted button must work normally once the tutorial has ended, with nothing left
    // that catches the touch.
    tap("controlPanelButton_PRIZE_QUEST");
    waitFor("board");
}

TEST_F(LobbyJourney, TheBackKeyAsksBeforeTheGameEnds)
{
    start();
    waitForLobby();
    press("AC Back");
    waitFor("yesButton");
    wait(500);
    picture("leaving");
    // With the question open, the back key closes it and doesn't count as a yes.
    press("AC Back");
    waitUntilGone("yesButton");
    press("AC Back");
    tap("noButton");
    waitUntilGone("yesButton");
    // The value is -1 as long as the game hasn't asked to end. Both ways of refusing must leave it
    // so.
    EXPECT_EQ(system->exitCode, -1);
    press("AC Back");
    tap("yesButton");
    EXPECT_EQ(system->exitCode, 0);
}

} // namespace

#include "tests/journeys/LobbyJourneyTest.classes.h"
