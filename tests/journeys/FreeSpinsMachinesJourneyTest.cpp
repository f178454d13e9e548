// Tests the machines whose free spins have features of their own.

#include "tests/journeys/SlotJourney.h"

#include "common/sound/GameSoundMixer.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "data/slot/SymbolId.h"
#include "sample/server/handlers/Economy.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/rooms/buffalo/BuffaloMachine.h"
#include "v00/ui/slot/rooms/crazy/CrazyMachine.h"
#include "v00/ui/slot/rooms/crazy/SoundManagerCrazy.h"
#include "v00/ui/slot/rooms/shared/MachineSpec.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

#include <gmock/gmock.h>
#include <set>

using sample::Json;
using testing::ElementsAre;

struct FreeSpinsMachineJourney : SlotJourney {
    // Sets the level after start() and before enter(), so that the room is entered with it.
    void enterRich(const std::string& key, const std::string& scene = "")
    {
        start(scene);
        sample::setLevel(game, 40);
        enter(key);
        closePopups();
        listen();
    }
    // The entry is null as long as the room has had no free spins. That counts as 0, so the
    // function can be polled from the first spin on.
    int freeSpinsPlayed(const std::string& key)
    {
        auto& played = game.player["rooms"][key]["state"]["freeSpinsData"]["totalSpinsPlayed"];
        return played.is_null() ? 0 : int(played);
    }
    // Taps what is there and waits for nothing, so that it can run in the condition of a wait.
    void tapWhatAsksForIt()
    {
        for (auto* button : {"startButton", "closeButton"})
            if (auto place = placeToTap(button))
                tapAt(*place);
    }
    // Compares each cell on the reels with the same cell of the last result. Call it when the
    // reels stand still, since turning reels show other symbols.
    void expectTheServersGrid()
    {
        auto result = SlotMachinePm::instance->roomState()->getCurrentSpinResult();
        auto reels = SlotRoomManager::instance->slotReelsManager();
        for (int reel = 0; reel < reels->getReelCount(); ++reel)
            for (int line = 0; line < reels->getLineCount(); ++line)
                EXPECT_EQ(reels->getReelSymbolRL(reel, line)->symbolId->symbolName, result->getSymbolAt(reel, line));
    }
    // Returns whether the symbol is animated with all its cells at the same time. Animated symbols are drawn above the
    // reels, and hidden on them.
    bool lightsUpWhole(Text symbol)
    {
        auto reels = SlotRoomManager::instance->slotReelsManager();
        bool wasLit = false;
        for (int moment = 0; moment < 10; ++moment, wait(300)) {
            std::set<bool> shown;
            for (int reel = 0; reel < reels->getReelCount(); ++reel)
                for (int line = 0; line < reels->getLineCount(); ++line)
                    if (auto part = reels->getReelSymbolRL(reel, line); part->symbolId->matrixRootSymbol() == symbol)
                        shown.insert(part->visible());
            // The set holds the different visibilities of the symbol's cells at one moment. Two
            // entries mean that only a part of it is animated, and none that the symbol is not on
            // the grid; both fail. With a single entry, false means that the whole symbol is lit.
            // Ten samples, 300 ms apart, must include such a moment.
            if (shown.size() != 1)
                return false;
            wasLit = wasLit || shown.contains(false);
        }
        return wasLit;
    }
    // Plays the free spins until the main game is back, and taps the buttons that appear.
    void playFreeSpins(const std::string& key)
    {
        waitUntil("the free spins", [] { return SlotView::currentView() == SlotView::FreeSpins; });
        pictures(key + " into free spins", 8, 500);
        bool wasPictured = false;
        waitUntil(
            "the main game",
            [&] {
                tapWhatAsksForIt();
                // The count stays at 3 for many rounds of the wait. The flag is only exchanged
                // once the count is 3, so exactly the first of these rounds takes the picture.
                if (freeSpinsPlayed(key) == 3 && !std::exchange(wasPictured, true))
                    picture(key + " in free spins");
                return SlotView::currentView() == SlotView::Main;
            },
            10 * kPatience);
    }
    // Returns the sounds with which the reels stop on this grid, or "-" for a silent reel.
    std::vector<std::string> stopSounds(const std::string& grid, bool quickly = false)
    {
        std::vector<std::string> heard;
        // A listener of its own lets this function end its callbacks without touching those that a
        // test has registered for itself.
        auto listener = make<Record>();
        aspects::signalOf("SoundDefinition.soundChannelCreated", true)->add(listener, [&heard](Value point) {
            auto role = std::string(point.as<AspectJoinPoint>()->data().as<SoundDefinition>()->role.orEmpty());
            // Keeps roles such as "StoppingReel" and "ReelsStopOnQuickStop". The click of the
            // button also contains "Stop", but it is not the sound of a reel.
            if (role.find("Stop") != role.npos && role != "QuickStopClick")
                heard.push_back(role);
        });
        beginSpin(grid);
        if (quickly) {
            // The reels need to be turning before the tap can stop them early.
            wait(350);
            tap("_spinButton");
        }
        waitUntilAtRest();
        // The callback refers to the local list, so it has to end before the function returns.
        endCallbacks(listener.get());
        return heard;
    }
};

