/*
 * Plays at a slot machine through its on-screen controls, against a server whose answers the tests
 * choose, and checks what the player sees, what is paid and which requests are sent. A test first
 * sets the device, the coming outcomes and any server delay, then opens the room, taps or presses
 * keys, and lets the journey's clock run until a state is reached. Order matters: outcomes and
 * server behaviour must be in place before the spin they are meant for, and changes to the stage's
 * main clip before the room opens. Results are read from labels and clips, and compared with the
 * player's data in `game` and the requests that `server` has recorded.
 */
#include "tests/journeys/Journey.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/ScriptingUtils.h"
#include "data/lobby/Room.h"
#include "data/slot/FreeSpinsData.h"
#include "data/slot/SpinData.h"
#include "data/slot/WinScale.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "pm/LobbyPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "tests/client/starpak/SampleArt.h"
#include "ui/topbar/ITopBarView.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/controls/AutoSpinButton.h"
#include "v00/ui/slot/controls/FreeSpinsMessageAreaAbstract.h"
#include "v00/ui/slot/controls/FreeSpinsStartScreen.h"
#include "v00/ui/slot/controls/LedPanelView.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

using sample::Json;

namespace {

// The static accessors look up the current singletons at each call, so a test can leave a room and
// enter another one without holding on to the old stage.
struct SlotStageJourney : Journey {
    // Returns only when the spin button is enabled, so a test can tap at once. The lobby must be
    // there first, because the room's data is changed before the room is entered.
    void startIn(const std::string& key = "VezirUV", const std::string& scene = "")
    {
        start(scene);
        waitForLobby();
        // Only a screen that is strictly taller than wide, such as 900 by 1440, makes the room
        // upright. This has to happen before enter().
        if (device.height > device.width)
            LobbyPm::instance->getRoomByUniqueName(key)->mobileDeviceOrientation = StageOrientation::Portrait;
        // The hook is subscribed before enter(), because it is raised while the stage is being
        // built. The exchange clears onMainClip as it is used, so a later startIn() in the same
        // process gets an unchanged clip unless the pointer is set again.
        if (onMainClip) {
            RaraPakLibrary::registerLibrary(samplePackage("older-stage"));
            ScriptingUtils::subscribeOnce(
                "SlotMainStage.findMainRaraPak", [] { std::exchange(onMainClip, nullptr)(stage()->mainRaraClip()); });
        }
        enter(key);
        waitUntil("the controls", [] { return stage()->spinButton()->enabled(); });
    }
    void startWithOlderParts()
    {
        // Must be set before startIn(), which subscribes the hook only if the pointer is not null.
        onMainClip = [](Ref<RaraClip> main) { main->addChild(GuiUtils::createClip("test.OlderParts")); };
        startIn();
    }
    // Replaces the list of outcomes instead of adding to it: prepare("loss", 4) leaves exactly
    // four losses, whatever was there before.
    void prepare(const char* wish, int times) { game.player["prepared"] = std::vector<std::string>(times, wish); }

    static Ref<SlotMainStage> stage() { return SlotMainStage::instance; }
    static Ref<SlotGameState> state() { return SlotRoomManager::instance->gameState(); }
    // Keeps the order of the requests, so sent[0] belongs to the first spin. Recorded entries
    // without a "call" compare as an empty string and are skipped.
    std::vector<Json> spinsSent()
    {
        std::vector<Json> sent;
        for (auto& asked : server.asked())
            if (asked.value("call", "") == "roomFacade.performSpin")
                sent.push_back(asked["parameters"]);
        return sent;
    }
    // Counts requests, not finished spins, so a test that looks for unwanted spins has to wait a
    // while before it reads this.
    int spins() { return server.timesAsked("roomFacade.performSpin"); }
    // Waits until the reels have stopped, and returns how many milliseconds that took.
    double timeToStop()
    {
        // The measure begins with this call. After a tap that starts a spin it covers the whole
        // spin, but after a tap that stops one it covers only the time from that tap.
        double began = clock->milliseconds();
        waitUntil("the reels to stop", [] { return state()->isReadyToSpin(); });
        return clock->milliseconds() - began;
    }
    // Throws if the button can't be tapped at the moment. Tests keep the point, so that they can
    // tap the same place later, whatever is shown there by then.
    Point spinButton() { return placeToTap("_spinButton").value(); }

    // A plain function pointer, so the lambdas assigned to it can't capture anything.
    static inline void (*onMainClip)(Ref<RaraClip>) = nullptr;
};

struct SlotControlsJourney : SlotStageJourney, testing::WithParamInterface<Device> {
    // The device is chosen in the constructor, before the body of the test calls startIn().
    SlotControlsJourney() { device = GetParam(); }
    bool hasKeys() const { return device.platform == std::string("WINDOWS"); }
};
// Runs each test of this suite once per device. The device's name becomes part of the test's name,
// so it has to be unique and may contain only characters that GoogleTest accepts there.
INSTANTIATE_TEST_SUITE_P(On, SlotControlsJourney, testing::Values(kPhone, kDesktop),
    [](auto& info) { return std::string(info.param.name); });

} // namespace

