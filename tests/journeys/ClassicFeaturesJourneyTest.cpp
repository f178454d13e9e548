// Tests the features that only one of the classic machines has, such as dynamite, sticky wilds or gifts.

#include "tests/journeys/SlotJourney.h"

#include "GameSignals.h"
#include "common/sound/GameSoundMixer.h"
#include "common/sound/GameSoundMixerSource.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/SpinResultFeatures.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/load/RemoteAsset.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotValidationHelper.h"
#include "v00/ui/slot/rooms/dadurazado/DaduRazadoMachine.h"
#include "v00/ui/slot/rooms/vevizoze3da/Vevizoze3DAMachine.h"
#include "v00/ui/slot/rooms/vuzedivaza/VuzedivazaMachine.h"
#include "v00/ui/slot/rooms/zavuvuze/ZavuvUzeMachine.h"

namespace {

// Plays the special features of single machines, mostly with exact grids that the sample server is
// told to deal, and compares the reels, sounds, balance and requests with them. A test settles at
// a machine, which starts the game and remembers the key that the helpers for the bet and the
// stored spin depend on. It may then queue results, one for each spin or respin, and hook into
// named steps of the client to count them, change their data or make them fail. Hooks and queued
// results must be in place before the spin that they are for.
struct ClassicFeatures : SlotJourney {
    // A grid is written row by row from the top, with commas between the reels, while dealt()
    // gives it reel by reel. "X,X,W3 X,L1,X X,X,X" is therefore dealt as "X X X | X L1 X | W3 X
    // X".
    static constexpr const char *kWinLabel = "_messageArea/winAmountLabel", *kJackpot = "L3,L3,L3 L3,L3,L3 L3,L3,L3";

    // Enters a machine, and waits until all packages of the room have been loaded.
    void settleAt(const std::string& key)
    {
        // The helpers below look up the stored spin by this key, so it must be set before they are
        // used.
        machine = key;
        sitDown(key, "classic-features");
        // Results that the scene has prepared would otherwise be dealt before those of the test.
        game.player["prepared"].clear();
        wait(7000);
    }
    // This replaces the results that are still queued. They are dealt in order, and a respin takes
    // one too.
    void prepare(std::vector<std::string> wishes) { game.player["prepared"] = wishes; }
    void leaveAtOnce()
    {
        // Unlike leave(), this is used while a spin or its presentation may still be going on.
        press("Backspace", kAlt);
        waitForLobby();
    }
    // A reference into the server's record, so it shows the state after the latest answer, even if
    // the client hasn't presented that yet.
    sample::Json& spinData() { return game.player["rooms"][machine]["state"]["spinData"]; }
    double bet() { return spinData()["totalBet"]; }
    template <class Room> static Ref<Room> machineRoom() { return as<Room>(MechanicRoom::instance); }

    std::string machine;
};

} // namespace

// ---- Dynamite ----

TEST_F(ClassicFeatures, DynamiteIsCollectedUntilItExplodesAndBringsARespin)
{
    settleAt("Vevizoze3DA");
    auto sticks = [] { return machineRoom<Vevizoze3DARoom>()->dynamiteView->collected(); };
    spin("W3,X,X W2,X,W1 X,X,X");
    wait(1500);
    // Each wild adds one stick whatever its number is: W3, W2 and W1 make three.
    EXPECT_EQ(sticks(), 3);
    picture("three sticks of dynamite");
    // The count has to survive a new visit to the room.
    leave();
    enter(machine);
    EXPECT_EQ(sticks(), 3);

    // At first, the large explosion hasn't been loaded yet, so a smaller one is shown.
    for (auto* blast : {"DynamiteBlast", "DynamiteMiniGame"}) {
        int spins = server.timesAsked("roomFacade.performSpin");
        beginSpin("X,X,X W3,L1,W2 X,X,X");
        waitFor(blast, 6000);
        pictures(blast, 6, 130);
        // One request is for the spin that explodes and one for its respin.
        waitUntil("the respin", [&] { return server.timesAsked("roomFacade.performSpin") == spins + 2; });
        waitUntilAtRest();
        EXPECT_EQ(sticks(), 0);
        // The wild in the middle of the first reel is still there in the result of the respin.
        EXPECT_NE(dealt().find("X W3 X"), std::string::npos);
        EXPECT_FALSE(canTap("doubleUpButton"));
        // This gives the large explosion time to load, so that the second round can show it.
        wait(7000);
    }

    // If the number of sticks is invalid, they are lost, but the machine still works.
    spin("X,X,X W3,X,X X,X,X");
    leave();
    // The stored value is changed while the player is outside, because the room reads it when it
    // is entered.
    game.player["rooms"][machine]["state"]["properties"][0]["value"] = "many";
    enter(machine);
    EXPECT_EQ(sticks(), 0);
    spin("loss");
}