struct EachFreeSpinsMachineJourney : FreeSpinsMachineJourney, testing::WithParamInterface<const char*> {};

TEST_P(EachFreeSpinsMachineJourney, PlaysEveryKindOfSpin)
{
    std::string key = GetParam();
    enterRich(key, "machine-feature");
    EXPECT_TRUE(sounds("GameBackground"));
    beginSpin();
    pictures(key + " shows its feature", 12, 300);
    waitUntilAtRest();
    picture(key);

    for (auto* wish : {"loss", "Low", "Medium", "MediumPlus", "Big", "Mega", "Super", "Epic"}) {
        spin(wish);
        expectTheServersGrid();
        waitUntilAtRest();
    }
    waitUntil("the music after a great win", [] { return sounds("GameBackground"); });
    // Announces a win sound that cannot be played. Its end would never be reported, so the
    // background music must not wait for it.
    auto missing = make<SoundDefinition>("WinBig", "a recording that the package lacks");
    turn([&] { SlotRoomSignals::instance->winSoundPlaybackStarting()->dispatch(missing); });
    wait(2000);
    EXPECT_TRUE(sounds("GameBackground"));
    // Crazy only allows a quick stop if its side reels have stopped before the result arrives.
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "late"}, {"ms", 800}});
    // Discards the sounds recorded so far, so that the pattern below only sees those of the quick
    // stop.
    heard({});
    spinAndStopQuickly("loss");
    // After the click exactly one more role may follow, up to the end of the text: all reels that
    // are stopped together share one sound.
    EXPECT_THAT(
        heard({"QuickStopClick", "Stopping", "ReelsStop"}), testing::ContainsRegex("QuickStopClick [A-Za-z0-9]+$"));
    waitUntilAtRest();
    expectTheServersGrid();

    // Starts at -1, so the comparison with 0 below also fails if the signal is never dispatched.
    // The listener sets it to 0 and adds 1 for each hidden symbol: no symbol may still be hidden
    // when the introduction starts.
    int hiddenAfterTrigger = -1;
    SlotRoomSignals::instance->freeSpinsIntroductionBeforeStarting()->addOnce(self, [&hiddenAfterTrigger] {
        hiddenAfterTrigger = 0;
        for (int reel = 0; reel < reelsManager()->getReelCount(); ++reel)
            for (int line = 0; line < reelsManager()->getLineCount(); ++line)
                hiddenAfterTrigger += !reelsManager()->getReelSymbolRL(reel, line)->visible();
    });
    beginSpin("freeSpins");
    // Written after the winning spin has begun, so these results are for the free spins. The third
    // one wins further free spins.
    game.player["prepared"] = {"win", "Big", "freeSpins", "feature"};
    playFreeSpins(key);
    EXPECT_EQ(hiddenAfterTrigger, 0);
    waitUntilAtRest();
    spin("loss");

    wait(8000);
    EXPECT_TRUE(sounds("GameBackground"));
    GameSoundMixer::instance()->requestPause(nullptr);
    wait(500);
    EXPECT_EQ(soundsPlaying(), 0);
    GameSoundMixer::instance()->requestIdle(nullptr);
    EXPECT_TRUE(sounds("GameBackground"));

    // Fetched while the player is still in the room. The win has interrupted this music, and after
    // leaving it must not come back, even when 15 seconds have passed.
    auto music = SlotSoundPlayer::instance()->getSound("GameBackground");
    spin("MediumPlus");
    wait(300);
    leave();
    wait(15'000);
    EXPECT_FALSE(music->isPlaying());
}