// The first spin runs undisturbed and gives the yardstick. The others are stopped early, and the
// time from the stop to rest must be clearly shorter: if the whole spin takes 3000 ms, less than
// 2700 ms may remain in the loop.
TEST_P(SlotControlsJourney, ATouchOrSpaceSpinsAndASecondOneStopsTheReelsEarly)
{
    startIn();
    prepare("loss", 4);
    tap("_spinButton");
    double whole = timeToStop();
    Point button = spinButton();

    for (bool byKey : {false, true}) {
        wait(500);
        byKey ? press("Space") : tapAt(button);
        // The second touch comes only after the result is known. The case in which it comes
        // earlier is checked separately below.
        waitUntil("the answer to the spin", [] { return state() == SlotGameState::SpinningResultArrived; });
        wait(100);
        picture("the reels turn");
        byKey ? press("Space") : tapAt(button);
        EXPECT_LT(timeToStop() + 300, whole);
    }

    // If the player stops the reels before the server has answered, they stop as soon as it has.
    wait(500);
    // The delay makes sure that both taps come before the answer. The second one must be
    // remembered as a stop and not be taken for another spin.
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "late"}, {"ms", 200}});
    tapAt(button);
    tapAt(button);
    EXPECT_LT(timeToStop() + 200, whole);
    wait(3000);
    // One whole spin, two in the loop and one with the late answer make 4. The pause before gives
    // a surplus spin the time to show up.
    EXPECT_EQ(spins(), 4);
}

TEST_F(SlotStageJourney, ATapJustAfterTheReelsHaveStoppedDoesNotLeaveTheCaptionStop)
{
    startIn();
    // The click is dispatched from within the signal that the reels have stopped, which hits the
    // critical moment exactly. It happens once, during the spin below.
    SlotRoomManager::instance->slotReelsManager()->allSlotReelsStopped()->addOnce(
        clock, [] { SlotRoomManager::instance->signals()->reelsClickableLayerClicked()->dispatch(); });
    spin("loss");
    EXPECT_TRUE(sees("buttonCaption/spin"));
}

TEST_P(SlotControlsJourney, TheBetCanBeChangedAndIsWhatTheSpinCosts)
{
    startIn();
    auto model = SlotMachinePm::instance;
    // Going down to the lowest bet first makes the amounts below independent of the bet with which
    // the room opens.
    while (model->canBetLowerCoins())
        tap("betDownButton");
    EXPECT_FALSE(canTap("betDownButton"));
    EXPECT_EQ(textOf("totalBetLabel"), "100");
    tap("betUpButton");
    EXPECT_EQ(textOf("totalBetLabel"), "200");

    // With keys, the bet goes from 200 to 500, 1,000, 500 and back to 200. Without keys it must
    // stay at 200 throughout, so both devices continue from the same bet.
    for (auto [key, bet] : {std::pair{"Up", 500}, {"Keypad +", 1000}, {"Down", 500}, {"Keypad -", 200}}) {
        press(key);
        EXPECT_EQ(numberOf("totalBetLabel"), hasKeys() ? bet : 200) << key;
    }

    tap("maxBetButton");
    EXPECT_FALSE(model->canBetHigherCoins());
    EXPECT_FALSE(canTap("betUpButton") || canTap("maxBetButton"));
    wait(1000);
    picture("the highest bet");
    auto look = [&] { return as<RaraClip>(find("_totalBetPanel"))->currentHashFrameLabel(); };
    EXPECT_EQ(look(), "#MaxBetMode");

    // The bet can also be changed while the highlight is still shown.
    tap("betDownButton");
    // Down, up and down again ends one step below the maximum, so the panel must settle in its
    // regular look although the animations were interrupted.
    tap("betUpButton");
    tap("betDownButton");
    wait(1000);
    EXPECT_EQ(look(), "#RegularMode");

    // Both values are read before the spin. As the spin wins nothing, the balance must drop by
    // exactly the bet.
    double bet = model->totalBet(), balance = game.balance();
    beginSpin("loss");
    EXPECT_FALSE(canTap("betUpButton") || canTap("betDownButton") || canTap("maxBetButton"));
    waitUntilAtRest();
    EXPECT_EQ(game.balance(), balance - bet);
}