TEST_F(ClassicFeatures, TheLargeExplosionIsOnlyLoadedFromTheGamesFiles)
{
    start("classic-features");
    waitForLobby();
    Text path;
    // The hook puts the current path into the login response just before the room derives its late
    // packages from it.
    on("SlotRoomManagerVevizoze3DA.getRoomPostLoadPakUrls",
        [&](Ref<AspectJoinPoint>) { room()->roomLoginResponse()->properties->first()->value = path; });
    int count = 0;
    // The second item of the hook's data is the list of packages to be loaded.
    on("SlotRoomManagerBase.getLazyLoadingPakUrls.after",
        [&](Ref<AspectJoinPoint> point) { count = point->data().as<Array>()[1].as<RemoteAssets>()->size(); });
    expectError("no path among the assets");
    for (auto* outside : {"../secret.starpak", "https://elsewhere.example/a.starpak", "/etc/a.starpak"}) {
        path = outside;
        enter("Vevizoze3DA");
        wait(7000);
        // The count is reset in each round, so a round in which the list isn't built gives 0 and
        // fails.
        EXPECT_EQ(std::exchange(count, 0), 2) << outside;
        leave();
    }
}

TEST_F(ClassicFeatures, AFeatureThatCannotBeShownLosesNoJackpotOrLevel)
{
    settleAt("Vevizoze3DA");
    on("SlotRoomManagerBase.onSpinResultArrived", [](Ref<AspectJoinPoint>) {
        auto result = room()->currentRoomState()->getCurrentSpinResult();
        // A location that is null makes the presentation of the dynamite fail.
        result->getGenericSpinResultFeature("Dynamite")->symbolLocations->push(nullptr);
    });
    // These two steps fail as well, so the level-up has to be created although the steps around it
    // threw errors.
    for (auto* hook : {"SpinHandlerBase.addGameFeaturesTasks", "SpinHandlerBase.createMatchBoosterTask"})
        on(hook, [](Ref<AspectJoinPoint>) { throw Error("a script's fault"); });
    int levels = 0;
    on("RegularSpinHandlerBase.createLevelUpTask", [&](Ref<AspectJoinPoint>) { ++levels; });
    allowError("null");
    allowError("a script's fault");
    spin("X,X,X W1,L1,X X,X,X");
    waitUntilAtRest();
    EXPECT_EQ(levels, 1);
}

// ---- Sticky wilds ----