TEST_P(EachFreeSpinsMachineJourney, FreeSpinsGoOnAfterThePlayerHasBeenAway)
{
    std::string key = GetParam();
    enterRich(key);
    beginSpin("freeSpins");
    game.player["prepared"] = {"feature", "feature"};
    waitUntil("two free spins", [&] { return tapWhatAsksForIt(), freeSpinsPlayed(key) >= 2; });
    startAgain();
    enter(key);
    wait(500);
    picture(key + " after being away");
    // The new session must begin with the music of the free spins, not with that of the main game.
    // The pause and its end must then act on this music.
    EXPECT_TRUE(sounds("FreeSpinsBackground"));
    EXPECT_FALSE(sounds("GameBackground"));
    GameSoundMixer::instance()->requestPause(nullptr);
    EXPECT_FALSE(sounds("FreeSpinsBackground"));
    GameSoundMixer::instance()->requestIdle(nullptr);
    EXPECT_TRUE(sounds("FreeSpinsBackground"));
    waitUntil(
        "the main game", [&] { return tapWhatAsksForIt(), SlotView::currentView() == SlotView::Main; }, 10 * kPatience);
    waitUntilAtRest();
    expectTheServersGrid();
    // The music of the main game may take a while to return. The check a second later makes sure
    // that it has replaced the other music and does not play along with it.
    waitUntil("the music", [] { return sounds("GameBackground"); }, 10'000);
    wait(1000);
    EXPECT_FALSE(sounds("FreeSpinsBackground"));
}

// Takes the machines from the table of specifications, so a new row with free spins is tested
// without a change here. Its key becomes a part of the test's name.
static std::vector<const char*> machinesWithFreeSpins()
{
    std::vector<const char*> keys;
    for (auto& row : MachineSpec::all())
        if (row.freeSpins)
            keys.push_back(row.key);
    return keys;
}

INSTANTIATE_TEST_SUITE_P(
    , EachFreeSpinsMachineJourney, testing::ValuesIn(machinesWithFreeSpins()), [](auto& info) { return info.param; });

TEST_F(FreeSpinsMachineJourney, ScattersHaveRisingSoundsAndAQuickStopHasOneSound)
{
    // Each line of the text is a line of the grid, and each column a reel. In the first grid the
    // second and third reels have the scatter B1; the other grid differs only in these two cells
    // and has none.
    const char *two = "L1,B1,B1,L2,L3\nL2,L3,L4,L1,H1\nH1,H2,H3,L4,L2",
               *none = "L1,H3,H2,L2,L3\nL2,L3,L4,L1,H1\nH1,H2,H3,L4,L2";
    enterRich("Buffalo");
    EXPECT_THAT(stopSounds(two),
        ElementsAre("StoppingReel", "StoppingSpecialReelDo", "StoppingSpecialReelRe", "StoppingReel", "StoppingReel"));
    // A quick stop plays one sound for all reels. With two scatters it is the higher of their two
    // sounds, without any it is the general one.
    EXPECT_THAT(stopSounds(two, true), ElementsAre("StoppingSpecialReelRe"));
    EXPECT_THAT(stopSounds(none, true), ElementsAre("ReelsStopOnQuickStop"));

    enter("Kites");
    // Kites has numbered sounds for some of its reels and uses the common one for the fourth. The
    // scatter on the first reel takes precedence over the reel's own sound.
    EXPECT_THAT(stopSounds("B1,H1,H2,L2,L3\nL2,L3,L4,L1,H1\nH1,H2,M1,L4,L2"),
        ElementsAre("StoppingSpecialReelDo", "StoppingReel1", "StoppingReel2", "StoppingReel", "StoppingReel4"));
    enter("DiamondStrikeDeluxe");
    EXPECT_THAT(stopSounds("B1,H1,H2,L2,B1\nL2,L3,M1,L1,H1\nH1,H2,M2,M3,L2", true), ElementsAre("StoppingReel4"));
    enter("Fish");
    // Wait until the second package of sounds has been loaded.
    wait(6000);
    EXPECT_THAT(stopSounds("L1,H3,H2,L2,B1\nL2,L3,L4,L1,H1\nH1,H2,H3,L4,L2").back(), "Sound_ExtraSpinsStopped");
}

TEST_F(FreeSpinsMachineJourney, EachMachineHasItsOwnSoundsAndExcitingReels)
{
    // Here ownRoles is the number of sounds whose linkage names have the machine's own prefix. The
    // wish is either a name or a written grid, and the last field lists the expected roles in the
    // order in which they are heard.
    struct Case {
        const char* key;
        int ownRoles;
        const char *wish, *sounds;
    };
    const char *twoScatters = "L1,B1,B1,L2,L3\nL2,L3,M1,L1,H1\nH1,H2,H3,M2,L2",
               *rising = "StoppingSpecialReelDo StoppingSpecialReelRe Anticipation";
    Case cases[] = {{"Buffalo", 60, twoScatters, rising}, {"DiamondStrikeDeluxe", 54, twoScatters, rising},
        {"Fish", 67, "L1,B1,B1,L2,L3\nL2,L3,L4,L1,H1\nH1,H2,H3,L4,L2", rising},
        {"Kites", 53, "B1,H1,H2,L2,L3\nL2,L3,L4,L1,H1\nH1,H2,M1,L4,L2", "StoppingSpecialReelDo Anticipation"},
        {"Fire", 46, "feature", rising}, {"Jungle3RM", 45, "feature", rising},
        {"Crazy", 30, "feature",
            "Sound_GuaranteedWinRespin StoppingSpecialReel StoppingSpecialReel StoppingSpecialReel"},
        {"Gladiator", 56, "nearMiss", ""}, {"Derby", 57, "loss", ""}};
    enterRich("VezirUV");
    for (auto [key, ownRoles, wish, expected] : cases) {
        enter(key);
        closePopups();
        // Gives sounds that are loaded later time to arrive; the count below would be too low
        // without them.
        wait(6000);
        // Compares the text and not the two pointers. For Fish the prefix ends with
        // "fish.sounds.", as the key is put into lower case; Crazy has a scheme of its own.
        Text own = key == std::string("Crazy") ? "CrazySlotSound_" : "com.orvanta." + Text(key).toLower() + ".sounds.";
        EXPECT_EQ(std::ranges::count_if(SlotSoundPlayer::instance()->getSounds()->items(),
                      [&](auto& sound) { return sound->linkageName().view().starts_with(own.view()); }),
            ownRoles)
            << key;
        heard({});
        beginSpin(wish);
        pictures(std::string(key) + " in suspense", 8, 600);
        waitUntilAtRest();
        // Only roles that contain one of these words are compared. Gladiator and Derby expect none
        // of them with their results.
        EXPECT_EQ(heard({"Special", "Anticipation", "Respin"}), expected) << key;
    }
}

TEST_F(FreeSpinsMachineJourney, WinsAreShownInEachMachinesOrder)
{
    // Each text lists the steps of presenting a win of that size, in the order of their first
    // occurrence.
    struct Case {
        std::string key;
        const char *low, *medium, *big;
    };
    const char *low = "lock double sound count", *drumsLow = "double count sound lights",
               *drumsMedium = "double hijack sound title message count lights",
               *drumsBig = "double lock sound lights set";
    Case cases[] = {{"Buffalo", "lock double sound count lines", "lock double sound message lights count lines",
                        "lock double lines sound count lights"},
        {"Derby", low, "lock double sound message lights count", "lock double sound count lights"},
        {"DiamondStrikeDeluxe", "lock double sound count lines", "lock double sound message count lines",
            "lock double lines sound count"},
        {"Fire", drumsLow, drumsMedium, drumsBig}, {"Jungle3RM", drumsLow, drumsMedium, drumsBig},
        {"Crazy", "double count sound", "double hijack sound message count", "double lock sound title panel set"}};
    enterRich("VezirUV");
    std::string steps;
    auto note = [&](const std::string& hook, const char* step) {
        on(Text(hook), [&steps, step] {
            // Notes a step only the first time. The search looks for a part of the text, so a name
            // must not be contained in another one: a step "line" would be lost after "lines".
            if (steps.find(step) == steps.npos)
                steps += (steps.empty() ? "" : " ") + std::string(step);
        });
    };
    std::string base = "RegularSpinHandlerBase.";
    note(base + "disableSpinButtonByWinScale", "lock");
    note(base + "showDoubleUpButton", "double");
    note(base + "hijackSpinButton", "hijack");
    note(base + "playMessageAreaAnimation", "message");
    // "count" and "set" stand for two different methods that bring the amount to the views. Only
    // the big wins of Fire, Jungle3RM and Crazy expect "set".
    note(base + "tickupSlotViewsWithWinAmount", "count");
    note(base + "updateSlotViewsWithWinAmount", "set");
    note("SpinHandlerBase.playSoundByWinScale.before", "sound");
    note("WinPresentationTask.wantsToStart", "lines");
    note("RegularSpinHandlerCrazy.playBigWinTitleAnimation", "title");
    note("RegularSpinHandlerCrazy.playControlPanelAnimation", "panel");
    for (auto& [key, low, medium, big] : cases) {
        // These methods belong to handlers that are named after their machine, so their hooks are
        // registered in the loop.
        note("RegularSpinHandler" + key + ".playFrameAnimation", "lights");
        note("RegularSpinHandler" + key + ".playTitleAnimation", "title");
        enter(key);
        closePopups();
        for (auto [wish, expected] : {std::pair{"Low", low}, {"Medium", medium}, {"Big", big}}) {
            beginSpin(wish);
            // Cleared once the new spin has begun, so steps that still belonged to the previous
            // win are dropped.
            steps.clear();
            waitUntilAtRest();
            // Some steps may come after the room has come to rest, so the order is compared later.
            wait(8000);
            EXPECT_EQ(steps, expected) << key << " " << wish;
        }
    }
    // The hooks write to local variables of this test and must be removed before these go out of
    // scope.
    endCallbacks(self.get());
}

TEST_F(FreeSpinsMachineJourney, TheMusicStopsForOtherSoundsAndResumesUnlessPaused)
{
    enterRich("Buffalo");
    heard({});
    for (int spins = 0; spins < 3; ++spins)
        spin("loss");
    // The sounds of the turning reels alternate between two recordings. No role with "Background"
    // is in the list, so the music was not started anew between the spins.
    EXPECT_EQ(heard({"SlotReelsSpin", "Background"}), "SlotReelsSpin1 SlotReelsSpin0 SlotReelsSpin1");

    for (auto [key, wish] : {std::pair{"Fish", "MediumPlus"}, {"Kites", "Medium"}, {"Fire", "Medium"}}) {
        enter(key);
        closePopups();
        wait(6000);
        std::string role = std::string("Win") + wish;
        // The round without a pause comes first, because the pause of the second round is only
        // lifted after the loop.
        for (bool pauses : {false, true}) {
            beginSpin(wish);
            framesUntil([&] { return sounds(Text(role)); });
            wait(400);
            EXPECT_FALSE(sounds("GameBackground")) << key;
            if (pauses)
                GameSoundMixer::instance()->requestPause(nullptr);
            // Long enough for the win sound to end. Then the music must be back, except during a
            // pause, which the end of another sound must not lift.
            wait(12'000);
            EXPECT_EQ(sounds("GameBackground"), !pauses) << key;
        }
        GameSoundMixer::instance()->requestIdle(nullptr);
        waitUntilAtRest();
    }
}

TEST_F(FreeSpinsMachineJourney, TheSoundOfTheFinalCountEndsWithAShortTransition)
{
    enterRich("Fire");
    beginSpin("freeSpins");
    game.player["prepared"] = {"Big"};
    waitUntil("the sound of the count", [&] { return tapWhatAsksForIt(), sounds("FreeSpinsTickupLoop"); });
    // Hides the controls of the free spins directly, while the amount is still being counted. The
    // loop has no regular end in this case and must be stopped by the reset.
    turn([] { SlotRoomManager::instance->slotMainStage()->resetAndHideFreeSpinsControls(); });
    wait(500);
    EXPECT_FALSE(sounds("FreeSpinsTickupLoop"));
}

TEST_F(FreeSpinsMachineJourney, APauseOfTheSoundsContinuesDuringAutomaticSpins)
{
    enterRich("VezirUV");
    for (auto* key : {"Buffalo", "Fire", "Kites"}) {
        enter(key);
        closePopups();
        // Provides a result for each of the fifteen automatic spins, so that no win sound disturbs
        // the checks of the music.
        game.player["prepared"] = std::vector<std::string>(15, "loss");
        tap("_autoSpinButton");
        tap("'15");
        wait(3000);
        GameSoundMixer::instance()->requestPause(nullptr);
        int spins = server.timesAsked("roomFacade.performSpin");
        // Each new spin could start the music again. Two of them pass during the pause, and only
        // the end of the pause may bring the music back.
        waitUntil("two spins", [&] { return server.timesAsked("roomFacade.performSpin") == spins + 2; });
        EXPECT_FALSE(sounds("GameBackground")) << key;
        GameSoundMixer::instance()->requestIdle(nullptr);
        EXPECT_TRUE(sounds("GameBackground")) << key;
        waitUntilAtRest();
    }
}

TEST_F(FreeSpinsMachineJourney, TheNextSpinEndsTheSoundOfCrazysRespin)
{
    enterRich("Crazy");
    beginSpin("feature");
    // Two waits are needed, because the spin button is also available before the reels turn. The
    // second one finds the moment when the reels stand but the sound of the respin goes on, which
    // the assertion confirms.
    framesUntil([] { return sounds("Sound_GuaranteedWinRespin") && doReelsTurn(); });
    framesUntil([&] { return !doReelsTurn() && canTap("_spinButton"); });
    ASSERT_TRUE(sounds("Sound_GuaranteedWinRespin"));
    beginSpin("loss");
    wait(500);
    EXPECT_FALSE(sounds("Sound_GuaranteedWinRespin"));
}

TEST_F(FreeSpinsMachineJourney, ARefusalEndsTheSoundOfCrazysRespin)
{
    enterRich("Crazy");
    allowError("");
    beginSpin("feature");
    // The first spin has to succeed, so the refusal is only set up once its result has arrived. It
    // then hits the request of the respin.
    framesUntil([] { return room()->gameState() == SlotGameState::SpinningResultArrived; });
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "error"}});
    framesUntil([] { return sounds("Sound_GuaranteedWinRespin"); });
    waitFor("closeButton");
    wait(500);
    EXPECT_FALSE(sounds("Sound_GuaranteedWinRespin"));
}