TEST_P(SlotControlsJourney, TheMenuStartsAsManyAutomaticSpinsAsWereChosen)
{
    startIn();
    // The test uses 19 of these outcomes: 15 in the full run, and two in each of the two runs that
    // are stopped.
    prepare("loss", 20);
    tap("_autoSpinButton/_button");
    wait(300);
    picture("the auto-spin menu");
    EXPECT_EQ(textOf("_menu"), "AUTO SPINS 15 50 100 500 1,000");
    tap("_messageArea");
    EXPECT_FALSE(sees("_menu"));
    tap("_autoSpinButton/_button");
    Rectangle reels = boundsOf(find("_reelsFrameView"));
    // The middle of the reels is a place where a tap could also start a spin, so this shows that
    // the open menu takes the tap for itself.
    tapAt({reels.x + reels.width / 2, reels.y + reels.height / 2});
    wait(1000);
    EXPECT_FALSE(sees("_menu"));
    EXPECT_EQ(spins(), 0) << "the tap that closes the menu starts no spin";

    tap("_autoSpinButton/_button");
    tap("option0");
    EXPECT_FALSE(sees("_menu"));
    // After three of the 15 spins have started, 12 are left.
    waitForText("autoSpinsLeft", "12");
    picture("automatic spins");
    waitUntilAtRest();
    wait(3000);
    EXPECT_EQ(spins(), 15);

    // Automatic spins can be stopped with either button. The label shows 48 of 50 once the second
    // spin has started, so the count must end at two more than before.
    for (auto* stop : {"_spinButton", "_autoSpinButton/_button"}) {
        int before = spins();
        tap("_autoSpinButton/_button");
        tap("option1");
        waitForText("autoSpinsLeft", "48");
        tap(stop);
        waitUntilAtRest();
        wait(3000);
        EXPECT_EQ(spins(), before + 2) << stop;
        EXPECT_FALSE(sees("autoSpinsLeft"));
    }
}

TEST_P(SlotControlsJourney, ALongTouchStartsAutomaticSpinsUnlessItSlidesOffTheButton)
{
    startIn();
    prepare("loss", 20);
    // The second point lies 300 units to the left of the button, far enough to count as having
    // slid off it.
    Point button = spinButton(), away{button.x - 300, 300};
    fingerDown(button);
    // A touch of 300 ms is still too short for automatic spins, and sliding off before lifting the
    // finger must cancel the ordinary spin as well.
    wait(300);
    fingerTo(away);
    fingerUp();
    wait(2000);
    EXPECT_EQ(spins(), 0);

    // After 900 ms the automatic spins have already begun, so it no longer matters where the
    // finger is lifted. The tap during the third spin must end the series there.
    for (Point end : {button, away}) {
        int before = spins();
        fingerDown(button);
        wait(900);
        fingerTo(end);
        fingerUp();
        waitUntil("the third spin", [&] { return spins() == before + 3; });
        picture("after a long touch");
        tapAt(button);
        waitUntilAtRest();
        wait(3000);
        EXPECT_EQ(spins(), before + 3);
    }
}

TEST_P(SlotControlsJourney, FastPlayShortensSpinsAndIsReportedOnce)
{
    startIn();
    prepare("loss", 3);
    tap("_spinButton");
    double usual = timeToStop();
    // Each tap switches the mode, so three of them leave it on. The request must reflect only the
    // final state, not each change.
    for (int i = 0; i < 3; ++i)
        tap("_fastPlayButton");
    for (int i = 0; i < 2; ++i) {
        wait(300);
        tap("_spinButton");
        // With a usual spin of 3000 ms, a fast one has to end in less than 2400 ms.
        EXPECT_LT(timeToStop(), usual * 0.8);
    }
    picture("fast play");
    auto sent = spinsSent();
    // sent[0] is the usual spin and sent[1] the first fast one, which carries the report. sent[2]
    // is also fast, but the server has been told by then.
    EXPECT_EQ(sent[1]["requestExtraDatas"], Json::parse(R"([{"$": "324", "fastPlayMode": true}])"));
    EXPECT_TRUE(sent[0]["requestExtraDatas"].empty() && sent[2]["requestExtraDatas"].empty());
}