TEST_F(ClassicFeatures, WildsStickThroughRespinsOnStripsOfTheirOwn)
{
    settleAt("ZavuvUze");
    // The first two results bring a wild each, the third one wins with them, and the last is for
    // the next ordinary spin.
    prepare({"X,X,X W2,L1,X X,X,X", "X,X,W3 X,L1,X X,X,X", "X,X,X X,L1,L1 X,X,X", "loss"});
    beginSpin();
    // There is one wild after the first result and two after the second. Each time, the respin
    // must already use the "Feature" strips.
    for (size_t held : {1, 2}) {
        waitUntil("a sticky wild", [&] { return findAll("stickyWild").size() == held; });
        EXPECT_EQ(reels()->currentReelStripeName(), "Feature");
        pictures("a wild sticks " + std::to_string(held), 8, 200);
    }
    waitUntilAtRest();
    // The third result itself has no wilds. W2 was kept from the first and W3 from the second, and
    // both have replaced what was dealt at their places.
    EXPECT_EQ(dealt(), "X W2 X | X L1 X | W3 L1 X");
    EXPECT_EQ(heard({"StickyWild"}), "StickyWild StickyWild");
    picture("a win with sticky wilds");

    beginSpin();
    // The wilds must be gone as soon as the next spin begins, not when its result arrives.
    EXPECT_FALSE(sees("stickyWild"));
    EXPECT_NE(reels()->currentReelStripeName(), "Feature");
    waitUntilAtRest();
}

TEST_F(ClassicFeatures, StickyWildsRemainAndTheirRespinIsPlayedAfterARestart)
{
    settleAt("ZavuvUze");
    // The first result has two wilds, and the second is for the respin, which the player doesn't
    // wait for.
    prepare({"X,X,X W2,L1,W3 X,X,X", "X,X,X X,H1,X X,X,X"});
    spin();
    leaveAtOnce();
    // This forgets the sounds so far, so that the check below hears only those after the return.
    heard({});
    // The respin must also work if the room has no "Feature" strips after the restart.
    on("SlotRoomManager.initializeRoom.after",
        [](Ref<AspectJoinPoint>) { room()->setReelStripes("Feature", nullptr); });
    requestRoom(machine);
    waitUntil("the wilds", [&] { return findAll("stickyWild").size() == 2; });
    waitUntilAtRest();
    EXPECT_EQ(dealt(), "X W2 X | X H1 X | X W3 X");
    // The wilds are restored without the sound of sticking, since they stuck before the player
    // left.
    EXPECT_EQ(heard({"StickyWild"}), "");
    EXPECT_FALSE(machineRoom<ZavuvUzeRoom>()->stickyManager->isFirstSpinAfterLogin);
}