TEST_F(FreeSpinsMachineJourney, CrazysReelsStopEvenIfAListenerOfItsSideReelsFails)
{
    enterRich("Crazy");
    expectError("out of order");
    // The stop of the reels must not depend on the other listeners of this signal. spin() would
    // not finish if the error kept the reels turning.
    CrazyRoom::instance()->sideReelsManager->allSideReelsStopped->add([] { throw Error("out of order"); });
    spin("loss");
}

TEST_F(FreeSpinsMachineJourney, TheNextFreeSpinEndsTheSoundOfCrazysRespin)
{
    enterRich("Crazy");
    beginSpin("freeSpins");
    game.player["prepared"] = {"feature", "loss", "loss", "loss"};
    // Suppress the sound of this win. Smaller wins have none, either.
    on("SoundManagerCrazy.onWinSoundPlaybackStarting",
        [](Ref<AspectJoinPoint> point) { point->setHaltExecution(true); });
    waitUntil("the respin", [&] {
        tapWhatAsksForIt();
        return sounds("Sound_GuaranteedWinRespin");
    });
    // Remembered during the respin. The sound must last for three more seconds and then end with
    // the next free spin, which shows as a higher count.
    int played = freeSpinsPlayed("Crazy");
    wait(3000);
    EXPECT_TRUE(sounds("Sound_GuaranteedWinRespin"));
    waitUntil("the next free spin", [&] { return freeSpinsPlayed("Crazy") > played; });
    wait(500);
    EXPECT_FALSE(sounds("Sound_GuaranteedWinRespin"));
}

