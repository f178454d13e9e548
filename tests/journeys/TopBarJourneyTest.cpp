// Tests the top bar and everything that opens from it, except the settings.

#include "tests/journeys/Journey.h"

#include "Brand.h"
#include "GameClock.h"
#include "GameProperties.h"
#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageLayer.h"
#include "common/gui/StageOrientation.h"
#include "common/tasks/ITask.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ScriptingUtils.h"
#include "data/baccarat/BaccaratGameData.h"
#include "data/cashback/CashBackData.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/featurebar/FeatureBar.h"
#include "data/lobby/InboxMessage.h"
#include "data/shop/ProductOffer.h"
#include "data/user/Economy.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/display/Window.h"
#include "pm/CashBackPm.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/InboxPm.h"
#include "pm/UserPm.h"
#include "pm/currencies/CurrencyPm.h"
#include "pm/shop/ShopCouponPm.h"
#include "pm/vip/VipLevelPm.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/Scheduled.h"
#include "sample/server/slots/Machine.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "tests/client/starpak/SampleArt.h"
#include "ui/featurebar/FeatureBarView.h"
#include "ui/featurebar/FeatureBarViewManager.h"
#include "ui/lobby/LobbyType.h"
#include "ui/shop/ShopOpenerHelper.h"
#include "ui/topbar/BottomBarViewHelper.h"
#include "ui/topbar/ITopBarView.h"
#include "v00/ui/baccarat/pm/BaccaratRoomPm.h"
#include "v00/ui/slot/SlotMachinePm.h"

#include <SDL.h>

using sample::Json;
using sample::wire;

// Drives the sample game by taps, spins and turns of the device, and compares the top bar with the
// player's data on the sample server. bar() is asked anew for each use, because the view behind it
// is rebuilt when the device turns. Scheduled content and changes to the player's login are put in
// place between start() and waitForLobby(), or before startAgain(), since the client receives them
// with the login. The edition, in contrast, is changed when the game is already running.
struct TopBarJourney : Journey {
    static Ref<ITopBarView> bar() { return TopBarViewHelper::getInstance(); }
    static int openPopups() { return BaseMessagePopup::getOpenedModalWindows()->size(); }

    // Changes the edition after the start, because the sample only has the splash screen of one edition.
    static void becomeEdition(Ref<Brand> brand)
    {
        // The edition is kept in two places, in Brand itself and among the game's properties. Both
        // are changed together, so that code reading either of them sees the same edition.
        Brand::init(brand);
        GameProperties::putProperty(GameProperties::BRAND, brand);
    }
    void holdUpright(bool upright)
    {
        turn([&] {
            StageHelper::setDeviceOrientation(upright ? StageOrientation::Portrait : StageOrientation::Landscape);
        });
        // Gives the bar time to be rebuilt. References to its old view are outdated after this.
        wait(600);
    }
    // Moves the mouse without pressing a button.
    void pointAt(Point place)
    {
        SDL_Event event{.motion = {.type = SDL_MOUSEMOTION, .x = toInt32(place.x), .y = toInt32(place.y)}};
        SDL_PushEvent(&event);
        // The event only waits in SDL's queue at first. The game notices it when its frames go on.
        clock->advanceFrames();
    }
    // Returns scheduled content. By default, its art is in the package of the sale.
    static Json content(int id, const char* type, const char* package = "content/top-bar-sale")
    {
        return sample::scheduled("406", id, type, package);
    }
    // Replaces the whole list, so a second call has to repeat whatever should remain.
    void schedule(std::initializer_list<Json> assets) { game.player["login"]["dynamicAssets"] = Json::array_t(assets); }

    // Checks that the buttons can be tapped and that their places go strictly from left to right
    // in the given order.
    void expectSideBySide(std::initializer_list<const char*> names)
    {
        double right = 0;
        for (auto* name : names) {
            // Ends this helper, but not the test that called it. It has to come before the next
            // line, which needs a place to exist.
            ASSERT_TRUE(canTap(name)) << name << " on a " << device.name;
            double x = placeToTap(name)->x;
            EXPECT_GT(x, right) << name << " on a " << device.name;
            right = x;
        }
    }
};

// Starts the game once for each device with a rich player and checks the bar in the lobby and in a
// room. The device has to be chosen before start().
TEST_F(TopBarJourney, ItFitsEveryDeviceWithTrillionsOfCoins)
{
    for (auto& each : {kPhone, kTablet, kDesktop}) {
        device = each;
        start("high-roller");
        waitForLobby();
        EXPECT_EQ(textOf("lblBalance"), "4,321,987,654,321");
        EXPECT_EQ(textOf("lblLevel"), "250");
        EXPECT_FALSE(sees("backToLobbyButton"));
        // The platform is compared as a string, because comparing two plain character pointers
        // would compare their addresses. Of the three devices, the one with Windows has to offer
        // the full screen.
        EXPECT_EQ(sees("fullScreenButton"), each.platform == std::string("WINDOWS"));
        expectSideBySide({"vipLevelButton", "playerProfileButton", "shopButton", "infoButton", "settingsButton"});
        // The bar has to take between 7 and 12 per cent of the height, whatever the shape of the
        // screen.
        double share = bar()->getGlobalBottomY() / StageHelper::virtualStageHeight();
        EXPECT_TRUE(share > 0.07 && share < 0.12) << share;

        picture(std::string("top bar in the lobby on a ") + each.name);
        enter("VezirUV");
        wait(1500);
        // In a room, the way back takes the place of the VIP button, and the sale and the inbox
        // join the row.
        EXPECT_FALSE(sees("vipLevelButton"));
        expectSideBySide({"backToLobbyButton", "playerProfileButton", "shopButton", "infoButton", "salePopupButton",
            "inboxPopupButton", "settingsButton"});
        picture(std::string("top bar on a ") + each.name);
    }
}

// Compares two editions on the VIP page of the lobby. Where there is a button that leads back, it
// stands in for the player's profile, so exactly one of the two can be tapped.
TEST_F(TopBarJourney, SomeEditionsHaveABackButtonOnOtherPages)
{
    for (auto [brand, offered] : {std::pair{"orvanta", true}, {"plm", false}}) {
        start();
        waitForLobby();
        becomeEdition(Brand::fromLowerCasedProgramName(brand));
        turn([] { bar()->changeToLobbyState(LobbyType::VIP); });
        EXPECT_EQ(canTap("backToLobbyButton"), offered) << brand;
        EXPECT_EQ(canTap("playerProfileButton"), !offered) << brand;
        EXPECT_TRUE(canTap("vipLevelButton")) << brand;
    }
}