TEST_F(ClassicFeatures, WildsThatStuckInAFreeSpinAreGoneAfterIt)
{
    settleAt("ZavuvUze");
    game.player["giftOfFreeSpins"] = 1;
    // The results are for the spin that brings the gift, for the free spin with its wild, and for
    // the respin of that wild.
    prepare({"loss", "X,X,X W2,L1,X X,X,X", "loss"});
    beginSpin();
    tap("startButton");
    waitFor("stickyWild", 20'000);
    tap("closeButton");
    waitUntil("the main game", [] { return !room()->currentRoomState()->freeSpinsData; });
    wait(300);
    // The reels must show the stored result of the main game again, without wilds from the free
    // spin.
    EXPECT_EQ(shownOn(reels()), dealt());
    EXPECT_FALSE(sees("stickyWild"));
    waitUntilAtRest();
}

TEST_F(ClassicFeatures, TheReelsCanBeStoppedWhileAWildIsStillAnimated)
{
    settleAt("ZavuvUze");
    prepare({"X,X,X W2,L1,X X,X,X", "X,X,X X,H1,L2 X,X,X"});
    beginSpin();
    waitFor("stickyWild", 20'000);
    // Single frames are counted here, because the tap has to come shortly after the result has
    // arrived, while the wild is still moving.
    framesUntil([] { return room()->gameState() == SlotGameState::SpinningResultArrived; });
    clock->advanceFrames(4);
    heard({});
    tap("_spinButton");
    waitUntilAtRest();
    // The sound of a quick stop is played once, not once for each reel.
    EXPECT_EQ(heard({"ReelsStopOnQuickStop"}), "ReelsStopOnQuickStop");
    EXPECT_EQ(shownOn(reels()), dealt());
}

// ---- Thunder and music ----

TEST_F(ClassicFeatures, TheThunderOfABigWinEndsWithADoubleUp)
{
    settleAt("ZavidER");
    spin("Big");
    waitFor("thunderLayer");
    tap("doubleUpButton");
    tap("collectButton");
    waitUntilGone("thunderLayer", 3000);
}

TEST_F(ClassicFeatures, TheMusicOfFreeSpinsPlaysAloneAndComesBackAfterAPause)
{
    for (std::string key : {"VezirUV", "ZavidER"}) {
        SCOPED_TRACE(key);
        settleAt(key);
        // This can be null for a machine without such music, which is why the check during the
        // free spins tests it first.
        auto ofMainGame = SlotSoundPlayer::instance()->getSound("GameBackground");
        game.player["giftOfFreeSpins"] = 3;
        prepare({"Medium", "loss", "Medium", "loss"});
        beginSpin();
        tap("startButton");
        waitUntil("a free spin", [&] { return sounds("FreeSpinsBackground") && doReelsTurn(); });
        // A pause and its end must name the same source. The double up stands for anything that
        // interrupts the music.
        GameSoundMixer::instance()->requestPause(GameSoundMixerSource::DoubleUp);
        EXPECT_FALSE(sounds("FreeSpinsBackground"));
        GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::DoubleUp);
        EXPECT_TRUE(sounds("FreeSpinsBackground"));
        waitUntil("the total win of the free spins", [&] {
            // This is checked on every poll, so the main music may not sound even briefly during
            // the free spins.
            EXPECT_FALSE(ofMainGame && ofMainGame->isPlaying());
            return canTap("closeButton");
        });
        tap("closeButton");
        waitUntil("the main game", [] { return room()->isMainGameStateIdle(); });
        waitUntilAtRest();
        // The remaining checks are about the music of the main game, and are made for ZavidER
        // alone.
        if (key != "ZavidER")
            continue;
        waitUntil("the music of the main game", [&] { return ofMainGame->isPlaying(); }, 10'000);
        GameSoundMixer::instance()->requestPause(GameSoundMixerSource::DoubleUp);
        EXPECT_FALSE(ofMainGame->isPlaying());
        GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::DoubleUp);
        EXPECT_TRUE(ofMainGame->isPlaying());
    }
}

// ---- Mysteries, twins and a multiplier ----

TEST_F(ClassicFeatures, MysteriesAreSolvedOnlyByAWin)
{
    settleAt("Zurezevur");
    spin("MYS,X,X MYS,X,X X,X,MYS");
    wait(2000);
    // This spin wins nothing, so the mysteries stay as they were dealt, even after two seconds.
    EXPECT_EQ(shownOn(reels()), "MYS MYS X | X X X | X X MYS");
    spin("feature");
    waitUntilAtRest();
    EXPECT_EQ(shownOn(reels()), "H2 H2 X | X H2 H1 | H3 H2 H2");
    waitFor("MysteryGlitter", 20'000);
    spin("loss");
    // The symbols that replaced the mysteries must not remain on the reels after the next spin.
    EXPECT_EQ(shownOn(reels()), dealt());

    // Add a reel to the result, which the game must ignore.
    on("SlotRoomManagerBase.onSpinResultArrived", [](Ref<AspectJoinPoint>) {
        auto result = room()->currentRoomState()->getCurrentSpinResult();
        result->resultReels->push(result->resultReels[0]->copy());
    });
    spin("feature");
    waitFor("MysteryGlitter", 20'000);
}

TEST_F(ClassicFeatures, TwinsAreMarkedAndHighlightedWhenTheScattersPay)
{
    settleAt("VazaruRereded");
    spin("feature");
    wait(300);
    EXPECT_EQ(findAll("DoubleWin").size(), 3u);
    // There may be more indicators than wins, since a twin can be marked without being part of the
    // win.
    EXPECT_GE(findAll("doubleIndicator").size(), 3u);
    EXPECT_TRUE(sees("_reelsFrameView/dimmer"));
    spin("L1,L1,L1 X,X,X H1,X,S1");
    wait(300);
    EXPECT_FALSE(sees("DoubleWin"));
    beginSpin("loss");
    // The dimmer has to go when the spin begins, so this is checked before the reels come to rest.
    EXPECT_FALSE(sees("_reelsFrameView/dimmer"));
    waitUntilAtRest();
}

TEST_F(ClassicFeatures, TheMiddleWildShowsItsMultiplierAndIsAnimatedWithTheWin)
{
    settleAt("Deduv");
    int dimmerSteps = 0;
    on("RegularSpinHandlerRurud.showDimmer", [&](Ref<AspectJoinPoint>) { ++dimmerSteps; });
    spin("feature");
    waitUntil("the win", [&] { return dimmerSteps == 1; });
    wait(200);
    EXPECT_EQ(textOf("wildImage"), "x5");
    EXPECT_EQ(as<RaraClip>(find("wildImage"))->currentHashFrameLabel(), "#Win");
    // The step that shows the dimmer has run, but on this machine it must not dim the reels.
    EXPECT_FALSE(sees("_reelsFrameView/dimmer"));
    waitUntilAtRest();
    // Here the wild is on the first reel, so it takes part in the line without showing a
    // multiplier.
    spin("X,X,X W1,L3,L3 X,X,X");
    wait(1000);
    EXPECT_FALSE(sees("wildImage"));
    waitUntilAtRest();
}

TEST_F(ClassicFeatures, EachHasAPayTableEvenWhereItsArtIsNamedOtherwise)
{
    for (std::string key : {"Zurezevur", "Deduv", "ZavuvUze", "DaduRazado"}) {
        settleAt(key);
        turn([] { GameSignals::instance->showPayTableRequest->dispatch(); });
        for (int page = 0; !sees("lineNumberLabel"); ++page) {
            // The page with the line numbers ends the loop. If it never comes, the test fails
            // after six pages instead of running on.
            ASSERT_LT(page, 6) << key;
            waitFor("nextPageButton");
            wait(700);
            picture(key + " pays " + std::to_string(page));
            tap("nextPageButton");
        }
    }
}

TEST_F(ClassicFeatures, IncompleteResultsAndUnknownSymbolsDoNotPreventThePresentation)
{
    start("classic-features");
    waitForLobby();
    on("SlotRoomManagerBase.onSpinResultArrived", [](Ref<AspectJoinPoint>) {
        auto result = room()->currentRoomState()->getCurrentSpinResult();
        // The first reel gets an empty place, the second is one symbol short and the third has one
        // too many. The payouts name a symbol that the game doesn't know.
        result->resultReels[0]->items()[0] = nullptr;
        result->resultReels[1]->pop();
        result->resultReels[2]->push("H1");
        for (auto payout : result->getPayoutSpinResultFeatures())
            payout->payingSymbol = "Ghost";
    });
    for (std::string key : {"DaduRazado", "Vuzedivaza", "VazaruRereded"}) {
        SCOPED_TRACE(key);
        enter(key);
        spin("Low");
        EXPECT_EQ(shownOn(reels()), dealt());
        waitUntilAtRest();
        leave();
    }
}

// ---- The jackpot ----

TEST_F(ClassicFeatures, AJackpotIsAnnouncedThenShownAsTheWinAndCreditedOnce)
{
    settleAt("DaduRazado");
    // A script makes the game create the sequence for the win twice, and reads the payouts before that.
    on("RegularSpinHandler.checkSpinResult", [](Ref<AspectJoinPoint>) {
        room()->currentRoomState()->getCurrentSpinResult()->getPayoutSpinResultFeatures();
    });
    on("RegularSpinHandler.createCancellableTasks",
        [](Ref<AspectJoinPoint>) { RegularSpinHandlerBase::instance->callReflected("createWinTaskSequence", {}); });
    for (auto [grid, factor, sound] :
        {std::tuple{kJackpot, 15, "WinBig"}, {"L4,L4,L4 L4,L4,L4 L4,L4,L4", 8, "WinMediumPlus"}}) {
        double before = game.balance();
        spin(grid);
        waitFor("JackpotBanner");
        // The client already counts the whole win: with a factor of 15, the balance is 14 bets
        // higher, because one bet was paid. The shown balance has only lost the bet until the win
        // is presented.
        EXPECT_EQ(UserPm::instance->userBalanceModel(), before + (factor - 1) * bet());
        EXPECT_EQ(shownBalance(), before - bet());
        EXPECT_EQ(numberOf("JackpotBanner"), factor * bet());
        // While the jackpot is announced, no ordinary win sound may be heard.
        EXPECT_EQ(
            heard({"Sound_", "WinBig", "WinMedium"}), "Sound_ShowLedPanelIntro Sound_PlayerProgressiveJackpotWin");
        waitUntilGone("JackpotBanner");
        pictures(std::string("a jackpot as ") + sound, 12, 700);
        waitUntilAtRest();
        // The sound is expected once, although the sequence for the win was created twice.
        EXPECT_EQ(heard({"WinBig", "WinMedium"}), sound);
        EXPECT_EQ(numberOf(kWinLabel), factor * bet());
        auto payouts = room()->currentRoomState()->getCurrentSpinResult()->getPayoutSpinResultFeatures();
        ASSERT_EQ(payouts->size(), 1);
        // The jackpot is a single payout that belongs to no bet line.
        EXPECT_EQ(payouts[0]->betLineNumber, -1);
        EXPECT_TRUE(std::ranges::all_of(
            reelsManager()->getReelSymbols()->items(), [](auto& symbol) { return symbol->numChildren() == 0; }));
    }
}

TEST_F(ClassicFeatures, AJackpotAndALineWinReachTheBalanceTogether)
{
    settleAt("DaduRazado");
    double before = game.balance();
    spin("M1,M1,M1 M1,M1,M1 M1,M1,M1");
    waitUntilAtRest();
    // The bet has already been deducted, so the jackpot and the lines together must pay more than
    // 81 bets.
    EXPECT_GT(shownBalance(), before + 80 * bet());
}

TEST_F(ClassicFeatures, LeavingOrSpinningAgainKeepsTheJackpot)
{
    settleAt("DaduRazado");
    int polls = 0;
    on("RegularSpinHandlerDaduRazado.pollForWinStarting", [&](Ref<AspectJoinPoint>) { ++polls; });
    spin(kJackpot);
    waitFor("JackpotBanner");
    beginSpin("loss");
    EXPECT_FALSE(sees("JackpotBanner"));
    // The handler polls while the jackpot is presented. Resetting the count here allows the check
    // that the loss after it causes no polls.
    EXPECT_GT(std::exchange(polls, 0), 10);
    waitUntilAtRest();
    EXPECT_EQ(polls, 0);

    beginSpin(kJackpot);
    // The answer has arrived, but the jackpot hasn't been presented when the player leaves. The
    // client's balance must still match the server's.
    framesUntil([] { return room()->gameState() == SlotGameState::SpinningResultArrived; });
    leaveAtOnce();
    EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());
    waitUntilAtRest();
}

TEST_F(ClassicFeatures, AJackpotWhoseAnswerComesAfterThePlayerHasLeftIsPaidOnce)
{
    settleAt("DaduRazado");
    double before = game.balance();
    // The delay makes the answer arrive when the player is back in the lobby.
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "late"}, {"ms", 1500}});
    beginSpin(kJackpot);
    leaveAtOnce();
    waitUntilAtRest(10'000);
    // The jackpot pays 15 bets and the spin costs one. If it were credited twice, the gain would
    // be 29 bets.
    EXPECT_EQ(shownBalance(), before + 14 * bet());
}