TEST_F(FreeSpinsMachineJourney, CrazyOnlyAnnouncesASecondChanceIfThereIsOne)
{
    enterRich("Crazy");
    auto title = as<RaraClip>(room()->getMainStageClip()->fishRaraClip("crazyTitle"));
    // The frame of the resting title serves as reference: a loss must leave the title there, while
    // the second chance must move it.
    int idle = title->currentFrame();
    spin("loss");
    EXPECT_EQ(title->currentFrame(), idle);
    heard({});

    beginSpin("respin");
    framesUntil([] { return sounds("Sound_SecondChance"); });
    // Everything before the first separator belongs to the reel that stays as it is. The final
    // grid must begin with the same symbols, although the others are dealt again.
    std::string kept = dealt().substr(0, dealt().find('|'));
    pictures("a second chance", 8, 300);
    EXPECT_NE(title->currentFrame(), idle);
    waitUntilAtRest();
    EXPECT_TRUE(dealt().starts_with(kept));
    expectTheServersGrid();
    EXPECT_EQ(heard({"Cat", "Chance"}), "Sound_OneCat Sound_SecondChance");
    spin("loss");
    expectTheServersGrid();
}

TEST_F(FreeSpinsMachineJourney, CrazysReelKeepsItsSymbolsForAPlayerWhoComesBackToTheSecondChance)
{
    enterRich("Crazy");
    beginSpin("respin");
    // Leaves as soon as the first result is there, before the second chance has been played.
    framesUntil([] { return room()->gameState() == SlotGameState::SpinningResultArrived; });
    std::string kept = dealt().substr(0, dealt().find('|'));
    press("Backspace", kAlt);
    waitForLobby();
    requestRoom("Crazy");
    waitForRoom();
    // Waits until the second reel turns for the second chance. The first reel must show its kept
    // symbols at this moment already, not only when all reels have stopped.
    framesUntil([] { return reels()->getReel(1)->status() == ReelSpinningStatus::SpinStarted; });
    wait(300);
    picture("back to a second chance");
    EXPECT_TRUE(shownOn(reels()).starts_with(kept)) << shownOn(reels()) << " instead of " << kept;
    waitUntilAtRest();
    expectTheServersGrid();
}