// Spins only start if the player taps or presses a key while the reels stand still, or if automatic spins are on.
TEST_P(SlotControlsJourney, RandomTapsStartNoUnwantedSpins)
{
    startIn();
    game.player["user"]["balance"] = 1e9;
    // This spin comes before the listeners are added, so `started` does not include it. That is
    // the 1 in the comparison of the counts at the end.
    spin("loss");
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "late"}, {"ms", 350}, {"chance", 0.4}});
    std::vector<Point> places;
    // The spin button is listed three times, so it is drawn in three of nine cases.
    for (auto* name : {"_spinButton", "_spinButton", "_spinButton", "betUpButton", "betDownButton", "maxBetButton",
             "_fastPlayButton", "_autoSpinButton/_button", "_reelsFrameView"}) {
        Rectangle bounds = boundsOf(find(name));
        places.push_back({bounds.x + bounds.width / 2, bounds.y + bounds.height / 2});
    }

    static bool isActing, wasAutomatic;
    static int started, unasked;
    // Adds 1 for each change to Spinning, and to `unasked` only if no input is being made and
    // automatic spins were not active at their last update.
    SlotRoomSignals::instance->gameStateChanged()->add([](Ref<SlotGameState> state) {
        started += state == SlotGameState::Spinning;
        unasked += state == SlotGameState::Spinning && !isActing && !wasAutomatic;
    });
    // Keeps what was true at the last update, rather than asking when a spin starts.
    SlotMachinePm::instance->autoSpinsUpdated()->add(
        [] { wasAutomatic = SlotMachinePm::instance->isAutoSpinActive(); });
    // The fixed seed, together with plain remainders instead of a library distribution, gives the
    // same sequence of numbers on each platform, so a failure can be repeated.
    std::mt19937 chance(7);
    for (int step = 0, steps = runLength(500); step < steps; ++step) {
        Point place = places[chance() % places.size()];
        isActing = true;
        // Of twelve equally likely cases, three press the space key, one changes the bet by key,
        // one is a held touch, one tries the menu's first option, and six tap a place.
        switch (chance() % 12) {
        case 0:
        case 1:
        case 2: press("Space"); break;
        case 3: press(chance() % 2 ? "Up" : "Down"); break;
        case 4:
            fingerDown(place);
            // Holding for 0 to 999 ms covers short and long touches. isActing stays true
            // meanwhile, so automatic spins that begin under the finger count as asked for.
            wait(chance() % 1000);
            fingerTo(places[chance() % places.size()]);
            fingerUp();
            break;
        // If the menu is closed, there is no such option, and the tap goes to the drawn place
        // instead.
        case 5: tapAt(placeToTap("option0").value_or(place)); break;
        default: tapAt(place);
        }
        isActing = false;
        // Three of four pauses are shorter than 50 ms, so many inputs fall into a running
        // transition. The others last up to 599 ms.
        wait(chance() % 4 ? chance() % 50 : chance() % 600);
        if (step % 50 == 49)
            closePopups();
    }
    // Automatic spins are ended first, as they would otherwise keep the room from coming to rest.
    SlotMachinePm::instance->stopAutoSpin();
    closePopups();
    waitUntilAtRest();
    wait(5000);
    // Without a fair number of spins, finding no unasked one would prove little.
    EXPECT_GT(started, 15);
    EXPECT_EQ(unasked, 0);
    EXPECT_EQ(spins(), 1 + started);
    closePopups();
    // One more ordinary spin shows that the machine still works after all the random input.
    spin("loss");
    waitUntilAtRest();
}

// Each device is checked three times: as it starts, after it has been turned, and after it has
// been turned back, since the layout must also recover from the first turn.
TEST_F(SlotStageJourney, TheControlsFitOnEveryScreenAndDoNotOverlap)
{
    auto expectNoneCovered = [this](const std::string& screen) {
        picture("the controls on the " + screen);
        std::vector<Rectangle> taken;
        for (auto* name : {"_payTableButton/face", "_totalBetPanel/totalBetLabel", "maxBetButton", "messageLabel",
                 "_fastPlayButton", "_autoSpinButton/_button", "_spinButton/buttonBg"}) {
            // ASSERT_TRUE leaves only this lambda, so the remaining screens are still checked.
            ASSERT_TRUE(sees(name)) << name << " on the " << screen;
            Rectangle bounds = boundsOf(find(name));
            // Comparing with the controls already taken covers each pair once. An overlap less
            // than 8 units wide is tolerated.
            for (auto& other : taken)
                EXPECT_LT(bounds.intersected(other).width, 8) << name << " on the " << screen;
            taken.push_back(bounds);
        }
        Rectangle reels = boundsOf(find("_reelsFrameView"));
        // The middle of the reels may be off the middle of the stage by 5% of their width.
        EXPECT_NEAR(reels.x + reels.width / 2, StageHelper::stage()->stageWidth() / 2, reels.width / 20) << screen;
        // On a screen of 900 by 1440, the button has to be wider than 150.
        EXPECT_GT(boundsOf(find("_spinButton/buttonBg")).width, std::min(device.width, device.height) / 6) << screen;
    };
    for (auto& each : kDevices) {
        device = each;
        startIn();
        spin("Medium");
        wait(2500);
        expectNoneCovered(each.name);
        waitUntilAtRest();
        for (auto* state : {" that was turned", " that was turned back"}) {
            turnDevice();
            wait(1000);
            expectNoneCovered(each.name + std::string(state));
        }
    }
}

TEST_F(SlotStageJourney, AMachineOpensOnAnUprightScreenForWhichTheServerHasNoControls)
{
    static std::map<std::string, uint32_t> offered;
    // The copy must be made before game.assets is replaced, because the new function returns
    // `offered` itself. It is static because that function hands out a reference and captures
    // nothing.
    offered = game.assets();
    std::erase_if(offered, [](auto& file) { return file.first.ends_with("slot-control-panel-portrait.starpak"); });
    game.assets = []() -> auto& { return offered; };
    for (auto& each : {kUprightPhone, Device{"upright window", 900, 1440, 96, "WINDOWS"}}) {
        device = each;
        startIn();
        picture(std::string("the other controls on the ") + each.name);
        EXPECT_TRUE(canTap("betUpButton")) << each.name;
        spin("loss");
        waitUntilAtRest();
    }
}