TEST_F(ClassicFeatures, DevelopersAreToldOfARewardThatTheMachineDoesNotPresent)
{
    settleAt("DaduRazado");
    auto names = SlotRoomManagerDaduRazado::REWARD_NAMES();
    EXPECT_TRUE(FireJackpotValidationHelper::validate(DaduRazadoFireJackpotHelper::PROGRAM_NAME, names));
    // With the last name removed, the program has a reward that the list lacks, and the log must
    // name it.
    names->pop();
    allowError("does not present");
    turn(
        [&] { EXPECT_FALSE(FireJackpotValidationHelper::validate(DaduRazadoFireJackpotHelper::PROGRAM_NAME, names)); });
    EXPECT_GT(logged("VORI_DAVIVO_JACKPOT: VORI_DAVIVO_REWARD_L4"), 0);
}

TEST_F(ClassicFeatures, AWinWithoutARewardOrItsPresenterStillEnds)
{
    settleAt("DaduRazado");
    // The field is cleared before the helper is destroyed, so that the room can't reach a
    // destroyed object through it.
    turn([] { std::exchange(machineRoom<DaduRazadoRoom>()->twinFireJackpotHelper, nullptr)->destroy(); });
    // The loss is now treated as a win without any reward. The check of its result still has to
    // end, and exactly once.
    answer("RegularSpinHandlerDaduRazado.isWinSpin", true);
    int ended = 0;
    room()->signals()->spinResultCheckEnded()->add(self, [&] { ++ended; });
    spin("loss");
    wait(200);
    EXPECT_EQ(ended, 1);
    spin(kJackpot);
    waitFor("bigWin", 1500);
    waitUntilAtRest();
}