TEST_F(FreeSpinsMachineJourney, CrazysSideReelsShowTheCatsAgainAfterTheFreeSpins)
{
    enterRich("Crazy");
    beginSpin("freeSpins");
    // An array of twenty losses, so that the free spins bring no wins or features of their own.
    game.player["prepared"] = Json(20, "loss");
    playFreeSpins("Crazy");
    waitUntilAtRest();
    picture("Crazy after its free spins");
    for (Text side : {"sideReel0", "sideReel1"})
        EXPECT_EQ(MachineRoom::stageClip(side)->currentHashFrameLabel(), "#Stop_Cat");
}

TEST_F(FreeSpinsMachineJourney, LargeSymbolsTakePartInWins)
{
    enterRich("VezirUV");
    for (std::string key : {"Kites", "Buffalo", "Fish", "Gladiator", "DiamondStrikeDeluxe"}) {
        enter(key);
        closePopups();
        auto wins = [&] {
            auto result = room()->currentRoomState()->getCurrentSpinResult();
            return std::ranges::any_of(result->getPayoutWinningSymbols()->items(), [&](auto& cell) {
                return key != "Gladiator" || result->getSymbolAt(cell->reel, cell->line).view().starts_with("H1.T");
            });
        };
        // Repeats the feature until it takes part in a win. For Gladiator a winning cell must
        // belong to the large symbol H1.T, for the other machines any winning cell will do. The
        // number of spins is not limited.
        do {
            waitUntilAtRest();
            spin("feature");
        } while (!wins());
        expectTheServersGrid();
        waitUntilAtRest();
        pictures(key + " wins with its feature", 8, 700);
        if (key == "Gladiator")
            EXPECT_TRUE(lightsUpWhole("H1.T"));
    }
    // Refers to the last result of the loop, which comes from DiamondStrikeDeluxe. This machine
    // must therefore stay at the end of the list.
    EXPECT_THAT(dealt(), testing::ContainsRegex("ZED_[0-9]+_Wild"));
}

TEST_F(FreeSpinsMachineJourney, KitesMovesItsGiantSymbolsInOnePiece)
{
    enterRich("Kites");
    auto shown = [](int reel) { return as<ReelView>(reels()->getReel(reel))->getVisibleSymbols(); };
    double bottom = reelsManager()->getSymbolLocation(0, 3).y;
    int giants = 0;
    for (int spins = 0; spins < 10; ++spins) {
        server.behave({{"what", "roomFacade.performSpin"}, {"how", "answerHeld"}});
        beginSpin("loss");
        wait(500);
        // The result arrives when a giant begins to appear, so that it is still visible when the first reels stop. That
        // can take longer than the client waits before it repeats the request.
        allowError("RPC TIMEOUT");
        // Waits for a symbol wider than one reel whose lowest line has just become the top symbol
        // of the third reel. The reels move downwards, so this is the beginning of its appearance.
        framesUntil([&] {
            auto top = reels()->getReel(2)->topSymbol()->symbolId;
            return top->getMatrixWidth() > 1 && top->isLastLineCell();
        });
        // Delays the answer by 0 frames in the first spin and by 9 in the last, so the reels stop
        // at different positions of the giant.
        clock->advanceFrames(spins);
        server.behave({{"what", "roomFacade.performSpin"}, {"how", "well"}});
        // Checks each frame until the reels stand. A visible part that is not on its symbol's
        // first reel needs a part of the same symbol on the reel to its left, at the same height.
        // The loop also ends at the first failure, which the assertion below then reports with the
        // number of the spin.
        framesUntil([&] {
            for (int reel = 2; reel <= 3; ++reel)
                for (auto part : shown(reel))
                    if (!part->symbolId->isFirstReel() && part->y() < bottom) {
                        ++giants;
                        EXPECT_TRUE(std::ranges::any_of(shown(reel - 1)->items(), [&](auto& left) {
                            return left->symbolId->matrixRootSymbol() == part->symbolId->matrixRootSymbol()
                                && std::abs(left->y() - part->y()) < 0.01;
                        }));
                    }
            return !doReelsTurn() || testing::Test::HasFailure();
        });
        ASSERT_FALSE(HasFailure()) << "in spin " << spins;
        waitUntilAtRest();
    }
    // Without this, the test would pass even if no giant had been visible and nothing had been
    // compared.
    EXPECT_GT(giants, 0);
}