TEST_F(SlotStageJourney, TheMessageAreaShowsMessagesAndCountsWinsUp)
{
    startIn();
    EXPECT_EQ(textOf("messageLabel"), "Welcome! Spin to win");
    beginSpin("loss");
    EXPECT_EQ(textOf("messageLabel"), "Good luck!");
    waitForText("messageLabel", "Spin again!");

    spin("Medium");
    double win = game.player["rooms"]["VezirUV"]["state"]["spinData"]["winSoFar"];
    // The label is read only once its panel is shown.
    waitUntil("the start of the count",
        [&] { return sees("winAmountPanel") && numberOf("winAmountPanel/winAmountLabel") > 0; });
    EXPECT_LT(numberOf("winAmountPanel/winAmountLabel"), win);
    pictures("a win is counted", 6, 100);

    // The next spin ends the counting early.
    static int completed = 0;
    auto sounds = SlotSoundPlayer::instance();
    // Gives this role the sound of the free spins' counter, so that the checks below can ask
    // whether it is playing.
    sounds->putSound("SlotMessageAreaTickupLoop", sounds->getSound("FreeSpinsTickupLoop")->linkageName());
    stage()->slotMessageArea()->tickupWinAmount(win, 30);
    EXPECT_TRUE(sounds->getSound("SlotMessageAreaTickupLoop")->isPlaying());
    stage()->slotMessageArea()->tickupCompleteSignal()->add([] { ++completed; });
    // The answer is held back for 2.5 seconds, so the checks in between see what the start of the
    // spin does, not its result.
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "late"}, {"ms", 2500}});
    beginSpin("loss");
    EXPECT_EQ(numberOf("winAmountPanel/winAmountLabel"), win);
    // The full amount stays for a while after the spin has started: it is still shown after 1.4
    // seconds and gone after 1.6.
    wait(1400);
    EXPECT_TRUE(sees("winAmountPanel"));
    EXPECT_FALSE(sounds->getSound("SlotMessageAreaTickupLoop")->isPlaying());
    wait(200);
    EXPECT_FALSE(sees("winAmountPanel"));
    EXPECT_NE(textOf("messageLabel"), "");
    waitUntilAtRest();

    // After a win, the message area waits before it shows its next message. If a newer message has come meanwhile, the
    // waiting one must not replace it.
    spin("Medium");
    waitFor("winAmountPanel");
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "late"}, {"ms", 2500}});
    beginSpin("loss");
    EXPECT_TRUE(sees("winAmountPanel"));
    stage()->slotMessageArea()->setText("A gift for you");
    // Long enough for the waiting message to have come up, but still before the late answer.
    wait(2000);
    EXPECT_EQ(textOf("messageLabel"), "A gift for you");
    waitUntilAtRest();
    // The interrupted count would have taken 30 seconds. Even after that time, it must not report
    // that it was completed.
    wait(30'000);
    EXPECT_EQ(completed, 0);
}

TEST_F(SlotStageJourney, TheWinOfEarlierSpinsIsShownAgainAfterTheLastRespin)
{
    startIn();
    // The first outcome wins and both respins lose, so the amount shown at the end can only come
    // from the first spin.
    game.player["prepared"] = {"Low", "loss", "loss"};
    game.player["giftOfRespins"] = 2;
    tap("_spinButton");
    waitForText("messageLabel", "Respin!");
    picture("a respin is announced");
    waitUntilAtRest();
    EXPECT_FALSE(sees("'Respin!"));
    EXPECT_EQ(
        numberOf("winAmountPanel/winAmountLabel"), game.player["rooms"]["VezirUV"]["state"]["spinData"]["winSoFar"]);
}

TEST_F(SlotStageJourney, TheWinIsShownAgainIfThePlayerReturnsBeforeARespin)
{
    startIn();
    game.player["prepared"] = {"Low", "loss"};
    game.player["giftOfRespins"] = 1;
    tap("_spinButton");
    waitUntil("the answer to the spin", [] { return state() == SlotGameState::SpinningResultArrived; });
    // Leaves the room after the result has arrived but before the respin starts, so the respin has
    // to be taken up on return.
    press("Backspace", kAlt);
    waitForLobby();
    double win = game.player["rooms"]["VezirUV"]["state"]["spinData"]["winSoFar"];
    requestRoom("VezirUV");
    waitForRoom();
    waitUntil("the respin", [] { return !state()->isReadyToSpin(); });
    picture("back before a respin");
    EXPECT_TRUE(sees("_spinButton/stop"));
    EXPECT_EQ(numberOf("winAmountPanel/winAmountLabel"), win);
    waitUntilAtRest();
    EXPECT_FALSE(sees("_spinButton/stop"));
    EXPECT_EQ(numberOf("winAmountPanel/winAmountLabel"), win);
}

