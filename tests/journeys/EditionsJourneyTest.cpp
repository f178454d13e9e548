/*
 * Plays short sessions of several brands on phones, tablets and a desktop, and judges them by
 * pictures, the bounds of clips and the calls that the server counts. The test with parameters
 * goes from the start through the lobby, or straight into a room, to one winning spin. The other
 * tests take one upright device each and check sizes, popups and black bars, some of them after a
 * resize or a turn. Each test chooses its device before start() and resizes only afterwards.
 */
#include "tests/journeys/Journey.h"

#include "common/gui/StageHelper.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "platform/display/Bitmap.h"
#include "sample/server/handlers/Buddies.h"
#include "v00/ui/slot/SlotMachinePm.h"

namespace {

// The defaults describe a wide edition with a lobby, so most entries name only their brand.
// isUpright swaps the sides of every device but the desktop, and hasLobby decides whether a tile
// is tapped or the room is awaited at once.
struct Edition {
    const char* brand;
    bool isUpright = false;
    bool hasLobby = true;
};

constexpr Edition kEditions[] = {
    {"orvanta"}, {"plm"}, {"harvale"}, {"brontly"}, {"corvalle", true}, {"mirtaz", true, false}, {"welkor"}};

// A tablet that isn't emulated. If it is turned, its window turns. On an emulated one, only the content does.
constexpr Device kRealTablet{"real_tablet", 1024, 768, 120, "ANDROID", "Linux"};

// Counts the black pixels on a horizontal and a vertical line through the middle, but not near the edges.
int blackPixelsIn(const Bitmap& picture)
{
    int width = picture.width(), height = picture.height(), count = 0;
    auto look = [&](int x, int y) {
        // Four bytes per pixel, stored row by row. In a picture of 1024 by 768 the middle pixel
        // (512, 384) starts at (384 * 1024 + 512) * 4 = 1574912.
        auto* pixel = &picture.pixels[size_t(y * width + x) * 4];
        count += pixel[0] + pixel[1] + pixel[2] == 0;
    };
    // With a width of 1024 this looks at x from 204 to 818. The pixel in the middle lies on both
    // lines and can count twice.
    for (int x = width / 5; x < width * 4 / 5; ++x)
        look(x, height / 2);
    for (int y = height / 5; y < height * 4 / 5; ++y)
        look(width / 2, y);
    return count;
}

struct EditionsJourney : Journey, testing::WithParamInterface<std::tuple<Edition, Device>> {};

TEST_P(EditionsJourney, StartsAndPlaysASpin)
{
    auto [edition, on] = GetParam();
    std::string where = std::string(edition.brand) + " on a " + on.name;
    device = on;
    // name is a C string, and the string_view makes this compare text instead of addresses. The
    // desktop keeps its wide window even for an upright edition.
    if (edition.isUpright && on.name != std::string_view(kDesktop.name))
        std::swap(device.width, device.height);
    launchValues["brand"] = edition.brand;
    start();
    if (edition.hasLobby) {
        waitForLobby();
        waitUntil("a machine's tile", [&] { return canTap("room_VezirUV"); });
        wait(1000);
        picture("lobby of " + where);
        enter("VezirUV");
    } else {
        sample::teamOf(game)["byChance"] = false;
        waitForRoom();
    }
    closePopups();
    spin("win");
    waitUntilAtRest();
    // A black bar 20 pixels wide across one of the two lines is enough to fail, while a few dark
    // pixels of the art are tolerated.
    EXPECT_LT(blackPixelsIn(*picture("room of " + where)), 20) << "a black area covers a part of the room";
    EXPECT_EQ(server.timesAsked("roomFacade.performSpin"), 1);
    EXPECT_GT(SlotMachinePm::instance->roomState()->spinData->winSoFar, 0);
}

std::string nameOf(const testing::TestParamInfo<EditionsJourney::ParamType>& each)
{
    // GoogleTest accepts only letters, digits and underscores in these names, and each must be
    // unique within its suite, as in corvalle_real_tablet.
    return std::string(std::get<0>(each.param).brand) + "_" + std::get<1>(each.param).name;
}

INSTANTIATE_TEST_SUITE_P(, EditionsJourney,
    testing::Combine(testing::ValuesIn(kEditions), testing::Values(kPhone, kTablet, kDesktop)), nameOf);
INSTANTIATE_TEST_SUITE_P(
    Turned, EditionsJourney, testing::Values(std::tuple{Edition{"corvalle", true}, kRealTablet}), nameOf);

TEST_F(Journey, TheAreasNextToAnUprightGameStayBlackAfterAResize)
{
    device = kUprightPhone;
    launchValues["brand"] = "corvalle";
    start();
    waitForLobby();
    resize(1300, 900);
    wait(500);
    auto shown = picture("an upright game in a wide window");
    // Two columns on each side of the middle at 650. The test passes only if the game stays
    // between 380 and 920.
    for (int x : {100, 380, 920, 1200}) {
        auto* pixel = &shown->pixels[size_t(400 * shown->width() + x) * 4];
        EXPECT_EQ(pixel[0] + pixel[1] + pixel[2], 0) << x;
    }
}

TEST_F(Journey, TheButtonsBelowAnUprightLobbyStayLargeDuringEvents)
{
    device = kUprightPhone;
    launchValues["brand"] = "corvalle";
    start("clubs");
    game.enterScene("prize-quest");
    waitForLobby();
    picture("buttons of events in an upright lobby");
    for (auto* name : {"'INBOX", "'CLUB", "'QUEST", "'LOTTERY", "'SALE"})
        EXPECT_GT(boundsOf(find(name)).height, 0.9 * boundsOf(find("'CASINO")).height) << name;
}

TEST_F(Journey, TheResultsOfContestsUseTheHeightOfAnUprightLobby)
{
    device = kUprightPhone;
    launchValues["brand"] = "corvalle";
    for (auto* scene : {"leaderboard-results", "tournament-results"}) {
        start(scene);
        waitFor("collectButton");
        wait(2000);
        picture(scene);
        EXPECT_GT(boundsOf(find("_window")).height, 0.5 * device.height) << scene;
        waitForLobby();
    }
}

TEST_F(Journey, AMachineOfAnUprightEditionFillsAWindowThatIsAlreadyWide)
{
    device = kUprightPhone;
    launchValues["brand"] = "corvalle";
    start();
    waitForLobby();
    resize(1300, 900);
    enter("VezirUV");
    closePopups();
    picture("a machine in a window that was already wide");
    spin("loss");
}

TEST_F(Journey, PopupsOfAnUprightEditionAreLargeInMachinesThatTurnTheScreen)
{
    device = kUprightPhone;
    launchValues["brand"] = "corvalle";
    start();
    waitForLobby();
    enter("VezirUV");
    for (auto* button : {"_payTableButton", "inboxPopupButton"}) {
        tap(button);
        waitFor("_window");
        // The machine has turned the screen, so the height now available is the device's width.
        EXPECT_GT(boundsOf(find("_window")).height, 0.7 * device.width) << button;
        press("Escape");
        waitUntilGone("_window");
    }
}

TEST_F(Journey, TheBlackBarsNextToANotchStayAtTheEdgesOfTheScreen)
{
    // The game starts before the phone has turned.
    device = {"long phone", 540, 1080, 320, "ANDROID", "Linux"};
    start();
    waitUntil("the bars beside the game",
        [] { return StageHelper::virtualStage() && !StageHelper::getLayerChildren(StageLayer::NotchMask)->isEmpty(); });
    resize(1080, 540);
    waitForLobby();
    auto mask = as<Container>(StageHelper::getLayerChildren(StageLayer::NotchMask)->first());
    for (auto way : {StageOrientation::Landscape.ref(), StageOrientation::Portrait.ref()}) {
        turn([&] { StageHelper::setDeviceOrientation(way); });
        ASSERT_EQ(mask->numChildren(), 2);
        for (int i : {0, 1}) {
            Rectangle bar = boundsOf(mask->getChildAt(i));
            // The bars start at 0 and 1040 and are 40 wide, so the second ends at 1080, the long
            // side of the phone. Both orientations must give the same places.
            EXPECT_NEAR(bar.x, i * 1040, 1) << way->name().str();
            EXPECT_NEAR(bar.width, 40, 1) << way->name().str();
            EXPECT_NEAR(bar.height, 540, 1) << way->name().str();
        }
    }
    turn([] { StageHelper::setDeviceOrientation(StageOrientation::Landscape); });
    waitUntilAtRest();
}

} // namespace