TEST_F(FreeSpinsMachineJourney, BuffalosZoneIsOnlyAnimatedIfItTakesPartInAWin)
{
    enterRich("Buffalo");
    std::set<bool> seen;
    // Spins until the zone has been seen both in a win and beside one. There is no limit, so the
    // feature has to lead to both cases.
    while (seen.size() < 2) {
        spin("feature");
        auto data = BuffaloMatrixZoneData::getData();
        auto paying = room()->currentRoomState()->getCurrentSpinResult()->getPayoutWinningSymbols();
        // The zone takes part if at least one of the paying cells lies in it.
        bool wins = std::ranges::any_of(paying->items(), [&](auto& cell) { return data->contains(cell); });
        auto zone = reelsManager()->getReelSymbol(data->reelSymbolLocation)->content();
        EXPECT_TRUE(as<RaraClip>(zone)->getChildByName("herd"));
        wait(1200);
        // While the zone is animated, its symbol on the reels is transparent. Without a win in the
        // zone it must stay opaque.
        EXPECT_EQ(zone->alpha(), wins ? 0 : 1);
        // The insertion only succeeds the first time a case occurs, so each case is pictured once.
        if (seen.insert(wins).second)
            pictures(wins ? "Buffalo's zone in a win" : "Buffalo's zone beside a win", 8, 1500);
        waitUntilAtRest();
    }
}

TEST_F(FreeSpinsMachineJourney, FishsLoopEndsWithAnEarlyStartOfTheFreeSpins)
{
    enterRich("Fish");
    wait(6000);
    // The music of the free spins only starts after the sound of the transition. So use a long sound for the
    // transition.
    auto player = SlotSoundPlayer::instance();
    player->putSound("FreeSpinsTransition", player->getSound("GameBackground")->linkageName());
    heard({});
    beginSpin("freeSpins");
    playFreeSpins("Fish");
    // The filter finds parts of roles, so "FreeSpinsEnd" also finds "FreeSpinsEndPopup". It
    // includes "Introduction", which is missing from the expected list: no such sound may be
    // heard.
    EXPECT_EQ(heard({"FreeSpinsTransition", "StartPopupClick", "FreeSpinsBackground", "FreeSpinsEnd", "Introduction"}),
        "FreeSpinsTransition FreeSpinsStartPopupClick FreeSpinsBackground FreeSpinsEndPopup");
}

TEST_F(FreeSpinsMachineJourney, FishsIntroductionEndsEvenIfItsTransitionFails)
{
    enterRich("Fish");
    expectError("out of order");
    auto transition = make<TaskSequence>();
    transition->appendMethod([] { throw Error("out of order"); });
    // Makes the handler use a transition that throws when it runs. The tap must still lead to the
    // first free spin and remove the button.
    answer("FreeSpinsHandler.getPlayFreeSpinsTransitionTask", transition);
    beginSpin("freeSpins");
    tap("startButton");
    waitUntil("a free spin", [&] { return freeSpinsPlayed("Fish") > 0; });
    EXPECT_FALSE(sees("startButton"));
}

TEST_F(FreeSpinsMachineJourney, AClickDuringABigWinBringsTheMusicOfTheFreeSpinsBack)
{
    enterRich("Fire");
    beginSpin("freeSpins");
    game.player["prepared"] = {"Big", "loss"};
    waitUntil("the big win", [&] { return tapWhatAsksForIt(), sees("bigWin"); });
    wait(1000);
    auto music = SlotSoundPlayer::instance()->getSound("FreeSpinsBackground");
    // Muted and not stopped: the channel remains, and the tap that ends the big win has to restore
    // its volume.
    EXPECT_EQ(music->soundChannel()->volume(), 0);
    tap("_spinButton");
    wait(500);
    EXPECT_EQ(music->soundChannel()->volume(), music->volume());
}

TEST_F(FreeSpinsMachineJourney, ScriptsFindEachMachinesHooksUnderTheirOwnNames)
{
    enterRich("Buffalo");
    std::vector<std::string> heard;
    auto listener = make<Record>();
    for (auto* name : {"FreeSpinsHandlerPandaDeluxe.onSpinStarted", "FreeSpinsHandlerBuffalo.onSpinStarted",
             "FreeSpinsHandlerBuffalo.getPreIntroductionTasks", "ReelsManagerBuffalo.createPreStopTask",
             "ReelsManagerFish.createPreStopTask"})
        aspects::signalOf(name, true)->add(listener, [&heard, name] {
            // The hooks fire in several spins, but only the first call of each is noted. The
            // comparison is between texts, as the list holds strings.
            if (std::ranges::count(heard, name) == 0)
                heard.push_back(name);
        });
    beginSpin("freeSpins");
    playFreeSpins("Buffalo");
    endCallbacks(listener.get());
    // In Buffalo's free spins the handler answers to the name with PandaDeluxe, while the reels
    // use the machine's own name. The names with FreeSpinsHandlerBuffalo must stay silent, as must
    // those of Fish.
    EXPECT_THAT(
        heard, ElementsAre("ReelsManagerBuffalo.createPreStopTask", "FreeSpinsHandlerPandaDeluxe.onSpinStarted"));
}