// `steps` counts the callbacks: 1 after the introduction, 2 after the click on the start screen,
// and 3 once the free spins have begun.
TEST_F(SlotStageJourney, TheFreeSpinsCounterRisesOneByOneAndTheWinIncludesARunningRespin)
{
    startWithOlderParts();
    static int steps = 0;
    auto done = make<Signal<>>();
    done->add([] { ++steps; });
    auto data = make<FreeSpinsData>();
    data->spinsRemaining = 7;
    data->totalSpinsPlayed = 3;
    data->winSoFar = 1000;
    auto area = stage()->freeSpinsMessageArea();
    // Read now, because the usual bet controls are hidden during free spins.
    std::string bet = textOf("totalBetLabel");

    stage()->gotoFreeSpinsIntroduction(done);
    waitUntil("the introduction", [] { return steps == 1; });
    stage()->freeSpinsStartScreen()->addClickCallback([] { ++steps; });
    tap("startButton");
    tap("startButton");
    // Only the first of the two taps may count.
    EXPECT_EQ(steps, 2);
    stage()->gotoFreeSpinsBegin(done);
    wait(900);
    EXPECT_TRUE(sees("startButton"));
    waitUntilGone("startButton", 300);

    area->syncWithModel(data, true);
    EXPECT_EQ(textOf("freeSpinsTotalBetLabel"), bet);
    EXPECT_FALSE(sees("maxBetButton"));
    // The label shows the spins played and the total, which is 3 played plus 7 remaining.
    EXPECT_EQ(textOf("spinsLeftLabel"), "3/10");
    data->spinsRemaining = 10;
    area->increaseFreeSpins(data, 200);
    // The total rises from 10 to 13, one step every 200 ms, and the first step is shown at once.
    // The fourth look makes sure that it stops at 13.
    for (auto* shown : {"3/11", "3/12", "3/13", "3/13"}) {
        EXPECT_EQ(textOf("spinsLeftLabel"), shown);
        wait(210);
    }

    data->spinData = make<SpinData>();
    data->spinData->winSoFar = 500;
    data->spinData->respinRequired = true;
    area->tickupWinAmount(data, 1);
    wait(1100);
    // While a respin is due, the 500 of the running spin is added to the 1,000 won before.
    EXPECT_EQ(textOf("winAmountPanel/winAmountLabel"), "1,500");
    // While a win is being counted up, a reward can be added.
    data->winSoFar = 2000;
    area->tickupWinAmount(data, 10);
    wait(1000);
    area->tickupByAmount(250, 0.2);
    wait(300);
    // The target was 2,000 plus 500, and the reward adds 250. The full sum is there after 0.3
    // seconds, although the first count was meant to take 10.
    EXPECT_EQ(textOf("winAmountPanel/winAmountLabel"), "2,750");

    // `done` adds 1, and then the room's signal multiplies by 10. So the result shows that they were called in this
    // order.
    SlotRoomSignals::instance->freeSpinsEndTransitionCompleted()->addOnce([] { steps *= 10; });
    stage()->gotoFreeSpinsEnd(done);
    waitUntilGone("spinsLeftLabel");
    // The fourth callback makes 4, and 4 times 10 is 40. In the opposite order, the result would
    // be 3 times 10 plus 1, which is 31.
    EXPECT_EQ(steps, 40);
    EXPECT_TRUE(sees("maxBetButton"));
    EXPECT_FALSE(stage()->spinButton()->enabled());
}

TEST_F(SlotStageJourney, TheOlderAutoSpinButtonSpinsUntilItIsStopped)
{
    startWithOlderParts();
    prepare("loss", 10);
    for (bool byKey : {true, false}) {
        int before = spins();
        EXPECT_FALSE(sees("_stopAutoSpinButton"));
        tap("_autoSpinButton2");
        waitUntil("the second spin", [&] { return spins() == before + 2; });
        // Another spin is about to start, and the space key could start one as well.
        timeToStop();
        // Space must be taken as a stop here. The 5 seconds that follow would reveal a third spin.
        byKey ? press("Space") : tap("_stopAutoSpinButton");
        wait(5000);
        EXPECT_FALSE(stage()->autoSpinButton()->selected());
        EXPECT_EQ(spins(), before + 2);
    }
}

TEST_F(SlotStageJourney, AResizableClipFitsTheScreenAfterEachLayout)
{
    device = kDesktop;
    startWithOlderParts();
    // One wide and one tall window, because the clip has to follow the shorter side of the stage
    // in both cases.
    for (auto [width, height] : {std::pair{1440, 900}, {800, 1000}}) {
        resize(width, height);
        wait(500);
        auto bounds = stage()->mainRaraClip()->fish("stageBounds");
        EXPECT_FALSE(bounds->visible());
        EXPECT_NEAR(GuiUtils::boundsOnContainer(bounds, StageHelper::virtualStage()).width,
            std::min(StageHelper::virtualStageWidth(), StageHelper::virtualStageHeight()), 0.5);
    }
}