// ---- Gifts ----

TEST_F(ClassicFeatures, EachReelWithAGiftHasOneSoundEvenAfterAQuickStop)
{
    settleAt("Vuzedivaza");
    // The first reel has two gifts, the second none and the third one, so two gift sounds are
    // expected and not three.
    const char* grid = "Gift,L1,L2 Gift,H2,M1 L2,L3,Gift";
    spin(grid);
    EXPECT_EQ(heard({"Stopping", "Gift"}), "GiftReelStop StoppingReel0 StoppingReel1 GiftReelStop StoppingReel2");
    waitUntilAtRest();
    spinAndStopQuickly(grid);
    // After a quick stop, one sound replaces those of the three reels, but the two gift sounds
    // remain.
    EXPECT_EQ(heard({"Stopping", "OnQuickStop", "Gift"}), "GiftReelStop ReelsStopOnQuickStop GiftReelStop");
    waitUntilAtRest();

    spin("Mega");
    waitFor("BigGift");
    EXPECT_EQ(numberOf(kWinLabel), spinData()["winSoFar"]);
    EXPECT_EQ(as<RaraClip>(find("frameAnimation"))->currentHashFrameLabel(), "#BigWin");
    waitUntilAtRest();
    // The big gift takes the place of the ordinary win sounds.
    EXPECT_EQ(heard({"Win"}), "");
}

TEST_F(ClassicFeatures, TheGiftBoxDoesNothingOutsideItsRoom)
{
    start("classic-features");
    waitForLobby();
    // The object can be requested before any room exists, and stopping its animations must then
    // have no effect.
    auto early = VuzedivazaRoom::instance();
    turn(&VuzedivazaRoom::stopFrameAnimations);
    enter("Vuzedivaza");
    // This reads the static field directly. Entering the room has to fill the object that exists
    // already instead of making another.
    EXPECT_EQ(VuzedivazaRoom::record().getStatic("instance").toObject(), early);
    EXPECT_TRUE(early->imageCache && early->reelsWinDimmer && early->frameAnimationManager);
    leave();
    auto bare = VuzedivazaRoom::instance();
    // Leaving the room discards the object, so the next request makes a new one without the parts
    // that come from a room.
    EXPECT_NE(bare, early);
    EXPECT_TRUE(bare->tournamentStarted && !bare->imageCache && !bare->frameAnimationManager);
}