TEST_F(TopBarJourney, ASecondTapOnTheBackButtonOpensNothing)
{
    start();
    enter("Fish");
    waitUntilAtRest();
    // Remembers the place and not the button, because the button is gone after the first tap.
    Point wayBack = *placeToTap("backToLobbyButton");
    tapAt(wayBack);
    // The VIP button has taken the place of the button that leads back.
    EXPECT_TRUE(sees("vipLevelButton"));
    tapAt(wayBack);
    wait(2000);
    // The second tap has hit the VIP button, but so soon after the change that it must not count.
    EXPECT_EQ(BaseMessagePopup::getOpenedModalWindows()->size(), 0);
    waitForLobby();
    tapAt(wayBack);
    wait(2000);
    // The same place opens a popup once the lobby has settled. This proves that the earlier tap
    // was ignored and hadn't just missed.
    EXPECT_EQ(BaseMessagePopup::getOpenedModalWindows()->size(), 1);
}

TEST_F(TopBarJourney, TheBalanceCountsOnFromItsLastGoal)
{
    start();
    waitForLobby();
    // Starts a count towards the given number of coins that takes one second.
    auto show = [](double coins) { turn([&] { UserPm::instance->updateOnlyVisualBalance(coins, 1); }); };
    show(350'000);
    wait(500);
    // Half of the second has passed, so the display is halfway between 250,000 and 350,000. The
    // tolerance allows for the length of a frame.
    EXPECT_NEAR(shownBalance(), 300'000, 4000);
    show(250'000);
    // A new goal ends the running count at once: the display jumps to the old goal of 350,000 and
    // counts down from there.
    EXPECT_EQ(shownBalance(), 350'000);
    wait(1100);
    EXPECT_EQ(shownBalance(), 250'000);
}

// Turns the device six times after a spin. Each time the bar is built anew, and the new one has to
// show the same balance and experience as the old one.
TEST_F(TopBarJourney, ItFollowsSpinsAndIsRebuiltWhenTheDeviceTurns)
{
    start("cash-back");
    enter("VezirUV");
    std::string before = textOf("lblXP");
    spin("win");
    waitUntilAtRest();
    EXPECT_NE(textOf("lblXP"), before);
    std::string after = textOf("lblXP");

    int objects = 0;
    for (int turns = 0; turns < 6; ++turns) {
        // A weak reference, so that the test itself doesn't keep the old view alive and spoil the
        // count of objects at the end.
        auto old = Weak<RaraClip>(bar()->view());
        holdUpright(turns % 2 == 0);
        EXPECT_NE(bar()->view(), old.get());
        EXPECT_EQ(sees("sideBarButton"), turns % 2 == 0);
        EXPECT_EQ(findAll("userBalance").size(), 1u);
        EXPECT_EQ(findAll("activatedButton").size(), 1u);
        EXPECT_EQ(shownBalance(), game.balance());
        EXPECT_EQ(textOf("lblXP"), after);
        EXPECT_TRUE(canTap("backToLobbyButton"));
        // The reference is taken after the first turn there and back, when both forms of the bar
        // have been built once. Four more turns follow, so a leak would show up several times
        // over.
        if (turns == 1)
            objects = livingObjects();
    }
    EXPECT_LT(livingObjects(), objects + 100) << "a top bar that isn't freed would leave thousands of objects";
    leave();
}

// Held upright, the screen is too narrow for the whole row. The settings and what else doesn't fit
// move into a side bar, which has to close after a tap beside it and also when one of its buttons
// opens a popup.
TEST_F(TopBarJourney, HeldUprightItKeepsItsButtonsInASideBar)
{
    start("high-roller");
    enter("VezirUV");
    holdUpright(true);
    expectSideBySide({"backToLobbyButton", "shopButton", "infoButton", "sideBarButton"});
    EXPECT_FALSE(sees("messageCounter"));
    tap("sideBarButton");
    waitFor("settingsButton");
    wait(400);
    picture("the side bar");
    tapAt({20, 900});
    waitUntilGone("settingsButton", 1000);

    tap("sideBarButton");
    wait(400);
    tap("settingsButton");
    waitFor("volumeToggleButton");
    // The button in the side bar has to disappear although nobody has closed the side bar: opening
    // the settings does it.
    waitUntilGone("settingsButton", 1000);
    wait(500);
    picture("settings upright");
    tap("languagePopupButton");
    waitFor("languageButton_0");
    wait(500);
    picture("languages upright");
}

// ---- Levels ----

TEST_F(TopBarJourney, ALevelUpIsCelebratedAndPaidInEveryManner)
{
    // Two editions with their usual message, and one of them with a popup instead. The mode is a
    // launch value, so it has to be set before start(), while the edition is changed after
    // entering the room.
    for (auto [brand, mode] : {std::pair{"orvanta", ""}, {"plm", ""}, {"orvanta", "popup"}}) {
        launchValues = {{"level_up_mode", mode}};
        start("level-up");
        enter("VezirUV");
        becomeEdition(Brand::fromLowerCasedProgramName(brand));
        beginSpin("loss");
        // The order is fixed: first the bar fills up for the old level 12, then the message names
        // level 13, and the number in the bar changes at the end.
        waitForText("lblXP", "100.0%", 1000);
        EXPECT_EQ(textOf("lblLevel"), "12");
        waitForText("levelLabel", "13");
        waitForText("bonus2", "New max bet 50,000");
        EXPECT_EQ(textOf("bonus0"), "Coins +35,000");
        wait(600);
        picture(std::string("a level-up in ") + brand + mode);
        // An empty mode means that the message goes away by itself. The popup waits for the player
        // to collect.
        if (*mode)
            tap("collectButton");
        waitUntilGone("levelLabel", 8000);
        waitUntilAtRest(5000);
        EXPECT_EQ(textOf("lblLevel"), "13");
    }
}

TEST_F(TopBarJourney, EachSpinShowsTheExperienceThatItBrings)
{
    start();
    enter("VezirUV");
    for (int spins = 0; spins < 2; ++spins) {
        double score = game.player["user"]["score"];
        beginSpin("loss");
        waitFor("deltaScoreLabel");
        // The label has to show the difference that the spin makes on the server. The spin is only
        // begun here, because the label would be gone by the end of it.
        EXPECT_EQ(numberOf("deltaScoreLabel"), double(game.player["user"]["score"]) - score);
        // The next round waits for the same label, so the old one has to be gone first, or its
        // number would be compared with the wrong spin.
        waitUntilGone("deltaScoreLabel");
    }
}

TEST_F(TopBarJourney, AHigherBetAfterALevelUpIsAnnounced)
{
    start("tutorial");
    tap("playButton");
    closePopups();
    // Plays until a level raises the bet. How many spins that takes is left to the sample player's
    // experience.
    while (!sees("'Your bet is now"))
        spin("loss");
    wait(1000);
    picture("a raised bet");
    EXPECT_EQ(textOf("bonus2"), "Your bet is now " + textOf("totalBetLabel"));
    beginSpin("loss");
    wait(1000);
    // The message has to stay when the next spin begins. It goes away when it is tapped.
    EXPECT_TRUE(sees("'Your bet is now"));
    tap("levelUpMessageHolder/levelLabel");
    waitUntilGone("'Your bet is now", 1000);

    // The highest bet remains the highest one, even after many levels at once.
    turn([] {
        auto player = UserPm::instance;
        // Jumps to the score that completes level 20 and then announces the new level by hand, as
        // if many levels had been won with one spin.
        player->updateUserData(player->economy()->getLevelByNumber(20)->scoreNeededToComplete, -1, false, false);
        GameSignals::instance->leveledUp->dispatch(player->levelNumber());
    });
    EXPECT_FALSE(SlotMachinePm::instance->canBetHigherCoins());
}

TEST_F(TopBarJourney, TheLevelMessageClosesEvenIfItsCoinsCannotFly)
{
    start("level-up");
    enter("VezirUV");
    expectError("no map");
    beginSpin("loss");
    waitFor("levelUpMessageHolder/levelLabel");
    auto source = ContainerUtils::fishClip(as<Container>(find("levelUpMessageHolder")), "kind");
    // The text isn't valid JSON, so starting the flight of the coins fails. The message must still
    // close, and the spin must still come to rest.
    source->putClientProperty("json_coinsLauncher_OverrideMap", "no map");
    waitUntilGone("levelUpMessageHolder/levelLabel", 8000);
    waitUntilAtRest();
}

TEST_F(TopBarJourney, TheHighlightOfALevelGoesOutAlthoughThePlayerEntersARoom)
{
    start("level-up");
    enter("VezirUV");
    beginSpin("loss");
    // Leaves the room while the spin is still running, so the message and the highlight of the bar
    // appear on the way out. Entering the next room must not interrupt the step that puts the
    // light out again.
    tap("backToLobbyButton");
    waitFor("levelUpMessageHolder/levelLabel");
    EXPECT_TRUE(sees("userXp/light"));
    enter("Fish");
    wait(8000);
    EXPECT_FALSE(sees("userXp/light"));
}

TEST_F(TopBarJourney, ALevelIsCelebratedOnceThoughRespinsFollow)
{
    start("level-up");
    enter("VezirUV");
    int celebrations = 0;
    GameSignals::instance->leveledUp->add(clock, [&] { ++celebrations; });
    // Two free respins after the spin make three requests to the server. The level is reached
    // once, so the signal may be sent just once.
    game.player["giftOfRespins"] = 2;
    spin("loss");
    waitUntilAtRest();
    EXPECT_EQ(server.timesAsked("roomFacade.performSpin"), 3);
    EXPECT_EQ(celebrations, 1);
}

TEST_F(TopBarJourney, TheCoinsOfALevelAreShownEvenIfTheCelebrationFails)
{
    start("level-up");
    enter("VezirUV");
    expectError("Level Up Task Error");
    // Registered before the spin, so that a script of the celebration throws in the middle of it.
    // The error is logged, and the game has to come to rest all the same.
    turn([] { SharedMap::registerInvoke("Clubs.createLevelUpUnlockTask", [] { throw Error("no clubs today"); }); });
    spin("loss");
    waitUntilAtRest(8000);

    start("vip-level-up");
    enter("VezirUV");
    beginSpin("loss");
    waitFor("levelLabel");
    // Turns the device while the message is shown, which replaces the bar under the running
    // celebration. The popup for the VIP level has to come nevertheless, and the bar has to end at
    // level 13.
    holdUpright(true);
    waitFor("levelUpBonusLabel", 8000);
    EXPECT_EQ(textOf("nameLabel"), "Silver");
    EXPECT_EQ(textOf("levelUpBonusLabel"), "150,000");
    wait(500);
    picture("a new VIP level");
    tap("closeButton");
    waitUntilAtRest(5000);
    EXPECT_EQ(textOf("lblLevel"), "13");
}

// A finished game whose player is always the one in the seat. This lets the test fill in the
// score, the balance and the win without playing at a table.
class WonBaccaratGame : public BaccaratGameData {
    CLASS()
public:
    Ref<BaccaratGamePlayerData> getAppUser() const override { return seat; }
    Ref<BaccaratGamePlayerData> seat = make<BaccaratGamePlayerData>();
};

TEST_F(TopBarJourney, AtATableTheBarFillsFirstAndTheWinIsLeftToTheTable)
{
    start();
    waitForLobby();
    auto won = make<WonBaccaratGame>();
    won->seat->user = make<BasicUser>();
    // One point more than level 12 needs, which puts the player into level 13.
    won->seat->user->score = sample::scoreToComplete(12) + 1;
    won->seat->balance = 300'000;
    won->seat->winAmount = 50'000;
    BaccaratRoomPm::instance = make<BaccaratRoomPm>();
    BaccaratRoomPm::instance->levelNumberBeforeGame = 12;
    BaccaratRoomPm::instance->levelNumberAfterGame = 13;
    turn([&] {
        // The task is created by its name, so this test needs no header for it.
        as<ITask>(RaraUtils::createInstance("com.orvanta.client.ui.levelUp.BaccaratLevelUpTask", arrayOf(won)))
            ->execute();
    });
    // The room is gone while the task is still at work, as if the player had left the table. What
    // the task needs from the room, it has to have read by now.
    BaccaratRoomPm::instance = nullptr;
    wait(1800);
    // The bar fills up for the old level before the number changes to 13.
    EXPECT_EQ(textOf("lblLevel") + " " + textOf("lblXP"), "12 100.0%");
    waitForText("lblLevel", "13", 2000);
    waitUntilGone("bonus0", 8000);
    EXPECT_EQ(UserPm::instance->userScore(), won->seat->user->score);
    // The seat's balance of 300,000 already contains the win of 50,000. The task leaves the win to
    // the table, so 300,000 - 50,000 = 250,000 remain here.
    EXPECT_EQ(UserPm::instance->userBalanceModel(), 250'000);
}

TEST_F(TopBarJourney, TheProgressBarIsOnlyFullWhenTheLevelIsComplete)
{
    start();
    waitForLobby();
    // The score that completes level 11 is where level 12 begins. The two numbers are thus the
    // ends of the progress bar for level 12.
    double from = sample::scoreToComplete(11), to = sample::scoreToComplete(12);
    // The percentage is cut off and not rounded. Rounded to one digit, 99.99 would become 100.0,
    // and the bar would look full before the level is complete.
    for (auto [percent, shown] : {std::pair{29., "29.0%"}, {99.99, "99.9%"}}) {
        turn([&] {
            UserPm::instance->updateUserData(from + (to - from) * percent / 100, -1, false, false);
            // The score in the model and the one on the screen are updated separately. Without
            // this call, the bar would still show the old value.
            UserPm::instance->updateVisualUserScore();
        });
        wait(1000);
        EXPECT_EQ(textOf("lblXP"), shown);
    }
}

TEST_F(TopBarJourney, AnXpPromotionCountsDownAndEnds)
{
    start("xp-promotion");
    enter("VezirUV");
    waitForText("xpPromotionTimer", "00:01:30");
    picture("an XP promotion");
    std::string before = textOf("lblXP");
    // The promotion has 90 seconds left. The limit of 95 allows some more for its disappearance.
    waitUntilGone("xpPromotionTimer", 95'000);
    EXPECT_EQ(textOf("lblXP"), before);
}

TEST_F(TopBarJourney, ADesktopTellsOfTheNextLevelAndFillsTheScreen)
{
    device = kDesktop;
    start();
    waitForLobby();
    // Done twice, because the hint has to come back after it has been hidden once.
    for (int times = 0; times < 2; ++times) {
        pointAt(*placeToTap("infoButton"));
        waitForText("lblNextLevelNumber", "13", 1000);
        EXPECT_EQ(textOf("lblLevelUpBalanceReward"), "35,000");
        EXPECT_EQ(textOf("lblLevelUpNewMaxBet"), "50,000");
        wait(1000);
        picture("the next level");
        // Moves the mouse away from the bar, which has to hide the hint.
        pointAt({700, 600});
        waitUntilGone("lblNextLevelNumber", 1000);
    }
    turn([] { Window::the().setDisplayState("normal"); });
    for (std::string state : {"fullScreen", "normal"}) {
        tap("fullScreenButton");
        tapAt({1050, 40});
        EXPECT_EQ(Window::the().displayState().str(), state);
        // The button has to show the state of the window: pressed in full screen, released
        // otherwise.
        EXPECT_EQ(bar()->view()->fishSmartButton("fullScreenButton")->pressed(), state == "fullScreen");
    }
}

// Sends Escape in each phase of a popup. While a popup appears, is open or disappears, the key
// must not end the full screen; it does so when nothing else is left to close.
TEST_F(TopBarJourney, EscapeClosesPopupsBeforeItLeavesTheFullScreen)
{
    device = kDesktop;
    start();
    waitForLobby();
    turn([] { Window::the().setDisplayState("fullScreenInteractive"); });
    press("Escape");
    // In this kind of full screen, Escape is left to the game and changes nothing about the
    // window.
    EXPECT_EQ(Window::the().displayState().str(), "fullScreenInteractive");

    turn([] { Window::the().setDisplayState("fullScreen"); });
    tap("settingsButton");
    waitFor("volumeToggleButton");
    press("Escape");
    EXPECT_EQ(Window::the().displayState().str(), "fullScreen") << "while the popup appears";
    wait(500);
    press("Escape");
    wait(100);
    // The first press has begun to close the popup. This one comes 100 milliseconds later, when
    // the popup is still on its way out, and must not reach the window.
    press("Escape");
    EXPECT_EQ(Window::the().displayState().str(), "fullScreen") << "while the popup disappears";
    waitUntilGone("volumeToggleButton");

    enter("VezirUV");
    tap("_payTableButton");
    waitFor("page0");
    wait(500);
    press("Escape");
    waitUntilGone("page0");
    EXPECT_EQ(Window::the().displayState().str(), "fullScreen");
    // With the pay table gone, the same key leaves the full screen, and the button in the bar has
    // to follow.
    press("Escape");
    EXPECT_EQ(Window::the().displayState().str(), "normal");
    EXPECT_FALSE(bar()->view()->fishSmartButton("fullScreenButton")->pressed());
}

// ---- VIP ----

TEST_F(TopBarJourney, AVipBoostIsShownUntilTheServerEndsIt)
{
    // Watches a boost from its display to its end, in three runs: with a good answer from the
    // server, with two bad ones, and with a boost that is already over at the login.
    start("vip-boost");
    waitForLobby();
    waitFor("vipBoost/timeLeftLabel");
    tap("vipLevelButton");
    waitForText("levelCompletePercentageLabel", "25%");
    EXPECT_EQ(textOf("levelNameLabel"), "Platinum");
    EXPECT_EQ(textOf("nextLevelScoreLeftLabel"), "127,500");
    EXPECT_TRUE(sees("vipBoosTimeLeftLabel"));
    picture("the VIP status");
    tap("benefitsButton");
    waitForText("column0/nameLabel", "Gold");
    EXPECT_TRUE(sees("column1/highlight"));
    wait(500);
    picture("the VIP benefits");
    tap("closeButton");

    waitUntilGone("vipBoost", 125'000);
    wait(1000);
    // The client asks once when its own countdown is over and takes the new level from the answer.
    EXPECT_EQ(server.timesAsked("userFacade.queryVipStatus"), 1);
    EXPECT_EQ(as<RaraClip>(find("logoBadge"))->currentLabel(), "#Bronze");

    // The first request fails. The answer to the second one still contains the boost, because the server's clock is
    // slow.
    start("vip-boost");
    waitForLobby();
    allowError("");
    // Builds a valid answer that still contains the boost. The server sends it below in place of
    // its own.
    Json boost = wire("CPtL", game.player["vipBoost"]);
    Json status{{"success", true}, {"data", wire("uFrg", {{"keys", {"vipBoost"}}, {"values", {boost}}})}};
    int questions = server.timesAsked("userFacade.queryVipStatus");
    for (Json mishap : {Json{{"how", "error"}}, Json{{"how", "rubbish"}, {"body", status.dump()}}}) {
        mishap["what"] = "userFacade.queryVipStatus";
        server.behave(mishap);
        // The client has to ask again after each bad answer. The number of earlier questions is
        // renewed in every round, so each wait is for one more.
        waitUntil("the question", [&] { return server.timesAsked("userFacade.queryVipStatus") > questions; }, 125'000);
        wait(1000);
        questions = server.timesAsked("userFacade.queryVipStatus");
        // Until a usable answer arrives, the badge keeps the level of the boost, while the
        // countdown is already hidden.
        EXPECT_EQ(as<RaraClip>(find("logoBadge"))->currentLabel(), "#Platinum");
        EXPECT_FALSE(sees("vipBoost"));
    }
    wait(120'000);
    EXPECT_EQ(as<RaraClip>(find("logoBadge"))->currentLabel(), "#Bronze");
    // The third question gets the ordinary answer, which ends the boost. After that, there must be
    // no further questions.
    EXPECT_EQ(server.timesAsked("userFacade.queryVipStatus"), questions + 1);

    // The server's clock is already slow at the login, which contains a boost that is over.
    start();
    // Takes the level from an ordinary login and adds a boost that ended a second ago. Put back
    // into the player's login, it is what the client receives when it logs in.
    Json vip = game.call("mobileLobbyFacade.loginToApplication", Json::object())["appLoginVipLevel"];
    vip["vipBoost"] = wire("CPtL", {{"vipScore", 72500}, {"expiryDate", game.now() - 1000}});
    game.player["login"]["appLoginVipLevel"] = vip;
    waitForLobby();
    EXPECT_FALSE(VipLevelPm::instance->hasVipBoost());
}

TEST_F(TopBarJourney, OffersFollowVipLevelAndCoupon)
{
    start();
    game.player["user"]["vipScore"] = 500;
    waitForLobby();
    auto offer = make<ProductOffer>();
    offer->paymentType = PaymentType::Purchase;
    offer->coinsRewardType = CoinsRewardType::DollarsToCoins;
    offer->coinsRewardValue = offer->rawPrice = 4.99;
    offer->bonus = 50;
    offer->couponAffected = true;
    // At this VIP level, 4.99 dollars give 499,000 coins. The bonus of 50 per cent makes 748,500
    // of them.
    EXPECT_EQ(offer->coinsToAward(), 750'000) << "748,500, rounded up";
    ShopCouponPm::instance->updateCoupon(2, GameClock::instance->nowTime() + 1000);
    // The coupon doubles the coins: 2 * 748,500 = 1,497,000, which is rounded up, too. The old
    // quantity leaves out bonus and coupon, so it is 499,000, rounded up to 500,000.
    EXPECT_EQ(offer->coinsToAward(), 1'500'000);
    EXPECT_EQ(offer->oldQuantity(), 500'000);
    wait(1000);
    // The coupon was valid for 1000 milliseconds. When they are over, the offer falls back by
    // itself, without a new call to updateCoupon().
    EXPECT_EQ(offer->coinsToAward(), 750'000);
    EXPECT_EQ(offer->currencyCode() + offer->price(), "$4.99");
}

// Builds a small package whose clips name their behaviour in the label of a frame, such as "@Init
// UserBalanceView". So any art can show a balance, a VIP status or a toggle, without code of its
// own.
TEST_F(TopBarJourney, AnyClipCanAskForBalanceVipStatusAndAToggle)
{
    start();
    waitForLobby();
    // The stream is a temporary object, so the file is written and closed at the end of this
    // statement, before packageIn() reads it.
    std::ofstream(folder / "package.txt") << R"(
font plain name="Manrope Bold"
text field text="" font=plain size=24 box=0,0,300,40
text sentence text="{remain} to {next}" font=plain size=24 box=0,0,300,40
rectangle block width=100 height=100 color=#ffffff
clip Wallet
    frame "@Init UserBalanceView"
        place field name=lblBalance
clip Standing
    frame "@Init PlayerVipView"
        place sentence name=pointsLeftLabel
clip Stars
    frame @stop "@Init CurrencyView Stars"
    frame #UnknownCurrency @stop
        place block name=unknown
clip Button
    frame #Up #Over #Down @stop
        place block
clip Drawer
    frame #Hidden @stop
        place block
    frame #Show
    frames 30
    frame @sdc
    frame #Hide
    frame @sdc
clip Toggle
    frame "@Init Clip_With_Toggle_Button"
        place Button name=toggleClipButton
        place Drawer name=clip x=120
clip Board as=Board
    frame
        place Wallet name=wallet y=100
        place Standing y=150
        place Stars y=200
        place Toggle x=300 y=300
)";
    Ref<RaraClip> board;
    turn([&] {
        // The library has to be registered first, because createClip() looks for "Board" in the
        // registered libraries.
        RaraPakLibrary::registerLibrary(packageIn(folder, "board.starpak"));
        StageHelper::addChild(board = GuiUtils::createClip("Board"), StageLayer::Popup);
    });
    EXPECT_EQ(textOf("wallet"), "250,000");
    EXPECT_EQ(textOf("pointsLeftLabel"), "380 to Silver");
    // The sample has no currency with the name "Stars", so the clip has to go to its frame for
    // unknown currencies, the only one that contains this block.
    EXPECT_TRUE(sees("unknown"));

    turn([] {
        // The field is set directly and tells nobody. The signal in the next line is what makes
        // the view read the score again: with 600 points, 3,400 are missing to Gold, which begins
        // at 4,000.
        UserPm::instance->user->vipScore = 600;
        GameSignals::instance->leveledUp->dispatch(13);
        UserPm::instance->updateOnlyVisualBalance(7);
    });
    EXPECT_EQ(textOf("wallet"), "7");
    EXPECT_EQ(textOf("pointsLeftLabel"), "3,400 to Gold");

    EXPECT_FALSE(sees("clip"));
    tap("toggleClipButton");
    // Comes while the clip is still playing the 30 frames of its appearance, so it must be
    // ignored. If it counted, the clip would be hidden again a second later.
    tap("toggleClipButton");
    wait(1000);
    EXPECT_TRUE(sees("clip")) << "the second click came while the clip was still moving";
    tap("toggleClipButton");
    waitUntilGone("clip", 500);

    int listeners = UserPm::instance->userBalanceUpdatedSignal->listenerCount();
    turn([&] {
        board->removeFromParent();
        UserPm::instance->updateVisualBalanceFromModel(0);
    });
    // A clip that has left the stage must have given up its listener. One less than before is the
    // wallet's own.
    EXPECT_EQ(UserPm::instance->userBalanceUpdatedSignal->listenerCount(), listeners - 1);
}

// ---- Shop and sale ----

TEST_F(TopBarJourney, TheGameUsesItsOwnPackageIfTheReplacementIsMissing)
{
    start("tournaments");
    allowError("");
    std::vector<Json> replacements;
    // Both replacements point to packages that don't exist. The length of the name serves as the
    // id, 7 and 21, which keeps the two apart.
    for (std::string name : {"commons", "tournament-join-popup"})
        replacements.push_back(sample::scheduled("409", int(name.size()), "StaticAssetOverride", "gone/" + name,
            {{"overriddenStaticAssetUrl", "gpu/${brand_or_core}/application/" + name + ".starpak"}}));
    schedule({replacements[0], replacements[1]});
    waitForLobby();
    tap("tournamentsButton");
    tap("tournamentsLobbyPanel/room_VezirUV");
    // The popup can only appear if the game has gone back to its own package. The lobby has
    // already shown the same for the commons.
    waitFor("zeroEntryFeeMC");
    EXPECT_GT(logged("tournament-join-popup.starpak, because"), 0);
}

TEST_F(TopBarJourney, OnlyOneShopIsOpenAndOneOfferFollowsIt)
{
    start();
    schedule({content(1, "ShopPopup"), content(2, "CanceledShopPopup")});
    waitForLobby();
    // The package may be in the cache since the launch. It is deleted and then delivered a second
    // late, so that there is time for another request while the shop is loading.
    turn([] { GameSignals::instance->deletePakFromCacheRequest->dispatch("gpu/core/content/top-bar-sale.starpak"); });
    server.behave({{"what", "top-bar-sale.starpak"}, {"how", "late"}, {"ms", 1000}});
    auto open = [](bool alone) { turn([&] { ShopOpenerHelper::create()->openShop(alone); }); };
    open(false);
    ASSERT_FALSE(sees("'More coins"));
    // The second request comes while the first one is still waiting for the art. Both together may
    // open one shop.
    open(true);
    waitFor("'More coins");
    wait(500);
    EXPECT_EQ(findAll("'More coins").size(), 1u) << "the shop was requested again while it was loading";
    auto shop = BaseMessagePopup::getOpenedModalWindows()->last();
    tap("closeButton");
    // Asks again while the old shop is closing. The request must not be lost, and what opens has
    // to be a new popup.
    open(true);
    wait(2000);
    ASSERT_EQ(openPopups(), 1) << "the shop was requested again while it was closing";
    EXPECT_NE(BaseMessagePopup::getOpenedModalWindows()->last(), shop);
    tap("closeButton");
    wait(2000);
    EXPECT_EQ(openPopups(), 0);

    open(true);
    wait(1000);
    tap("closeButton");
    wait(2000);
    EXPECT_EQ(openPopups(), 0);
}

TEST_F(TopBarJourney, TheShopOpensAfterAScriptHasTakenItsPlace)
{
    start();
    schedule({content(1, "ShopPopup")});
    waitForLobby();
    // Static, so that the callback can count without capturing anything. Only the first popup is
    // held back.
    static int asked = 0;
    ScriptingUtils::registerAspect(
        "BaseMessagePopup.show", [](Ref<AspectJoinPoint> point) { point->setHaltExecution(++asked == 1); });
    tap("shopButton");
    wait(1000);
    EXPECT_EQ(openPopups(), 0);
    // Nothing was shown after the first tap, so the game must not believe that a shop is still
    // open and refuse the second one.
    tap("shopButton");
    waitFor("'More coins");
}

TEST_F(TopBarJourney, TheShopButtonShowsScheduledArtIfThatIsAvailable)
{
    start();
    schedule({content(1, "ShopPopup"), content(2, "ShopButton")});
    waitForLobby();
    EXPECT_EQ(textOf("shopButton"), "SALE");

    // This content arrives after the launch, which would have waited for its package.
    allowError("");
    schedule({content(1, "ShopPopup")});
    startAgain();
    waitForLobby();
    turn([] {
        // Goes through JSON, so the asset is made in the same way as one from the server. Its
        // package doesn't exist.
        auto missing = content(2, "ShopButton", "content/gone").dump();
        auto asset = OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(missing));
        DynamicAssetsPm::instance->updateNewSegmented(
            make<List<Ref<DynamicAsset>>>(std::vector{as<DynamicAsset>(asset)}));
    });
    // Turning the device rebuilds the bar, which then looks for the art of the button. Since that
    // can't be loaded, the ordinary button has to stay usable.
    holdUpright(true);
    wait(20'000);
    tap("shopButton");
    waitFor("'More coins");
}

// Follows the timetable of the sale: none in the lobby, the first one between 7 and 12 seconds
// after entering a room, and the next after a pause. Each pair of a wait without a sale and a wait
// for one limits the time from both sides.
TEST_F(TopBarJourney, TheSaleComesInRoomsOnlyAndAtItsTimes)
{
    start("top-bar-sale");
    waitForLobby();
    wait(12'000);
    EXPECT_FALSE(sees("endsInTextField"));
    enter("VezirUV");
    wait(7000);
    EXPECT_FALSE(sees("endsInTextField"));
    waitFor("endsInTextField", 5000);
    wait(1000);
    picture("a sale");
    waitUntilGone("endsInTextField", 21'000);
    wait(28'000);
    // The pause after the first display has to last at least 28 seconds, and the next sale has to
    // come within 4 seconds after that.
    EXPECT_FALSE(sees("endsInTextField"));
    waitFor("endsInTextField", 4000);
    tap("contentHolder/closeButton");
    waitUntilGone("endsInTextField", 1000);

    // The interval is 40 days. In milliseconds, this is more than 32 bits can hold.
    game.player["topBarSale"]["minDurationBetweenDisplaysInSecs"] = 40 * 86400;
    startAgain();
    enter("VezirUV");
    wait(15'000);
    EXPECT_FALSE(sees("endsInTextField"));
}

TEST_F(TopBarJourney, ASaleWhoseArtComesAfterTheRoomWasLeftIsNotShown)
{
    start("top-bar-sale");
    enter("VezirUV");
    server.behave({{"what", "top-bar-sale.starpak"}, {"how", "late"}, {"ms", 4000}});
    // Leaving has to happen in the middle of the download, so the test waits until it is running.
    // The art then arrives 4 seconds later, in the lobby.
    waitUntil(
        "the request", [] { return RaraPakAvailabilityTask::isInProgress("gpu/core/content/top-bar-sale.starpak"); });
    leave();
    wait(5000);
    EXPECT_FALSE(sees("endsInTextField"));
    enter("VezirUV");
    // The sale that was missed must not count as shown. It comes in the next room.
    waitFor("endsInTextField", 13'000);
}

// ---- Cash back and the feature bars ----

TEST_F(TopBarJourney, CashBackIsCollectedPaidOnceAndEndsInTime)
{
    start("cash-back");
    enter("VezirUV");
    tap("activatedButton");
    waitForText("prizeLabel", "12,500");
    static int entrances = 0;
    // Counts how often the view enters its active state. It is registered after the first
    // entrance, so any further one comes from the spin.
    ScriptingUtils::registerAspect("CashBackView.changeToActivatedState", [](Ref<AspectJoinPoint>) { ++entrances; });
    spin("loss");
    EXPECT_EQ(entrances, 0) << "the animation isn't repeated with every spin";
    wait(600);
    EXPECT_GT(numberOf("prizeLabel"), 12'500);
    EXPECT_EQ(numberOf("prizeLabel"), game.player["cashBack"]["prize"]);
    picture("cash back");

    // Moves the end to 150 seconds from now. The client learns of it with the answer to the next
    // spin.
    game.player["cashBack"]["expirationTime"] = game.now() + 150'000;
    spin("loss");
    // Of the 2:30 minutes, the spin has used up some seconds. Comparing seven characters accepts
    // everything from 2:20 to 2:29.
    EXPECT_EQ(textOf("activationExpirationTimerLabel").substr(0, 7), "00:02:2");
    wait(130'000);
    EXPECT_TRUE(canTap("activatedButton")) << "it was extended";
    EXPECT_EQ(server.timesAsked("cashBackFacade.onCashBackActivationEnded"), 0);

    tap("deactivatedButton");
    // The end is reported by the client, and the prize is paid in return. It must happen once,
    // which is checked again after the offer has gone.
    EXPECT_EQ(server.timesAsked("cashBackFacade.onCashBackActivationEnded"), 1);
    wait(600);
    EXPECT_FALSE(sees("prizeLabel"));
    EXPECT_TRUE(canTap("openShopButton"));
    picture("cash back on offer");
    waitUntilGone("deactivatedButton", 160'000);
    wait(500);
    // The entry must leave the feature bar altogether, or it would keep an empty place there.
    EXPECT_FALSE(FeatureBarViewManager::instance()->findEntryViewByViewId("CashBack"));
    EXPECT_EQ(server.timesAsked("cashBackFacade.onCashBackActivationEnded"), 1);
}

TEST_F(TopBarJourney, CashBackIsPaidThoughItEndsWhileTheDeviceIsTurned)
{
    start("cash-back");
    waitFor("activatedButton");
    // Stops 300 milliseconds before the end. Turning the device takes 600, so the end falls into
    // the time when one view is replaced by the next.
    wait(double(game.player["cashBack"]["expirationTime"]) - GameClock::instance->nowTime() - 300);
    holdUpright(true);
    waitFor("deactivatedButton");
    EXPECT_EQ(server.timesAsked("cashBackFacade.onCashBackActivationEnded"), 1);
    // The server has paid the prize, so nothing is left in it.
    EXPECT_EQ(game.player["cashBack"]["prize"], 0);
}

TEST_F(TopBarJourney, CashBackIsPaidEvenIfASpinReportsItsEndFirst)
{
    start("cash-back");
    waitFor("activatedButton");
    double end = game.player["cashBack"]["expirationTime"];
    // Leaves 3 seconds. The wait of 5 seconds below then reaches 2 seconds past the end, with the
    // first notice of it held back.
    wait(end - GameClock::instance->nowTime() - 3000);
    // The countdown doesn't notice the end at first, as if it had to wait for its next tick.
    static int ends = 0;
    ScriptingUtils::registerAspect(
        "CashBackView.onActivationEnded", [](Ref<AspectJoinPoint> point) { point->setHaltExecution(++ends == 1); });
    wait(5000);
    // Stands for the answer to a spin. The view now learns of the end by another way and has to
    // report it, but not a second time when the countdown catches up.
    turn([] { CashBackPm::instance->updated->dispatch(); });
    waitFor("deactivatedButton");
    wait(3000);
    EXPECT_EQ(server.timesAsked("cashBackFacade.onCashBackActivationEnded"), 1);
}

TEST_F(TopBarJourney, AnOfferOfCashBackWhoseArtComesTooLateLeavesNothingInMemory)
{
    start("cash-back-offer");
    waitForLobby();
    auto offer = make<DynamicAsset>();
    offer->url = "gpu/core/content/top-bar-sale.starpak";
    CashBackPm::instance->definitions()->first()->dynamicAsset = offer;
    server.behave({{"what", "top-bar-sale.starpak"}, {"how", "late"}, {"ms", 2000}});
    tap("deactivatedButton");
    // Rebuilds the bar while the art is on its way, so the view that asked for it no longer exists
    // when it arrives.
    holdUpright(true);
    wait(4000);
    auto pak = RaraPakLibrary::getLibrary(offer->url);
    ASSERT_TRUE(pak);
    // The package is known to the library, but nobody shows it, so its textures must not take up
    // memory in the GPU.
    EXPECT_FALSE(pak->isInGpu());
}

TEST_F(TopBarJourney, FeatureBarsOrderTheirEntriesAndShowThemWhereTheyBelong)
{
    start();
    Json sent = content(3, "FeatureBarEntry");
    sent.update({{"$", "oW81"}, {"applicationGameViewContext", "Lobby"}, {"mandatoryOrdering", 1}});
    // The null entries check that gaps in the server's lists are skipped, both among the bars and
    // among the entries of a bar.
    game.player["login"]["featureBars"] =
        Json::array({nullptr, wire("wQ2z", {{"featureBarLocation", "TOP_RIGHT"}, {"entries", {nullptr, sent}}})});
    waitForLobby();
    auto add = [](const char* name, Ref<FeatureBarLocation> location, Ref<ApplicationGameViewContext> context,
                   double priority, const char* id) {
        turn([&] {
            auto view = FeatureIndicatorLoadingHelper::createLoadingAnimationClip();
            view->setName(name);
            FeatureBarViewManager::instance()->addOrReplaceEntry(
                make<FeatureBarEntry2>(location, context, priority, view, id), id);
        });
    };
    using Context = ApplicationGameViewContext;
    add("low", FeatureBarLocation::TOP_RIGHT, Context::Both, 1, "low");
    // Has the same id as the entry in the next line, which therefore replaces it. The new one
    // stays in the place of the old one, although it names another corner.
    add("waiting", FeatureBarLocation::TOP_RIGHT, Context::Both, 9, "high");
    add("high", FeatureBarLocation::BOTTOM_LEFT, Context::Both, 9, "high");
    add("inRoom", FeatureBarLocation::BOTTOM_LEFT, Context::Room, 0, "room");
    add("nowhere", nullptr, Context::Both, 0, "nowhere");
    auto yOf = [this](const char* name) { return boundsOf(find(name)).y; };
    waitFor("openShopButton");
    // A mandatory order from the server comes before any priority, even before the 9 of the other
    // entry.
    EXPECT_LT(yOf("openShopButton"), yOf("high"));
    EXPECT_LT(yOf("high"), yOf("low")) << "the new entry has the place of the old one";
    for (auto* name : {"waiting", "inRoom", "nowhere"})
        EXPECT_FALSE(sees(name)) << name;

    enter("VezirUV");
    // This entry belongs to the lobby alone. In a room, it gives way, and the entry for rooms
    // appears in the lower half.
    EXPECT_FALSE(sees("openShopButton"));
    EXPECT_GT(yOf("inRoom"), device.height / 2);
    picture("feature bars");
    double first = yOf("high");
    turn([] { FeatureBarViewManager::instance()->removeEntryByViewId("high"); });
    EXPECT_FALSE(sees("high"));
    // The remaining entry moves up and closes the gap. Two pixels of tolerance are left for
    // rounding.
    EXPECT_NEAR(yOf("low"), first, 2);
}

TEST_F(TopBarJourney, AnEventWhoseArtFailedAppearsInTheNextRoom)
{
    for (auto [package, entrance] :
        {std::pair{"happy-hour.starpak", "happyHourPopupButton"}, {"top-bar-sale.starpak", "openShopButton"}}) {
        SCOPED_TRACE(package);
        // Begins each round with a fresh device, so that no art kept from the round before can
        // replace the download that should fail.
        uninstall();
        start("happy-hour");
        sample::addSign(game.player["login"], 3, "content/top-bar-sale", "Both");
        allowError("");
        // With the chance of 1, every request for the package fails, including repeated ones,
        // until the server is told to behave well again.
        server.behave({{"what", package}, {"how", "status"}, {"status", 404}, {"chance", 1}});
        waitForLobby();
        wait(5000);
        EXPECT_FALSE(sees(entrance));
        server.behave({{"what", package}, {"how", "well"}});
        // Entering a room is what makes the client try the art again.
        enter("VezirUV");
        waitFor(entrance);
    }
}

TEST_F(TopBarJourney, ManySignsStayReadableAndCoverNothingOfTheLobby)
{
    start("lobby-festival");
    waitForLobby();
    auto widthOf = [this](const char* name) { return boundsOf(find(name)).width; };
    double width = 0;
    for (auto* name : {"first", "second", "third", "fourth", "fifth"}) {
        turn([&] {
            auto view = FeatureIndicatorLoadingHelper::createLoadingAnimationClip();
            view->setName(name);
            FeatureBarViewManager::instance()->addOrReplaceEntry(
                make<FeatureBarEntry2>(FeatureBarLocation::TOP_LEFT, ApplicationGameViewContext::Both, 1, view, name));
        });
        // Remembers the greatest width that any sign had when it was added. The first ones have
        // the most space, so this is the measure for the crowded bar.
        width = std::max(width, widthOf(name));
    }
    wait(100);
    picture("many signs");
    double rightmost = 0;
    for (auto* name : {"first", "fourth", "fifth"}) {
        // With five signs, each one that is checked must keep more than three quarters of that
        // width.
        EXPECT_GT(widthOf(name), 0.75 * width) << name;
        rightmost = std::max(rightmost, boundsOf(find(name)).right());
    }
    // From left to right, the signs, the hourly gift and the list of rooms must not overlap.
    EXPECT_LE(rightmost, boundsOf(find("hourlyGift")).x);
    EXPECT_LE(boundsOf(find("hourlyGift")).right(), boundsOf(find("roomList")).x);
}

TEST_F(TopBarJourney, ANewMessageIsAnnouncedOnce)
{
    start();
    enter("VezirUV");
    // Brings the inbox to the given number of messages. Only one of the two loops has work to do,
    // depending on whether there are too few or too many.
    auto deliver = [](int count) {
        turn([&] {
            auto inbox = InboxPm::instance;
            while (inbox->messageCount() < count)
                inbox->addInboxMessage(make<CoinsInboxMessage>(inbox->getAvailableInternalMessageId()));
            while (inbox->messageCount() > count)
                inbox->removeMessageById(inbox->messages()->first()->id);
        });
    };
    deliver(2);
    // Comes right after the first delivery. There must still be one announcement, while the
    // counter shows all three messages.
    deliver(3);
    wait(500);
    EXPECT_EQ(textOf("messageCounter"), "3");
    EXPECT_EQ(findAll("openInboxButton").size(), 1u);
    picture("a new message");
    waitUntilGone("openInboxButton", 5000);
    deliver(0);
    wait(500);
    EXPECT_FALSE(sees("openInboxButton") || sees("messageCounter"));
}

TEST_F(TopBarJourney, APopupCanForbidTheWayBack)
{
    start();
    enter("VezirUV");
    tap("settingsButton");
    waitFor("volumeToggleButton");
    auto popup = BaseMessagePopup::getOpenedModalWindows()->last()->getPopupRaraClip();
    // The forbidden case comes first, because the popup and the room are still there after it and
    // can be used for the other one.
    for (bool allowed : {false, true}) {
        popup->putClientProperty("allow_close_on_back_to_lobby", allowed);
        // Sends the click straight to the button, because the open popup may lie above it.
        turn([] { bar()->getBackToLobbyClip()->clicked()->dispatch(); });
        wait(3000);
        EXPECT_EQ(sees("volumeToggleButton"), !allowed);
        EXPECT_EQ(sees("_spinButton"), !allowed);
    }
}

TEST_F(TopBarJourney, OnlyTheMirtazEditionHasABottomBar)
{
    start();
    waitForLobby();
    // Without a bottom bar, its upper edge is the lower edge of the stage, so a layout that ends
    // there loses no space.
    EXPECT_EQ(BottomBarViewHelper::instance->getGlobalTopY(), StageHelper::virtualStageHeight());
}

TEST_F(TopBarJourney, InAWideWindowTheHintsStayBelowTheirButtons)
{
    // Much wider than the other devices. The bar spreads its buttons here, and hints with fixed
    // places would be left behind.
    device = {"wide desktop", 2560, 1080, 96, "WINDOWS"};
    start("piggy-bank");
    enter("VezirUV");
    waitFor("piggySign");
    // Gives the place of a thing's own origin on the stage, which makes things in different
    // containers comparable.
    auto xOf = [](Ref<DisplayObject> thing) { return thing->localToGlobal({}).x; };
    for (auto [hint, button] : {std::pair{"LobbyButton", "backToLobbyButton"}, {"PiggyBank", "piggySign"}})
        EXPECT_NEAR(xOf(bar()->view()->fish(Text("$_PlayerJourneyHintHolder_") + hint)), xOf(find(button)), 20) << hint;
}

TEST_F(TopBarJourney, InANarrowWindowOfADesktopTheBarStaysReadable)
{
    device = kDesktop;
    start();
    enter("Kites");
    // Changes the window while the room is open, so the bar has to adapt without a new start. It
    // then uses the side bar, as on an upright phone.
    resize(420, 740);
    wait(1000);
    picture("a narrow window");
    EXPECT_GT(boundsOf(find("backToLobbyButton")).width, 30);
    EXPECT_LT(boundsOf(find("tournamentsButton")).width, 80);
    tap("sideBarButton");
    tap("settingsButton");
    waitFor("volumeToggleButton");
    wait(500);
    picture("the settings in a narrow window");
    closePopups();
    resize(device.width, device.height);
    wait(1000);
    // Back at the full size, the bar must have its usual row again, with the button that the
    // narrow window has no room for.
    EXPECT_TRUE(canTap("fullScreenButton"));
    leave();
}

#include "tests/journeys/TopBarJourneyTest.classes.h"