TEST_F(SlotStageJourney, TheLedPanelShowsWinsUntilTheNextSpin)
{
    // The holder is added while the stage is being built, so that the stage finds a place for its
    // LED panel.
    onMainClip = [](Ref<RaraClip> main) {
        auto holder = GuiUtils::empty();
        holder->setName("ledPanelHolder");
        main->addChild(holder);
    };
    startIn();
    auto panel = stage()->ledPanelView();
    auto logo = [&] { return panel->slotLedPanel()->currentHashFrameLabel(); };
    EXPECT_EQ(logo(), "#Static");
    waitUntil("the idle animation", [&] { return logo() == "#IdleAnimation"; }, 4000);
    wait(1000);

    panel->getWinAnimationTaskByWinScale(WinScale::MediumPlus, 1234)->execute();
    EXPECT_EQ(textOf("tickupHolder"), "1,234");
    EXPECT_FALSE(sees("slotLedPanelHolder"));
    picture("a win on the LED panel");
    // The amount has no time limit of its own, only the next spin brings the logo back.
    wait(20'000);
    EXPECT_FALSE(sees("slotLedPanelHolder"));
    spin("loss");
    EXPECT_TRUE(sees("slotLedPanelHolder") && !sees("tickupHolder"));

    for (double watched : {2000, 5000}) {
        panel->playHookedAnimation(WinScale::Mega);
        wait(watched);
        // The count to 50,000 takes 4 seconds, so about 25,000 is expected after 2 seconds and the
        // full amount after 5.
        EXPECT_NEAR(numberOf("tickupHolder"), std::min(watched / 4000, 1.) * 50'000, 500);
        EXPECT_TRUE(sees("topBox/lights"));
        picture("a big win on the LED panel");
        beginSpin("loss");
        // If the spin interrupts the count, the panel first jumps to the full amount before it is
        // hidden.
        if (watched < 4000) {
            wait(300);
            EXPECT_EQ(textOf("tickupHolder"), "50,000");
        }
        waitFor("slotLedPanelHolder", 1500);
        EXPECT_FALSE(sees("topBox/lights") || sees("tickupHolder"));
        waitUntilAtRest();
    }

    // The last win is being hidden, but the new one must stay.
    panel->playHookedAnimation(WinScale::Mega);
    wait(2000);
    beginSpin("loss");
    panel->playHookedAnimation(WinScale::Mega);
    // As long as the hiding of an earlier win may take, so a leftover of it would have removed the
    // new one by now.
    wait(1500);
    EXPECT_TRUE(sees("tickupHolder"));
}

TEST_F(SlotStageJourney, AContestsIntroductionEndsWithTheFirstSpinOrTheRoom)
{
    startWithOlderParts();
    stage()->gotoMatchIntroduction();
    EXPECT_TRUE(sees("matchIntroduction"));
    EXPECT_FALSE(stage()->spinButton()->enabled() || sees("maxBetButton"));
    EXPECT_FALSE(stage()->spinButton()->button()->enabled()) << "the button must also look disabled";
    waitUntil("the spin button", [] { return stage()->spinButton()->enabled(); }, 4000);
    EXPECT_TRUE(stage()->spinButton()->button()->enabled());
    spin("loss");
    EXPECT_FALSE(sees("matchIntroduction"));
    stage()->gotoMatchOutroduction();
    EXPECT_TRUE(sees("maxBetButton"));
    wait(1000);

    // If the clip of the introduction is missing, the player can spin at once.
    expectError("TournamentIntroductionMobile");
    stage()->gotoTournamentIntroduction();
    EXPECT_TRUE(stage()->spinButton()->enabled());

    auto balanceLight = [] {
        auto balance = TopBarViewHelper::getInstance()->getUserBalanceView();
        return balance->getCoinsLauncherTargetHighlightClip()->currentHashFrameLabel();
    };
    stage()->gotoMatchIntroduction();
    waitUntil("the highlight of the balance", [&] { return balanceLight() == "#Highlight_Show"; });
    // The top bar outlives the room, so leaving in the middle of the introduction must also end
    // the highlight there.
    leave();
    wait(5000);
    EXPECT_FALSE(SlotMainStage::instance);
    EXPECT_EQ(balanceLight(), "#Highlight_Hide");
}

TEST_F(SlotStageJourney, AWinIsDoubledUntilItIsCollectedOrLost)
{
    startIn("VezirUV", "double-up");
    EXPECT_FALSE(sees("doubleUpButton"));
    spin();
    // `without` is the balance as if the spin had won nothing. With a win of 500 and a balance of
    // 10,500 it is 10,000, so collecting after one doubling gives 11,000, and losing gives 10,000.
    double win = game.player["rooms"]["VezirUV"]["state"]["spinData"]["winSoFar"], without = game.balance() - win;
    // However often the player taps, only one game opens, and no spin starts behind it.
    waitUntil("the offer", [&] { return canTap("doubleUpButton"); });
    Point offer = placeToTap("doubleUpButton").value();
    tapAt(offer);
    press("Space");
    tapAt(offer);
    waitFor("redButton");
    wait(1000);
    EXPECT_EQ(findAll("redButton").size(), 1u);
    EXPECT_EQ(spins(), 1);
    tap("redButton");
    pictures("the card turns", 9, 110);
    waitUntil("the next round", [&] { return canTap("redButton"); });
    EXPECT_EQ(as<RaraClip>(find("card"))->currentFrame(), 0) << "the next card is covered";
    tap("collectButton");
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), without + 2 * win);
    EXPECT_EQ(numberOf("winAmountPanel/winAmountLabel"), 2 * win);

    tap("doubleUpButton");
    waitFor("winSoFarLabel");
    picture("double up");
    // The collected win is at stake again, and the label already shows what the next right guess
    // would pay.
    EXPECT_EQ(numberOf("doubledLabel"), 4 * win);
    tap("blackButton");
    tap("redButton");
    waitUntilGone("redButton");
    waitUntilGone("doubleUpButton");
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), without);
    spin("loss");
}