TEST_F(FreeSpinsMachineJourney, DerbysRacerContinuesAfterThePlayerWasAway)
{
    enterRich("Derby");
    beginSpin("freeSpins");
    waitFor("startButton");
    wait(600);
    picture("the winner of the Derby");
    tap("startButton");
    // The start button was already tapped, so the free spins go on without further taps.
    waitUntil("two free spins",
        [&] { return game.player["rooms"]["Derby"]["state"]["freeSpinsData"]["totalSpinsPlayed"] == 2; });
    startAgain();
    enter("Derby");
    playFreeSpins("Derby");
}

TEST_F(FreeSpinsMachineJourney, ARoomWhoseStateCannotBeUsedLeadsBackToTheLobby)
{
    expectError("Unknown SymbolId: Ghost");
    start();
    // A saved state with five reels of three symbols that do not exist, and below it three free
    // spins that would have to be continued.
    game.player["rooms"]["Fish"] = {{"memory", Json::object()},
        {"state",
            sample::wire("95",
                {{"spinData",
                    sample::wire("61",
                        {{"spinResult",
                            sample::wire(
                                "135", {{"resultReels", std::vector(5, std::vector<std::string>(3, "Ghost"))}})}})}})}};
    game.player["rooms"]["Fish"]["state"]["freeSpinsData"] =
        sample::wire("Vme0", {{"spinsRemaining", 3}, {"totalSpinsPlayed", 0}, {"winSoFar", 0}});
    // Only asks for the room, because the room does not open. The error is closed with its button,
    // and the lobby must follow.
    requestRoom("Fish");
    tap("closeButton");
    waitForLobby();
}

TEST_F(FreeSpinsMachineJourney, AStateThatLacksARequiredKeyLeadsBackToTheLobby)
{
    expectError("JSON Parse Error");
    allowError("");
    start();
    // This state has a type but no fields, so it already fails when it is parsed, before any
    // symbol is looked up.
    game.player["rooms"]["Fish"] = {{"memory", Json::object()}, {"state", sample::wire("zltK")}};
    requestRoom("Fish");
    tap("closeButton");
    waitForLobby();
}

TEST_F(FreeSpinsMachineJourney, DerbyPlaysTheFreeSpinsOfAnUnknownRacer)
{
    expectError("Symbol without ReelSymbol definition: Ghost");
    enterRich("Derby");
    beginSpin("freeSpins");
    waitFor("startButton");
    // Changes the saved state before the new session reads it. An unknown racer is reported as an
    // error, but the free spins must be played to their end nevertheless.
    game.player["rooms"]["Derby"]["state"]["freeSpinsData"]["racerSymbol"] = "Ghost";
    startAgain();
    enter("Derby");
    playFreeSpins("Derby");
}

TEST_F(FreeSpinsMachineJourney, ASymbolThatTheMachineCannotDrawLeadsBackToTheLobby)
{
    expectError("Symbol without ReelSymbol definition: H5");
    enterRich("Buffalo");
    beginSpin("freeSpins");
    waitFor("startButton");
    // Replaces the second symbol of the first reel in the saved result. Unlike the unknown racer,
    // a cell of the grid that cannot be drawn keeps the room from opening.
    game.player["rooms"]["Buffalo"]["state"]["spinData"]["spinResult"]["resultReels"][0][1] = "H5";
    startAgain();
    requestRoom("Buffalo");
    tap("closeButton");
    waitForLobby();
}

TEST_F(FreeSpinsMachineJourney, ScriptsMakeAMachinesTasksWithTheirArguments)
{
    enterRich("Buffalo");
    spin("Low");
    // Scripts know classes by their full names and pass arguments as a list of values. The new
    // object must be usable as a task.
    auto& showcase = Class::named("com.orvanta.client.v00.ui.slot.rooms.buffalo.BuffaloSymbolsShowcaseTask");
    Value arguments[] = {reelsManager(), SlotMachinePm::instance};
    EXPECT_TRUE(as<ITask>(showcase.newInstance(arguments)));
    waitUntilAtRest();
}

TEST_F(FreeSpinsMachineJourney, LeavingARoomDuringItsIntroductionEndsItsSounds)
{
    enterRich("VezirUV");
    for (auto [key, after] : {std::pair{"Fish", 500}, {"Derby", 300}, {"Crazy", 300}, {"Kites", 500}, {"Fire", 500}}) {
        enter(key);
        closePopups();
        wait(6000);
        // Fetched before leaving, so that the list holds the sounds of this machine and not those
        // of the room that follows.
        auto sounds = SlotSoundPlayer::instance()->getSounds();
        beginSpin("freeSpins");
        waitUntil("the free spins", [] { return SlotView::currentView() == SlotView::FreeSpins; });
        // The delay begins with the change to the free spins, so the room is left in the middle of
        // the introduction. Sounds that would only start later are caught by the ten seconds of
        // waiting below.
        wait(after);
        requestRoom("VezirUV");
        waitForRoom();
        wait(10'000);
        for (auto sound : sounds)
            EXPECT_FALSE(sound->isPlaying()) << key << " " << sound->role.str();
    }
    checksBalance = false;
}