TEST_F(SlotStageJourney, AutomaticSpinsWaitForADoubleUpWhoseBetMayFail)
{
    startIn();
    game.player["prepared"] = {"Medium", "loss", "loss"};
    tap("_autoSpinButton/_button");
    tap("option0");
    tap("doubleUpButton");
    // With automatic spins on, the next spin would be due within this time. The open game has to
    // hold it back.
    wait(8000);
    EXPECT_EQ(spins(), 1);
    tap("collectButton");
    waitUntil("the next spin", [&] { return spins() == 2; }, 2000);
    tap("_spinButton");

    spin("Medium");
    allowError("");
    // Set after the spin, so that only the round of the double-up fails. The game must then close
    // by itself and let the room come to rest.
    server.behave({{"what", "doubleUpFacade.playRound"}, {"how", "error"}});
    tap("doubleUpButton");
    tap("redButton");
    waitUntilGone("redButton");
    waitUntilGone("doubleUpButton");
    waitUntilAtRest();
}

TEST_F(SlotStageJourney, ASpinRightAfterADoubleUpResumesTheAutomaticOnes)
{
    startIn();
    game.player["prepared"] = {"Medium", "loss", "loss", "loss"};
    tap("_autoSpinButton/_button");
    tap("option0");
    tap("doubleUpButton");
    tap("collectButton");
    waitUntilGone("collectButton");
    // Requests a spin just after the game has closed, when the next automatic one is also due.
    // Only one of them may be sent, and the third spin must then follow without any input.
    turn([] { SlotRoomManager::instance->signals()->spinRequest()->dispatch(); });
    wait(600);
    EXPECT_EQ(spins(), 2);
    waitUntil("the next spin", [&] { return spins() == 3; });
    tap("_spinButton");
    waitUntilAtRest();
}

TEST_F(SlotStageJourney, AnEarlyDoubleUpOfABigWinKeepsTheSpinButton)
{
    startIn();
    spin("Big");
    tap("doubleUpButton");
    tap("collectButton");
    waitUntilGone("collectButton");
    // Passes only if the spin button still works after the game has cut the celebration short.
    spin("loss");
}

TEST_F(SlotStageJourney, LeavingDuringADoubleUpKeepsItsResult)
{
    allowError("RPC");
    // In one case the answer comes after the player has left the room, in the other it does not
    // come at all. Either way, the balance shown in the lobby must end up equal to the one in the
    // player's data.
    for (auto* how : {"late", "lost"}) {
        SCOPED_TRACE(how);
        startIn("VezirUV", "double-up");
        spin();
        tap("doubleUpButton");
        server.behave({{"what", "doubleUpFacade.playRound"}, {"how", how}, {"ms", 4000}, {"chance", 1}});
        tap("redButton");
        press("Backspace", kAlt);
        waitForLobby();
        // Longer than the delay of 4 seconds, so the late answer has arrived by the time the
        // balances are compared.
        wait(5000);
        waitUntil("the balance", [&] { return shownBalance() == game.balance(); });
    }
}

TEST_F(SlotStageJourney, AnUnknownMachineLeadsToAnErrorAndTheLobby)
{
    start();
    waitForLobby();
    // Changed before the tap, so the lobby still lists the room, but no machine is known for it.
    LobbyPm::instance->getRoomByUniqueName("VezirUV")->serviceName = "Unheard";
    expectError("No SlotMachine Room Context Class found for Unheard");
    tap("room_VezirUV");
    waitUntil("the error", [] { return BaseMessagePopup::hasOpenModalWindow(); });
    picture("an unknown machine");
    closePopups();
    waitForLobby();
    // The failure comes before the server is asked to log the player in, so there is no room to
    // leave, and another one can be entered right away.
    EXPECT_EQ(server.timesAsked("roomFacade.loginToRoom"), 0);
    enter("Fish");
}
