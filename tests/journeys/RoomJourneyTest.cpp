/*
 * Plays visits to slot rooms through a running client and a sample server: entering, spinning,
 * contests, failures at bad moments, and the return to the lobby. The fixture adds named hooks
 * into the client's own steps, with which a test records the order of those steps, replaces their
 * data, halts them or makes them fail. Most tests start the game, install hooks, enter a room,
 * act, and then compare what the player sees with what the server holds. Hooks and login changes
 * must be in place before the entry they are meant for, since they act while the room is being
 * built. What a room leaves in global state is checked after the return to the lobby.
 */
#include "data/slot/SpinResultFeatures.h"
#include "tests/client/starpak/ui/ClipFixture.h"
#include "tests/journeys/Journey.h"

#include "MatchSignals.h"
#include "common/geom/Dimension.h"
#include "common/gui/StageOrientation.h"
#include "common/sound/GameSoundMixer.h"
#include "common/tasks/AbstractTask.h"
#include "data/lobby/Room.h"
#include "data/slot/SpinResponse.h"
#include "data/user/Economy.h"
#include "gameBase/RoomContextBase.h"
#include "gpu/AvailabilityLevel.h"
#include "pm/LobbyPm.h"
#include "starpak/definition/RaraPakMediaState.h"
#include "ui/application/ApplicationGameView.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/bonusGames/BonusGameComponentHolder.h"
#include "v00/ui/slot/bonusGames/BonusGameHandler.h"
#include "v00/ui/slot/bonusGames/IBonusGameMediator.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/matches/SlotRoomMatchPm.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ScriptingUtils.h"
#include "data/dynamiccontent/XpPromotion.h"
#include "data/lobby/DemoHook.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/matches/MatchData.h"
#include "data/slot/SlotMachineDemoHook.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinRequest.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "gpu/GpuMemoryEstimationManager.h"
#include "pm/MatchTrackingPm.h"
#include "pm/NewTotalBetManager.h"
#include "pm/UserPm.h"
#include "pm/XpPromotionPm.h"
#include "sample/server/slots/Machine.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starclip/commands/EventCommands.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ErrorPopup.h"
#include "ui/application/layout2/LayoutComponent.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/rooms/RoomLoadingStatus.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "ui/rooms/load/RemoteAsset.h"
#include "ui/topbar/ITopBarView.h"
#include "v00/ui/application/MobileSlotRoomLayoutTestHelper.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/application/SlotSideDummyLayoutComponent.h"
#include "v00/ui/common/RoomAssetLoadingHelper.h"
#include "v00/ui/common/RoomManagerBase.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomContextBase.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomManagerBase.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/betleaderboard/SlotRoomBetLeaderboardPm.h"
#include "v00/ui/slot/controls/SlotControlPanel.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/tutorial/RoomTutorialManager.h"
#include "v00/ui/slot/utils/SlotSharedSignal.h"

#include <gmock/gmock.h>

using sample::Json;
using testing::ElementsAre;
using View = ApplicationGameView;

namespace {

// The server call that plays a spin. The same name is used to count requests, to make the server
// misbehave, and to play a spin directly on the sample game.
constexpr auto kSpin = "roomFacade.performSpin";
// Delaying or spoiling this package holds a room in the phase after its login, when its manager is
// loading assets.
constexpr auto kMainPackage = "veziruv-main.starpak";

// Reads the global instance anew at each call, so it follows the player from room to room. It is
// null when there is no room, which some waits rely on as a condition.
Ref<ISlotRoomManager> room() { return SlotRoomManager::instance; }

// Needs a room with a game state. Both are gone once the room is destroyed, so this must not be
// called from the lobby.
Text state() { return room()->gameState()->name(); }

struct RoomJourney : Journey {
    void startInLobby(const std::string& scene = "")
    {
        start(scene);
        waitForLobby();
    }
    // The listener gets the join point of the named step. Through it a test can halt the step,
    // change its arguments or replace its result, and an exception thrown by the listener appears
    // in the client's own flow at that step.
    void hook(const Text& name, std::function<void(Ref<AspectJoinPoint>)> listener)
    {
        ScriptingUtils::subscribe(name, {clock, [listener](Value point) { listener(point.as<AspectJoinPoint>()); }});
    }
    // The step is still announced to its listeners, but its own body doesn't run.
    void halt(const Text& name)
    {
        hook(name, [](auto point) { point->setHaltExecution(true); });
    }
    // Changes the answer to the room login before any model gets it.
    void changeLogin(std::function<void(Ref<SlotRoomLoginResponse>)> change)
    {
        // Only the next login is changed. A test that enters several rooms has to call this again
        // before each entry that needs the change.
        GameSignals::instance->loadingRoom->addOnce(
            clock, [change](Ref<Object> login) { change(as<SlotRoomLoginResponse>(login)); });
    }
    // Records how the room is entered, its states, and the end of the tasks at the entry.
    void watchEntry()
    {
        // The names of the paths complete the names of the steps, so "FreeSpins" listens to
        // onEnterRoomWithFreeSpins. A path is recorded as the client takes it, before "greeted".
        for (std::string path : {"Tournament", "AceTournament", "MatchState", "FreeSpins", "BonusGame", "RegularSpin"})
            hook("SlotRoomManagerBase.onEnterRoomWith" + path, [this, path](auto) { steps.push_back(path); });
        // The signals belong to one room, so listeners can't be added from the lobby. This step
        // runs while a room is built, and the hook adds them to each new room.
        hook("SlotRoomManagerBase.installSignals", [this](auto) {
            room()->signals()->roomEnterTasksCompleted()->add(clock, [this] { steps.push_back("greeted"); });
            // Stores the state that the room has when the signal arrives. Passing through Idle
            // between two other states is therefore recorded too.
            room()->signals()->gameStateChanged()->add(clock, [this] { states.push_back(state().str()); });
        });
    }
    // Checks the global traces of a room: the managers, the model, the current view, the symbols,
    // the sounds and the skin packages. Call it when the room has been destroyed, as it doesn't
    // wait for anything.
    void expectNothingOfARoom()
    {
        EXPECT_FALSE(SharedRoomManager::instance);
        EXPECT_FALSE(SlotRoomManager::instance);
        EXPECT_FALSE(SlotMachinePm::instance);
        EXPECT_FALSE(OrvantaCommons::computeCenterReelsLocation);
        EXPECT_FALSE(SlotView::currentView());
        // The symbols of a machine are registered by name in a global table, which must be emptied
        // for the next machine.
        EXPECT_FALSE(SymbolId::findByName("H1"));
        EXPECT_TRUE(SlotSoundPlayer::instance()->getSounds()->isEmpty());
        // A package that is loaded after the room was left stays in the library, but without its pictures and sounds.
        for (auto name : RaraPakLibrary::getAllLibraryNames())
            if (name.contains("/slot-skins/veziruv/"))
                EXPECT_EQ(RaraPakLibrary::getLibraryMediaState(name), RaraPakMediaState::AvailableToRAM.ref())
                    << name.view();
    }
    void closeErrorPopup()
    {
        waitUntil("the error popup", [] { return ErrorPopup::isOpen(); });
        closePopups();
    }
    // The loop doesn't stop at the first match, so the latest request that contains the text wins.
    // Without a match the result is a default Json, in which a search for a substring then fails.
    Json lastAsked(const std::string& call)
    {
        Json found;
        for (auto& entry : server.asked())
            if (entry.dump().find(call) != std::string::npos)
                found = entry;
        return found;
    }

    // Both lists grow across visits. Tests that enter more than one room clear them before a visit
    // whose steps they compare exactly.
    std::vector<std::string> steps, states;
};

} // namespace

// ---- From the lobby to a machine and back ----

static Ref<MatchData> runningMatch()
{
    auto match = make<MatchData>();
    match->matchId = 41;
    match->matchUserResult = MatchUserResult::MatchNotEnded;
    auto player = make<MatchUserData>();
    player->spinRemaining = 20;
    // Both entries are the same object. That is enough for a match with two participants, but a
    // change to one of them would show in the other.
    match->matchUserDataList = make<List<Ref<MatchUserData>>>(std::vector{player, player});
    return match;
}

TEST_F(RoomJourney, ThePlayerEntersAMachineWinsAndReturnsToTheLobby)
{
    startInLobby();
    // Must come before the room is requested, because the hooks only notice steps that happen
    // after they are installed.
    watchEntry();
    double before = shownBalance();
    tap("room_VezirUV");
    pictures("room the way in", 12, 250);
    waitForRoom();
    wait(1000);
    picture("room entered");
    EXPECT_TRUE(SharedRoomManager::record().ref()->callReflected("isActive", {}).toBoolean())
        << "scripts can ask for this";

    // The model exists only while a room is open, so the bet can't be read before the entry.
    double bet = SlotMachinePm::instance->totalBet();
    beginSpin("MediumPlus");
    wait(700);
    picture("room spinning");
    // The bet is taken from the shown balance when the spin starts, while the win is added later.
    EXPECT_EQ(shownBalance(), before - bet) << "the win is not seen before the reels stop";
    waitUntil("the win", [] { return state() == "DisplayingWin"; });
    auto result = room()->currentRoomState()->getCurrentSpinResult();
    // The reels must have stopped on the symbols that the server sent, not on symbols chosen for
    // the animation.
    EXPECT_EQ(room()->getVisibleReels()->toString(), result->resultReels->toString());
    wait(1200);
    picture("room a win is counted");
    // The win is being counted up at this moment. The shown balance therefore lies strictly
    // between the balance without the win and the server's balance, which contains the whole win
    // already.
    EXPECT_GT(shownBalance(), before - bet);
    EXPECT_LT(shownBalance(), game.balance());
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), before - bet + result->winAmount);

    spin("loss");
    // Two spins were played, yet each step appears once: the path and the greeting belong to the
    // entry, not to a spin.
    EXPECT_THAT(steps, ElementsAre("RegularSpin", "greeted"));
    // The first spin goes from its result through Idle to DisplayingWin and back to Idle. The
    // second one is a loss and ends at the first Idle after its result.
    EXPECT_THAT(states,
        ElementsAre("Idle", "Spinning", "SpinningResultArrived", "Idle", "DisplayingWin", "Idle", "Spinning",
            "SpinningResultArrived", "Idle"));
    leave();
    picture("room left");
    EXPECT_TRUE(canTap("room_VezirUV"));
    // The logout request reports the spins of this visit, the win and the loss.
    EXPECT_THAT(lastAsked("exitRoom").dump(), testing::HasSubstr("Spins Played: 2"));
    expectNothingOfARoom();
}

TEST_F(RoomJourney, ThePlayerGoesFromRoomToRoomAndLeavesWithAltBackspace)
{
    start();
    enter("VezirUV");
    // Neither a login with this room id nor Backspace without Alt may take the player out of the
    // open room.
    turn([] { SharedRoomManager::loginToRoom(987654); });
    press("Backspace");
    wait(1000);
    ASSERT_EQ(room()->roomUniqueName(), "VezirUV");

    // Set by hand as if the player had come to a VIP room. The next entry has to reset it, because
    // the object that holds it outlives the room.
    SharedSlotRoomVars::instance()->vipRoom = true;
    // Entered straight from the other room, without a return to the lobby in between.
    enter("Fish");
    EXPECT_EQ(room()->roomUniqueName(), "Fish");
    EXPECT_FALSE(SharedSlotRoomVars::instance()->vipRoom) << "the setting of the last room is reset";
    spin("loss");
    press("Backspace", kAlt);
    waitForLobby();
    expectNothingOfARoom();
}

// ---- When the player enters a room ----

TEST_F(RoomJourney, AContestIsEnteredByItsOwnPathAndCostsNothing)
{
    // Each entry pairs the path that is expected in the recorded steps with the preparation that
    // leads to it. The preparations run inside the loop, just before the room is entered.
    const std::pair<const char*, std::function<void()>> contests[] = {
        {"Tournament",
            [&] {
                // The contest is joined on the server first, and the id from its answer tells the
                // room which contest it belongs to.
                SharedSlotRoomVars::instance()->tournamentId =
                    game.call("orvixTournamentFacade.joinTournament", {{"tournamentDefinitionId", 2}})["tournamentId"];
            }},
        {"AceTournament",
            [&] {
                game.player["aceTournament"]["waitSeconds"] = 0;
                game.call("aceTournamentFacade.joinTournament", {{"joinBet", 1000}, {"freeEntry", true}});
                SharedSlotRoomVars::instance()->aceTournamentDefinitionId = 7;
            }},
        {"MatchState",
            [&] {
                // A match isn't announced by a shared variable like the other two contests. The
                // client learns of it from the room state in the login.
                changeLogin([](auto login) {
                    auto match = login->roomState->roomStateMatch = make<RoomStateMatch>();
                    match->matchData = runningMatch();
                });
            }},
    };
    startInLobby();
    watchEntry();
    allowError("no package has com.orvanta.");
    for (auto& [path, prepare] : contests) {
        SCOPED_TRACE(path);
        // The match comes last in the list, so the halt is installed only after the other two
        // contests have been entered with their assets.
        if (path == std::string("MatchState")) {
            allowError("There is no such match");
            halt("SlotRoomManagerBase.appendAssets");
        }
        steps.clear();
        prepare();
        enter("VezirUV");
        wait(5000);
        // The wait before this is long enough to notice a greeting. None may follow, since a
        // contest skips what a regular entry ends with.
        EXPECT_THAT(steps, ElementsAre(path));
        EXPECT_EQ(SlotView::currentView(), SlotView::Main.ref());

        // Without an answer, the server can't correct the balance or the score. What is compared
        // below is thus what the client does by itself at the start of a spin.
        server.behave({{"what", kSpin}, {"how", "never"}});
        double balance = UserPm::instance->userBalanceModel(), score = UserPm::instance->userScore();
        beginSpin();
        // In a regular spin the bet is gone from the model at this point and experience has been
        // added. In a contest neither may change.
        EXPECT_EQ(UserPm::instance->userBalanceModel(), balance);
        EXPECT_EQ(UserPm::instance->userScore(), score);
        press("Backspace", kAlt);
        waitForLobby();
        expectNothingOfARoom();
    }
    EXPECT_FALSE(MatchTrackingPm::instance->isMatchCurrentlyRunning());
}

TEST_F(RoomJourney, NewFreeSpinsStartWithTheirSpinAndOthersContinue)
{
    for (std::string scene : {"free-spins-won", "free-spins-begun"}) {
        SCOPED_TRACE(scene);
        // The fixture's lists survive the restart at the next line, so the second scene would
        // otherwise see the steps of the first.
        steps.clear(), states.clear();
        startInLobby(scene);
        watchEntry();
        // Read before the entry, because free spins that were just won can send a spin while the
        // room is opening.
        int spins = server.timesAsked(kSpin);
        enter("Fish");
        EXPECT_THAT(steps, ElementsAre("FreeSpins", "greeted"));
        // The bet of 2000 comes with the free spins. The player's own bet is 1000, and it must be
        // back after the room is left, which the end of the loop checks.
        EXPECT_EQ(SlotMachinePm::instance->totalBet(), 2000);
        if (scene == "free-spins-won")
            EXPECT_THAT(states, ElementsAre("Idle", "Spinning", "SpinningResultArrived"));
        // A room entered for the main game gets this package about five seconds after loading.
        // Here it must be present as soon as the room is open.
        EXPECT_TRUE(RaraPakLibrary::containsLibrary(room()->getPakWithPath("sounds2")))
            << "all packages are loaded at once";

        // The condition also acts: it taps the start button whenever there is one to tap. The
        // button may appear late or not at all, so a single tap before the wait wouldn't do.
        waitUntil("a free spin", [&] {
            if (auto place = placeToTap("startButton"))
                tapAt(*place);
            return server.timesAsked(kSpin) > spins;
        });
        EXPECT_EQ(SlotView::currentView(), SlotView::FreeSpins.ref());
        picture("room back in " + scene);
        press("Backspace", kAlt);
        waitForLobby();
        expectNothingOfARoom();
        EXPECT_EQ(NewTotalBetManager::instance->totalBet(), 1000);
    }
}

// The login is marked as if the free spins had been won in a mini game. The room then opens in
// free spins without replaying the spin that led to them, and plays just the spins that were
// given.
TEST_F(RoomJourney, FreeSpinsFromAMiniGameStartWithoutASpin)
{
    startInLobby();
    watchEntry();
    for (std::string key : {"Fish", "VezirUV"}) {
        SCOPED_TRACE(key);
        states.clear();
        // Three outcomes for three spins: the direct call below uses one, and the two free spins
        // use the others.
        game.player.update({{"giftOfFreeSpins", 2}, {"prepared", {"loss", "win", "loss"}}});
        game.call(kSpin, {{"roomId", game.machine(key).roomId}, {"totalBet", 2000}});
        changeLogin([](auto login) {
            auto mark = make<GenericSpinResultFeature>();
            mark->name = "FreeSpinsMiniGameFeature";
            login->roomState->spinData->spinResult->spinResultFeatures->push(mark);
        });
        // Taken after the direct call and before the entry, so the difference at the end counts
        // only what the client sends.
        int spins = server.timesAsked(kSpin);
        enter(key);
        EXPECT_EQ(SlotView::currentView(), SlotView::FreeSpins.ref());
        waitUntilAtRest();
        // The summary board has to be closed before the main game returns. The board is tapped
        // from within the condition, as it isn't known when it appears.
        waitUntil("the main game", [&] {
            if (auto place = placeToTap("board/closeButton"))
                tapAt(*place);
            return SlotView::currentView() == SlotView::Main;
        });
        waitUntilAtRest();
        // Two given free spins make two requests. A third one would mean that the room had started
        // with a spin of its own.
        EXPECT_EQ(server.timesAsked(kSpin), spins + 2);
        EXPECT_EQ(std::ranges::count(states, "Spinning"), 2);
        EXPECT_EQ(shownBalance(), game.balance());
        leave();
    }
}

// A room state that claims to have an unfinished bonus game. The room only needs an object here,
// so the state returns itself instead of building a real game.
class StateWithBonusGame : public RoomState {
    CLASS()
public:
    Ref<Object> getBonusGame() override { return this; }
};

// This bonus game never ends.
class WatchedBonusGame : public AbstractTask, public virtual IBonusGameMediator {
    CLASS()
public:
    // Static, because the room's context creates the object from its type and the test never holds
    // it. The count isn't reset, so the expected value of 1 relies on one entry in the process.
    static inline int restored = 0;
    void restoreState() override { ++restored; }
    void onSpinEndedWithBonus() override {}
    void setup(Ref<Container>) override {}
    void dispose() override {}
    double winAmount() override { return 0; }

protected:
    // Does nothing and never reports completion, so the room stays in the bonus game until the
    // player leaves.
    void executeImpl(Ref<ExecutionContext>) override {}
};

TEST_F(RoomJourney, ABonusGameThatIsNotOverGoesOn)
{
    startInLobby();
    watchEntry();
    // The types must be added while the context of the room is being created, before its objects
    // are built from the list.
    SlotRoomContextBase::createContextBeansSignal()->add(clock, [](Ref<SlotRoomContextBase> context) {
        for (auto* type :
            {&BonusGameComponentHolder::record(), &BonusGameHandler::record(), &WatchedBonusGame::record()})
            context->addContextClass(type->ref());
    });
    // The whole room state is exchanged, and only the user and the swappable reels are carried
    // over. Anything else the room reads from it has its default value.
    changeLogin([](auto login) {
        auto state = make<StateWithBonusGame>();
        state->user = login->roomState->user;
        state->roomStateSwappableReelsData = login->roomState->roomStateSwappableReelsData;
        login->roomState = state;
    });
    enter("VezirUV");
    EXPECT_THAT(steps, ElementsAre("BonusGame", "greeted"));
    wait(2000);
    EXPECT_EQ(WatchedBonusGame::restored, 1);
    EXPECT_EQ(SlotView::currentView(), SlotView::BonusGame.ref());
    leave();
    expectNothingOfARoom();
}

// A respin that was owed when the player left starts during the entry, without a tap. It costs
// nothing, so an empty balance must not hold it back.
TEST_F(RoomJourney, APendingRespinIsPlayedAtOnceEvenWithoutCoins)
{
    startInLobby();
    // Played directly on the game to leave a state behind in the room. The server doesn't count
    // this call, which is why a single request is expected at the end.
    game.call(kSpin, {{"roomId", game.machine("VezirUV").roomId}, {"totalBet", 1000}});
    game.player["rooms"]["VezirUV"]["state"]["spinData"]["respinRequired"] = true;
    game.player["user"]["balance"] = 0;
    game.player["prepared"] = Json::array({"loss"});
    enter("VezirUV");
    // The respin is under way as soon as the room is open.
    EXPECT_NE(state(), "Idle");
    waitUntilAtRest();
    EXPECT_EQ(server.timesAsked(kSpin), 1);
    EXPECT_EQ(shownBalance(), 0);
    EXPECT_TRUE(room()->isMainGameStateIdle());
}

TEST_F(RoomJourney, WhatTheServerSchedulesForARoomIsShownThereOnly)
{
    startInLobby("room-news");
    watchEntry();
    enter("VezirUV");
    waitFor("'machine of the week");
    wait(1000);
    picture("room news");
    // The news popup holds up the tasks at the entry. "greeted" is recorded only after the popup
    // has been closed.
    EXPECT_THAT(steps, ElementsAre("RegularSpin"));
    closePopups();
    EXPECT_THAT(steps, ElementsAre("RegularSpin", "greeted"));
    EXPECT_TRUE(sees("weekBadge"));
    picture("room with a badge");
    // The badge is laid out anew for an upright screen, and its left edge must not end up outside.
    resize(720, 1280);
    wait(500);
    picture("upright room with a badge");
    EXPECT_GE(boundsOf(find("weekBadge")).x, 0);

    // The second room is entered while the first still shows its badge, so this also covers the
    // removal of the badge.
    enter("Fish");
    wait(1000);
    EXPECT_FALSE(sees("'machine of the week"));
    EXPECT_FALSE(sees("weekBadge"));
}

TEST_F(RoomJourney, AMachinesIntroDisablesTheControlsUntilItEnds)
{
    startInLobby();
    watchEntry();
    // No machine of the sample has an intro. So this clip takes the place of the main stage while the intro is
    // prepared.
    ClipSteps timeline = emptyFrames(1);
    timeline.push_back(frameLabel("#GameIntro"));
    // One empty frame, the label, 120 empty frames and then the "complete" event. The intro is
    // thus still playing at the check after 1000 ms and has ended at the check 3000 ms later.
    std::ranges::copy(emptyFrames(120), std::back_inserter(timeline));
    timeline.push_back(frameCommand(make<DispatchEventCommand>("complete")));
    timeline.push_back(showFrame());
    PackageWriter writer;
    writer.add(clipOf(timeline, "Intro"));
    auto pak = readWhole(writer);
    // Set by hand, since this package comes straight from the writer and not through the steps of
    // a download.
    pak->setMediaState(RaraPakMediaState::InRAM);
    // Shared by the three hooks below. It is set from the moment the intro is added until the
    // challenges are added, and only in that span does it stand in for the main stage.
    Ref<RaraClip> intro;
    hook("SlotRoomManagerBase.addGameIntro",
        [&](auto) { room()->getRoomContainer()->addChild(intro = pak->createRaraClipInstance("Intro")); });
    // The steps after the intro may fail.
    expectError("no challenges today");
    // Ends the substitution first and then fails. If it threw before clearing the variable, the
    // room would go on taking the intro for its main stage.
    hook("SlotRoomManagerBase.addChallenges", [&](auto) {
        intro = nullptr;
        throw Error("no challenges today");
    });
    hook("SlotRoomManagerBase.getMainStageClip", [&](auto point) {
        if (intro)
            point->setReplacedData(intro);
    });

    enter("VezirUV");
    wait(1000);
    // The entry waits for the end of the intro, so the button is disabled and nobody has been
    // greeted yet.
    EXPECT_FALSE(room()->slotMainStage()->spinButton()->enabled());
    EXPECT_THAT(steps, ElementsAre("RegularSpin"));
    wait(3000);
    EXPECT_THAT(steps, ElementsAre("RegularSpin", "greeted"));
    spin("loss");
    leave();

    // With a respin pending, the greeting is there as soon as the room is open. The intro that
    // held up the first visit doesn't delay the respin.
    steps.clear();
    game.player["rooms"]["VezirUV"]["state"]["spinData"]["respinRequired"] = true;
    game.player["prepared"] = Json::array({"loss"});
    enter("VezirUV");
    EXPECT_THAT(steps, ElementsAre("RegularSpin", "greeted"));
    waitUntilAtRest();
}

// A match can begin and end without the player leaving the room. Afterwards the room must play
// regular spins again.
TEST_F(RoomJourney, AMatchStartsAndEndsInTheOpenRoom)
{
    start();
    enter("VezirUV");
    allowError("no package has com.orvanta.");
    // The server doesn't know this match, and the result popup asks for it.
    allowError("There is no such match.");
    for (std::string step : {"performOnMatchStarting", "performOnMatchCompleted"})
        hook("SlotRoomManagerBase." + step, [this, step](auto) { steps.push_back(step); });
    turn([] { MatchSignals::instance->matchStarting->dispatch(runningMatch()); });
    EXPECT_TRUE(ContestHelper::isContestActive());
    wait(3000);
    turn([] { SlotRoomMatchPm::instance->completeMatch(); });
    waitFor("'STILL PLAYING");
    // The result popup is closed with the back key of the device. The room must stay open, as the
    // spin below needs it.
    press("AC Back");
    EXPECT_THAT(steps, ElementsAre("performOnMatchStarting", "performOnMatchCompleted"));
    wait(3000);
    spin("win");

    // The automatic spins are set but not started, which is enough to see that the popup switches
    // them off.
    SlotMachinePm::instance->setAutoSpinsLeft(5);
    // The matching popupHidden is never sent here. The sounds therefore stay paused, and leaving
    // the room has to let them play again.
    turn([] { MatchSignals::instance->popupShown->dispatch(); });
    EXPECT_FALSE(SlotMachinePm::instance->isAutoSpinActive());
    EXPECT_EQ(GameSoundMixer::instance()->currentState(), GameSoundsState::Pause.ref());
    leave();
    EXPECT_EQ(GameSoundMixer::instance()->currentState(), GameSoundsState::Play.ref());
}

TEST_F(RoomJourney, AMatchesPopupDoesNotInterruptASpin)
{
    start();
    enter("Gladiator");
    // Adds a second to the tasks of the result that can't be cancelled. This gives the first
    // popup, 800 ms later, a presentation to fall into.
    hook("RegularSpinHandler.createNonCancellableTasks",
        [](auto point) { point->data().template as<AbstractTaskAggregator>()->appendDelay(1000); });
    // Opens and closes the popup with nothing in between. That is the shortest interruption, and
    // the spin must neither stop nor be continued twice.
    auto openAndCloseAfter = [&](int milliseconds) {
        wait(milliseconds);
        turn([] { MatchSignals::instance->popupShown->dispatch(); });
        turn([] { MatchSignals::instance->popupHidden->dispatch(); });
    };
    game.player["giftOfRespins"] = 1;
    spin("Medium");
    // The outcome for the respin, which is the second request awaited below.
    game.player["prepared"] = {"loss"};
    // The popup opens and closes twice: while a feature is presented, and while the win is shown before the respin.
    openAndCloseAfter(800);
    openAndCloseAfter(800);
    waitUntil("the respin", [&] { return server.timesAsked(kSpin) == 2; });
    waitUntil("the controls", [] { return room()->slotMainStage()->spinButton()->enabled(); });
    waitUntilAtRest();

    spin("Big");
    openAndCloseAfter(2500);
    // The popup comes while a big win is being shown. The state is Idle right after it, but the
    // shown balance gets another second to reach the server's.
    EXPECT_EQ(state(), "Idle");
    wait(1000);
    EXPECT_EQ(shownBalance(), game.balance());
    // The reels are darkened while a win is presented, and an interrupted presentation must still
    // remove that.
    EXPECT_FALSE(room()->slotReelsManager()->reelsFrameView()->getDimmer()->visible());
}

// ---- Leaving at a bad moment ----

TEST_F(RoomJourney, ARoomCanBeLeftAtAnyMomentOfItsLoading)
{
    startInLobby();
    // Two moments of loading: with a late login the manager exists but has no assets to load yet,
    // and with a late package it is loading them.
    for (auto* late : {"roomFacade.loginToRoom", kMainPackage}) {
        SCOPED_TRACE(late);
        int told = 0;
        // Kept in a variable because remove() needs the same function that was added. Otherwise
        // the first round's listener would still count in the second.
        Function<void()> count{clock, [&] { ++told; }};
        GameSignals::instance->destroyRoom->add(count);
        // The delay of 4000 ms outlasts the 1000 ms before the player goes back, and the 6000 ms
        // afterwards outlast the delay. The late answer therefore arrives when the room is gone,
        // and must not bring any of it back.
        server.behave({{"what", late}, {"how", "late"}, {"ms", 4000}});
        requestRoom("VezirUV");
        waitUntil("the room's manager", [] { return bool(room()); });
        wait(1000);
        auto manager = as<RoomManagerBase>(room());
        bool loadsPackages = manager->loadingStatus() == RoomLoadingStatus::LoadingAssets;
        EXPECT_EQ(loadsPackages, late == std::string(kMainPackage));
        turn(&BackToLobbyHelper::goBackWithDefaultTask);
        wait(6000);
        waitForLobby();
        expectNothingOfARoom();
        // The signal is sent once if the player goes back during the login, and not at all if the
        // packages were already loading.
        EXPECT_EQ(told, loadsPackages ? 0 : 1);
        GameSignals::instance->destroyRoom->remove(count);
    }
    enter("VezirUV");
    spin();
}

TEST_F(RoomJourney, CancellingARoomResumesTheLobbysMusic)
{
    startInLobby();
    // Gives the lobby's music time to start, so that there is something to compare with.
    wait(6000);
    int music = soundsPlaying();
    server.behave({{"what", "roomFacade.loginToRoom"}, {"how", "late"}, {"ms", 4000}});
    requestRoom("VezirUV");
    wait(500);
    turn(&BackToLobbyHelper::goBackWithDefaultTask);
    waitForLobby();
    wait(6000);
    // Without this check, the comparison below would also hold if no sound had ever played.
    EXPECT_GT(music, 0);
    EXPECT_EQ(soundsPlaying(), music);
}

TEST_F(RoomJourney, ARoomCanBeLeftAtAnyMomentOfASpinAndNoWinIsLost)
{
    startInLobby();
    // The delays reach from the tap on the button to the time after the win has been shown.
    for (double after : {0, 300, 900, 1300, 1700, 2000, 2500, 4000, 7000}) {
        SCOPED_TRACE(after);
        enter("VezirUV");
        // The answer comes 500 ms late, so leaving after 0 or 300 ms happens before it arrives,
        // and the longer delays fall into the stop of the reels and the display of the win.
        server.behave({{"what", kSpin}, {"how", "late"}, {"ms", 500}});
        beginSpin("Big");
        wait(after);
        press("Backspace", kAlt);
        waitForLobby();
        expectNothingOfARoom();
        waitUntilAtRest(10'000);
    }
}

TEST_F(RoomJourney, TheGameCanRestartWhileARoomLoadsOrItsReelsTurn)
{
    startInLobby();
    for (bool isLoading : {true, false}) {
        if (isLoading) {
            server.behave({{"what", kMainPackage}, {"how", "late"}, {"ms", 3000}});
            requestRoom("VezirUV");
            // There is no manager at first, and then one without a response. The first half of the
            // condition keeps the second from reading through null.
            waitUntil("the answer to the room login", [&] { return room() && room()->roomLoginResponse(); });
        } else {
            enter("VezirUV");
            beginSpin("Big");
        }
        turn([] { ApplicationRestartHelper::requestRestart("a test"); });
        // Nothing is waited for in between: the restart must have torn down the room by the time
        // the turn ends.
        expectNothingOfARoom();
        waitForLobby();
        waitUntilAtRest();
    }
    enter("VezirUV");
    spin("win");
}

// Repeats the same visit and compares the living objects, the sounds and the GPU memory with those
// after the first visits. Each visit starts with the same score and balance, so no level-up or
// lack of coins adds popups to some visits only.
TEST_F(RoomJourney, VisitsLeaveNothingBehind)
{
    startInLobby();
    auto visit = [&] {
        // Prevent level-ups.
        game.player["user"]["score"] = UserPm::instance->userXpPreviousLevel()->scoreNeededToComplete + 1;
        game.player["user"]["balance"] = 250'000;
        enter("VezirUV");
        spin("Medium");
        wait(6000);
        leave();
        wait(3000);
        // A glint consists of several clips, which must not be counted.
        waitUntil("a moment without a glint", [&] { return !sees("glint0"); });
        livingObjects();
    };
    // The animations of the lobby add and remove objects. So look several times, and take the lowest number of each.
    auto leastOfEach = [&] {
        // A name that is missing from this first census starts at 0 in the loop, which is its true
        // minimum, because nothing of that name was alive at this time.
        auto least = Lives::census();
        for (int glances = 0; glances < 20; ++glances, wait(150))
            for (auto& [name, count] : Lives::census())
                least[name] = std::min(least[name], count);
        return least;
    };
    // The first three visits fill what is deliberately kept, such as packages in the library. Only
    // growth after them counts as something left behind.
    for (int i = 0; i < 3; ++i)
        visit();
    auto census = leastOfEach();
    int sounds = soundsLoaded();
    Text memory = GpuMemoryEstimationManager::getMemoryStatusMessage();

    // The counter goes on from 3, so the argument of runLength is the total number of visits. With
    // 8, five more are made here.
    for (int i = 3; i < runLength(8); ++i)
        visit();
    // Fewer objects than before are fine, more are not. The memory and the sounds below must match
    // exactly.
    for (auto& [name, count] : leastOfEach())
        EXPECT_LE(count, census[name]) << name;
    EXPECT_EQ(GpuMemoryEstimationManager::getMemoryStatusMessage(), memory);
    EXPECT_EQ(soundsLoaded(), sounds);
}

TEST_F(RoomJourney, AFailureWhileLeavingARoomDoesNotStopTheOtherSteps)
{
    start();
    enter("VezirUV");
    // Holds the manager beyond its life as the global instance, so that its fields can be examined
    // after the room has been left.
    auto manager = room();
    // Four steps of the destruction fail, from the first signal to the last callback. Each step
    // has to be guarded on its own, or the steps after the first failure would be skipped.
    manager->signals()->roomDestroying()->add(clock, [] { throw Error("a listener is stuck"); });
    hook("RegularSpinHandlerBase.stopSpinResultSequence", [](auto) { throw Error("the flow is stuck"); });
    hook("SlotRoomManagerBase.getRoomLogoutStatsString", [](auto) { throw Error("the count is stuck"); });
    hook("SlotRoomManagerBase.onRoomDestroyed", [](auto) { throw Error("the end is stuck"); });
    expectError("the end is stuck");
    expectError("the count is stuck");
    expectError("a listener is stuck");
    expectError("the flow is stuck");
    expectError("errors occurred during SRM destroy process");
    leave();
    expectNothingOfARoom();
    // However many steps fail, the summary is logged once for the room.
    EXPECT_EQ(logged("(with errors!)"), 1);
    EXPECT_TRUE(manager->duringDestroy());
    // The references are cleared although the steps around them threw. Code that still holds the
    // manager can tell from duringDestroy() that the room is gone.
    EXPECT_FALSE(manager->slotMainStage());
    EXPECT_FALSE(manager->gameState());
    EXPECT_FALSE(SlotRoomSignals::instance->spinRequest());
}

// Scripts can add such a component.
struct UnrulyComponent : LayoutComponent {
    // Fails as soon as the layout asks for its place, so the other components must be laid out
    // without it.
    Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { throw Error("it stands nowhere"); }
};

TEST_F(RoomJourney, ARoomOpensEvenIfAComponentCannotBeLaidOut)
{
    expectError("it stands nowhere");
    startInLobby();
    // The layout manager of the room exists at this step, and the first layout is still to come.
    hook("SlotRoomManagerBase.installSignals",
        [](auto) { RoomLayoutManager::instance->addLayoutComponent(make<UnrulyComponent>()); });
    enter("VezirUV");
    spin("win");
    waitUntilAtRest();
}

// ---- Rooms that can't be opened ----

TEST_F(RoomJourney, ARoomThatCannotBeLoadedLeadsToAPopupAndBack)
{
    startInLobby();
    allowError("");
    // A refused login and four kinds of damage to a package. The packages fail 99 times, so
    // repeated requests for them don't succeed either.
    const Json mishaps[] = {
        {{"what", "roomFacade.loginToRoom"}, {"how", "error"}, {"code", "FULL"}, {"message", "No seat."}},
        {{"what", kMainPackage}, {"how", "status"}, {"status", 404}, {"times", 99}},
        {{"what", kMainPackage}, {"how", "wrong"}, {"times", 99}},
        {{"what", kMainPackage}, {"how", "rubbish"}, {"times", 99}},
        {{"what", kMainPackage}, {"how", "cut"}, {"times", 99}},
    };
    for (auto& mishap : mishaps) {
        SCOPED_TRACE(mishap.dump());
        server.behave(mishap);
        requestRoom("VezirUV");
        // Three times the usual patience, since a package may be requested repeatedly before the
        // client gives up.
        waitUntil("the error popup", [] { return ErrorPopup::isOpen(); }, 3 * kPatience);
        wait(1000);
        picture("room can't be loaded");
        closePopups();
        waitForLobby();
        expectNothingOfARoom();
        // Ends the mishap. What is left of its 99 failures would otherwise spoil the next round or
        // the entry at the end.
        server.behave({{"what", mishap["what"]}, {"how", "well"}});
    }
    EXPECT_THAT(lastAsked("logClientError").dump(), testing::HasSubstr("#ROOM_LOGIN_FAILED#_room=VezirUV, error="));
    enter("VezirUV");
    spin();
}

TEST_F(RoomJourney, RoomsCanBeEnteredAfterARestartWhileTheErrorOfARoomCloses)
{
    device = kDesktop;
    startInLobby();
    allowError("");
    server.behave({{"what", "roomFacade.loginToRoom"}, {"how", "error"}});
    requestRoom("VezirUV");
    waitUntil("the error popup", [] { return ErrorPopup::isOpen(); });
    wait(1000);
    // The popup is still closing when the game restarts.
    press("Escape");
    // Shorter than the closing of the popup, so the restart falls into its animation.
    wait(100);
    turn([] { ApplicationRestartHelper::requestRestart("a test"); });
    waitForLobby();
    enter("VezirUV");
    leave();
}

TEST_F(RoomJourney, ARoomThatCannotBeBuiltLeadsToAPopupAndBack)
{
    startInLobby();
    allowError("");
    expectError("the art is at fault"), expectError("but found null");
    auto fail = [] { throw Error("the art is at fault"); };
    // Builds a listener that sets one member of the object at the join point to null by
    // reflection. The room's own code then fails when it uses the member.
    auto without = [](const char* member) {
        return
            [member](Ref<AspectJoinPoint> point) { point->data().toObject()->setReflectedProperty(member, nullptr); };
    };
    // Listeners at these steps make the room's own code fail.
    const struct {
        // A step to listen to and the harm to do there, with VezirUV as the machine unless an
        // entry names another. The harm is either direct or a listener to a signal that the room
        // sends later.
        Text step;
        std::function<void(Ref<AspectJoinPoint>)> harm;
        const char* machine = "VezirUV";
    } faults[] = {
        {"addCommonAssets", [&](auto) { SlotRoomSignals::instance->addRoomFeatures()->addOnce(clock, fail); }},
        {"initAssetRoles", without("raraClipsNames")},
        {"initAssetRoles", without("raraClipsNames"), "Kites"},
        {"initWinRelated", [&](auto) { SlotRoomSignals::instance->roomInitProcess()->addOnce(clock, fail); }},
        {"onSlotRoomAddedToStage", without("slotPm")},
    };
    for (auto& [step, harm, machine] : faults) {
        SCOPED_TRACE(step.str() + " of " + machine);
        // Subscribed once, so a fault hits one room and is gone for the next entry in the list and
        // for the regular visit at the end.
        ScriptingUtils::subscribeOnce(
            "SlotRoomManagerBase." + step, {clock, [harm = harm](Ref<AspectJoinPoint> point) { harm(point); }});
        requestRoom(machine);
        closeErrorPopup();
        waitForLobby();
        expectNothingOfARoom();
    }
    // Rooms that were only half built must also be destroyed without a failing step.
    EXPECT_EQ(logged("(with errors!)"), 0);
    enter("VezirUV");
    spin();
}

TEST_F(RoomJourney, ARoomWithoutAManagerOrWithAPathForItsNameLeadsToAPopupAndBack)
{
    startInLobby();
    allowError("");
    // This is the lobby's own object for the room, so a changed name stays until it is put back.
    // The original is kept for the second half of the test, which needs a name that passes.
    auto machine = LobbyPm::instance->getRoomByUniqueName("VezirUV");
    Text assetName = machine->assetName;
    // A way out of the folder at the start, one in the middle, and a path with a drive and a
    // backslash.
    for (Text name : {"../fish", "fish/../veziruv", "c:\\fish"}) {
        machine->assetName = name;
        requestRoom("VezirUV");
        closeErrorPopup();
        waitForLobby();
        EXPECT_GT(logged("The asset name of a room can't be '" + name.str()), 0);
        expectNothingOfARoom();
    }
    machine->assetName = assetName;

    // Cuts the list of beans to two and replaces the last of them with one that has no name. The
    // context then can't find a roomManager, but it has already created some objects, which must
    // be removed again.
    hook("RoomContextBase.configureBuilder.beansCreated", [](auto point) {
        auto beans = point->data().template as<RoomContextBase>()->beans();
        beans->items().resize(2);
        beans->items().back() = make<RoomContextBean>("", make<SlotSharedSignal>());
    });
    requestRoom("VezirUV");
    waitUntil("the error popup", [] { return ErrorPopup::isOpen(); });
    EXPECT_GT(logged("roomManager"), 0);
    EXPECT_FALSE(SlotSharedSignal::instance) << "the half-built context is gone already";
    closePopups();
    waitForLobby();
    expectNothingOfARoom();
}

// ---- Spins whose answer goes wrong ----

TEST_F(RoomJourney, ABetIsChargedOnceOnABadNetwork)
{
    start();
    enter("VezirUV");
    allowError("");
    for (std::string how : {"late", "twice", "lost", "never", "rubbish"}) {
        SCOPED_TRACE(how);
        // Calculated anew in each round, because every round costs one bet. The spin is a loss, so
        // nothing is added to it.
        double expected = game.balance() - SlotMachinePm::instance->totalBet();
        // A spin without an answer must stay unanswered through the client's own repetitions,
        // hence the 99. The other mishaps happen once, so a repeated request gets through.
        server.behave({{"what", kSpin}, {"how", how}, {"ms", 4500}, {"times", how == "never" ? 99 : 1}});
        beginSpin("loss");
        if (how == "never") {
            waitUntil("the question", [&] { return canTap("retryButton"); });
            wait(1000);
            picture("room a spin without an answer");
            server.behave({{"what", kSpin}, {"how", "well"}});
        }
        // The question may appear more than once or not at all. The condition answers it each time
        // and ends when the room is idle again.
        waitUntil("the reels to stop", [&] {
            if (canTap("retryButton"))
                tap("retryButton");
            return state() == "Idle";
        });
        waitUntilAtRest();
        EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
        // The server and the screen must both have taken exactly one bet, even if the request was
        // sent again.
        EXPECT_EQ(game.balance(), expected);
        EXPECT_EQ(shownBalance(), expected);
    }
}

TEST_F(RoomJourney, ARefusedSpinReturnsTheBetAndShowsAnError)
{
    start();
    enter("VezirUV");
    allowError("The machine is closed");
    double balance = game.balance(), score = UserPm::instance->userScore();
    server.behave({{"what", kSpin}, {"how", "error"}, {"code", "CLOSED"}, {"message", "The machine is closed"}});
    // Starts with automatic spins, so that the refusal also has to switch them off. Otherwise the
    // next spin would run into the same error.
    turn([] {
        SlotMachinePm::instance->setAutoSpinsLeft(15);
        room()->signals()->spinRequest()->dispatch();
    });
    // The bet is taken from the model at the request, before the server has refused it. The checks
    // below show that it comes back, together with the score.
    EXPECT_LT(UserPm::instance->userBalanceModel(), balance);
    waitUntil("the error popup", [] { return ErrorPopup::isOpen(); });
    wait(1500);
    // Compared with a second look 500 ms later, which shows that the reels aren't still turning
    // behind the popup.
    auto shown = room()->getVisibleReels()->toString();
    picture("room a refused spin");
    wait(500);
    EXPECT_EQ(room()->getVisibleReels()->toString(), shown) << "the reels have stopped on the last result";
    EXPECT_EQ(state(), "Idle");
    EXPECT_EQ(shownBalance(), balance);
    EXPECT_EQ(UserPm::instance->userScore(), score);
    EXPECT_FALSE(SlotMachinePm::instance->isAutoSpinActive());

    // If the popup doesn't lead to the lobby, the player can continue.
    halt("BackToLobbyHelper.goBackWithDefaultTask");
    closePopups();
    spin("win");
    waitUntilAtRest();
}

TEST_F(RoomJourney, AScriptThatFailsAtTheAnswerDoesNotDisturbTheSpin)
{
    start();
    enter("VezirUV");
    expectError("out of order");
    // These hooks run for successful answers in general, and they fail before and during the
    // handling of an answer.
    for (auto* step : {"OrvixRPC.processResponse.before", "OrvixRPC.handleSuccessfulServerResponse"})
        hook(step, [](auto) { throw Error("out of order"); });
    spin("win");
    waitUntilAtRest();
}

TEST_F(RoomJourney, ASpinThatCannotBeSentReturnsTheBet)
{
    start();
    enter("VezirUV");
    expectError("SlotRoomBetLeaderboardPm");
    // Takes away a model that is needed to build the request, so the spin fails before anything is
    // sent. It is put back right after the dispatch, as later spins need it.
    auto leaderboards = std::exchange(SlotRoomBetLeaderboardPm::instance, nullptr);
    turn([] { room()->signals()->spinRequest()->dispatch(); });
    SlotRoomBetLeaderboardPm::instance = leaderboards;
    EXPECT_EQ(state(), "Idle");
    waitUntilAtRest();
    EXPECT_EQ(server.timesAsked(kSpin), 0);
    spin("win");
    waitUntilAtRest();
}

TEST_F(RoomJourney, AResultThatTheReelsCannotShowLeadsToAPopupAndBack)
{
    start();
    enter("VezirUV");
    expectError("lacks: Dragon");
    // Changes the result when the client handles it: the second symbol of the last reel gets a
    // name that this machine doesn't have. The server's own state stays as it was.
    hook("SlotRoomCommand.spinResponse", [](auto point) {
        auto result = point->data().template as<SpinResponse>()->roomState->getCurrentSpinResult();
        (*result->resultReels->last())[1] = "Dragon";
    });
    beginSpin("win");
    closeErrorPopup();
    waitForLobby();
    waitUntilAtRest();

    // If another error popup is open, the game only returns to the lobby when that has been closed.
    enter("VezirUV");
    expectError("something else");
    beginSpin("win");
    // Opens another error popup while the spin with the unusable result is running, so that two
    // errors meet.
    turn([] { ErrorPopup::showOnGeneralError("something else"); });
    wait(2000);
    closePopups();
    waitForLobby();
    waitUntilAtRest();
}

TEST_F(RoomJourney, AQueuedStateWithoutAResultIsARefusal)
{
    start();
    enter("VezirUV");
    expectError("contains no result");
    hook("OrvixRPC.handleSuccessfulServerResponse", [](auto point) {
        auto envelope = point->data().template as<Record>()->get("orvixRPCResponse").toObject();
        // The hook sees the answers of other calls too. The cast yields nothing for those, so only
        // spin answers get a queued state without a result.
        if (auto answer = envelope->getReflectedProperty("data").template as<SpinResponse>())
            answer->roomStates = make<List<Ref<RoomState>>>(std::vector{make<RoomState>()});
    });
    spin("loss");
    tap("_spinButton");
    waitUntil("the error popup", [] { return ErrorPopup::isOpen(); });
    EXPECT_EQ(state(), "Idle");
    waitUntilAtRest();
    EXPECT_EQ(server.timesAsked(kSpin), 1);
}

TEST_F(RoomJourney, ASpinEndsWhicheverListenersFail)
{
    startInLobby();
    expectError("out of order");
    // The listeners are still called when the room is left after the test.
    static bool isSpinning = false;
    static int heard = 0;
    // Captures nothing and reads the static flag, so it can be called after the test function has
    // returned. It then does nothing, as the flag is cleared at the end.
    auto fail = [] {
        if (isSpinning)
            throw Error("out of order");
    };
    // These listeners are notified before those of the room.
    hook("SlotRoomManagerBase.installSignals", [&](auto) {
        room()->signals()->beforeDispatchingSpinRequest()->add(clock, fail);
        room()->signals()->gameStateChanged()->add(clock, fail);
        room()->slotReelsManager()->allSlotReelsStopped()->add(clock, fail);
    });
    enter("VezirUV");
    // Added before the listener that counts. A listener that throws must not keep the one after it
    // from being notified.
    GameSignals::instance->spinResponse->add(clock, fail);
    GameSignals::instance->spinResponse->add(clock, [] { ++heard; });
    SpinRequest::RequestDecoration()->add(clock, fail);
    UserPm::instance->userBalanceUpdatedSignal->add(clock, fail);
    isSpinning = true;
    spin("win");
    waitUntilAtRest();
    // Spins also end if their controls, or the reels themselves, fail at the start.
    for (auto* step : {"ObjectPaths.fetchObjectByPathArray", "Tasks.appendTask", "Task.execute.before",
             "SlotRoomManagerBase.slotReelsManager"}) {
        SCOPED_TRACE(step);
        // Each hook fails at its first call only. The flag lives in the listener itself, so later
        // calls of the same step pass, including those that finish the spin.
        hook(step, [isFirst = true](auto) mutable {
            if (std::exchange(isFirst, false))
                throw Error("out of order");
        });
        turn([] { room()->signals()->spinRequest()->dispatch(); });
        waitUntilAtRest();
        // Even if the start of the animation failed, the reels must end on the result that the
        // server sent.
        EXPECT_EQ(room()->getVisibleReels()->toString(),
            room()->currentRoomState()->getCurrentSpinResult()->resultReels->toString());
    }
    isSpinning = false;
    // One spin before the loop and one for each of its four steps make five answers.
    EXPECT_EQ(heard, 5);
    EXPECT_TRUE(room()->gameState()->isReadyToSpin());
}

TEST_F(RoomJourney, ASecondRequestDuringASpinIsNotCharged)
{
    start();
    enter("VezirUV");
    expectError("onSpinRequest can't be called while game state is not idle Spinning");
    double balance = game.balance();
    game.player["prepared"] = Json::array({"loss"});
    // Both requests are sent in one turn, so the second meets a spin that has just begun and has
    // no answer yet.
    turn([] {
        room()->signals()->spinRequest()->dispatch();
        room()->signals()->spinRequest()->dispatch();
    });
    waitUntilAtRest();
    EXPECT_EQ(server.timesAsked(kSpin), 1);
    EXPECT_EQ(shownBalance(), balance - SlotMachinePm::instance->totalBet());
}

// Automatic spins, respins and free spins start without a tap. If a popup opens during a spin,
// that spin ends normally, but the next one has to wait until the popup is closed.
TEST_F(RoomJourney, SpinsThatStartByThemselvesWaitWhileAPopupCoversTheGame)
{
    for (std::string kind : {"automatic spins", "respins", "free spins"}) {
        SCOPED_TRACE(kind);
        start(kind == "free spins" ? "free-spins-begun" : "");
        // The server only owes respins in that round. It is set to 0 in the others, so that they
        // don't start for the wrong reason.
        game.player["giftOfRespins"] = kind == "respins" ? 2 : 0;
        enter("Fish");
        // Free spins go on by themselves after the entry, while the other two kinds need a first
        // request.
        if (kind != "free spins")
            turn([&] {
                SlotMachinePm::instance->setAutoSpinsLeft(kind == "automatic spins" ? 2 : 0);
                room()->signals()->spinRequest()->dispatch();
            });
        waitUntil("the reels to turn", [] { return !room()->gameState()->isReadyToSpin(); });
        tap("settingsButton");
        waitUntil("the reels to stop", [] { return room()->gameState()->isReadyToSpin(); });
        // Counted when the reels have stopped. From here on, a higher number means that a new spin
        // started behind the popup.
        int spins = server.timesAsked(kSpin);
        wait(10'000);
        EXPECT_EQ(server.timesAsked(kSpin), spins);
        closePopups();
        waitUntil("the next spin", [&] { return server.timesAsked(kSpin) > spins; }, 5000);
        waitUntilAtRest();
    }
}

TEST_F(RoomJourney, LeavingBeforeASpinIsSentKeepsTheBet)
{
    // Steps on the way from the request to its sending. The second value tells whether the step is
    // tried during free spins instead of the main game.
    const std::pair<const char*, bool> kSteps[] = {{"RegularSpinHandler.onSpinStarted.start", false},
        {"SlotRoomManagerBase.startRegularSpinAnimation", false},
        {"SlotRoomManager.onBeforeDispatchingSpinRequest", false}, {"FreeSpinsHandler.clearCurrentResultFlow", true},
        {"SlotRoomManagerBase.setGameState", true}, {"FreeSpinsHandler.onSpinStarted", true}};
    for (auto [step, isFreeSpin] : kSteps) {
        SCOPED_TRACE(step);
        start();
        enter("VezirUV");
        // A spin that wins five free spins brings the room into them, so that the next request is
        // handled as a free spin.
        if (isFreeSpin) {
            game.player["giftOfFreeSpins"] = 5;
            spin("loss");
        }
        int spins = server.timesAsked(kSpin);
        // The player leaves from within the step itself, and the rest of that step is halted. The
        // spin must then be dropped and not sent later from the lobby.
        hook(step, [](auto point) {
            BackToLobbyHelper::goBackWithDefaultTask();
            point->setHaltExecution(true);
        });
        turn([] { room()->signals()->spinRequest()->dispatch(); });
        waitForLobby();
        waitUntilAtRest();
        EXPECT_EQ(server.timesAsked(kSpin), spins);
        // If the bet had been taken already, it must have been returned, because the server never
        // heard of the spin.
        EXPECT_EQ(shownBalance(), game.balance());
    }
}

// ---- The model ----

TEST_F(RoomJourney, ABetThatTheBalanceDoesNotCoverIsLoweredAndNotPlayed)
{
    start();
    // With 600 coins, a bet of 2000 can't be paid. It is lowered to 500 without a spin, and the
    // next tap plays with that, which leaves 600 - 500 = 100.
    game.player["user"]["balance"] = 600;
    enter("VezirUV");
    turn([] { NewTotalBetManager::instance->setTotalBet(2000); });
    tap("_spinButton");
    closePopups();
    EXPECT_EQ(server.timesAsked(kSpin), 0);
    EXPECT_EQ(SlotMachinePm::instance->totalBet(), 500);
    spin("loss");
    EXPECT_EQ(game.balance(), 100);
}

TEST_F(RoomJourney, WhenTheCoinsRunOutTheLastWinIsSeenAndAutomaticSpinsAreOver)
{
    start();
    enter("VezirUV");
    for (int automaticSpins : {0, 15}) {
        SCOPED_TRACE(automaticSpins);
        game.player["prepared"] = {"Medium"};
        turn([&] {
            // Leaves two bets: one that the player can pay and one that nobody in this test can.
            NewTotalBetManager::instance->reConfig(make<List<double>>(std::vector{500., 1e9}), false);
            NewTotalBetManager::instance->setTotalBet(500);
            SlotMachinePm::instance->setAutoSpinsLeft(automaticSpins);
            room()->signals()->spinRequest()->dispatch();
        });
        waitUntil("the win", [] { return state() == "DisplayingWin"; });
        // Raised while the win is still being displayed, so the following spin can't be paid for.
        // Automatic spins run into this by themselves, and without them the next request is sent
        // by hand.
        turn([] { NewTotalBetManager::instance->setTotalBet(1e9); });
        if (automaticSpins == 0)
            turn([] { room()->signals()->spinRequest()->dispatch(); });
        // The refused spin falls back to the payable bet. The win of the last spin must
        // nevertheless be counted to its end, which the balance below shows.
        waitUntil("a bet that the player can pay", [] { return SlotMachinePm::instance->totalBet() == 500; });
        closePopups();
        wait(1000);
        EXPECT_EQ(shownBalance(), game.balance());
        EXPECT_FALSE(SlotMachinePm::instance->isAutoSpinActive());
        EXPECT_TRUE(canTap("_autoSpinButton/_button"));
    }
}

TEST_F(RoomJourney, AutomaticSpinsAreCountedAndAddExperienceAtOnce)
{
    start();
    enter("VezirUV");
    auto model = SlotMachinePm::instance;
    int activations = 0;
    std::vector<double> left;
    model->autoSpinsActivationChanged()->add(clock, [&] { ++activations; });
    model->autoSpinsUpdated()->add(clock, [&] { left.push_back(model->autoSpinsLeft()); });
    game.player["prepared"] = {"loss", "Low", "loss"};
    double score = UserPm::instance->userScore();
    turn([&] {
        NewTotalBetManager::instance->reConfig(make<List<double>>(std::vector{255.}), false);
        XpPromotionPm::instance->setXpPromotion(make<XpPromotion>(2, game.now() + sample::kHour));
        model->setAutoSpinsLeft(3);
        room()->signals()->spinRequest()->dispatch();
    });
    // Read right after the request and without a wait, so the experience can't come from the
    // server's answer. A promotion with the factor 2 is running.
    EXPECT_EQ(UserPm::instance->userScore(), score + 52);
    waitUntilAtRest();
    EXPECT_EQ(server.timesAsked(kSpin), 3);
    // Setting the number reports 3, and each of the three spins takes one off.
    EXPECT_THAT(left, ElementsAre(3, 2, 1, 0));
    // Once when the automatic spins begin and once when they are over, however many were played.
    EXPECT_EQ(activations, 2);
}

TEST_F(RoomJourney, AnUnknownSpinMethodDoesNotPreventSpins)
{
    startInLobby();
    expectError("Unknown spin method");
    changeLogin([](auto login) {
        login->spinMethod = "Sideways";
        login->slotMachineDemoHooks = make<List<Ref<SlotMachineDemoHook>>>();
        // Deliberately out of order. The manager returns them sorted, so the first is 1 and the
        // last is 3.
        for (int ordering : {3, 1, 2}) {
            auto hook = make<SlotMachineDemoHook>();
            // The assignment inside the call gives the hook its ordering and uses the same number
            // as its name.
            hook->name = Text::of(hook->ordering = ordering);
            hook->content = "H1,H1\n=\nL1,L1";
            login->slotMachineDemoHooks->push(hook);
        }
    });
    enter("VezirUV");
    spin();
    auto hooks = as<SlotRoomManagerBase>(room())->getSlotMachineDemoHooks();
    EXPECT_EQ(hooks->first()->name + hooks->last()->name, "     1     3");
    // The line with "=" separates two pictures of the reels, which become two snapshots.
    EXPECT_EQ(hooks->first()->snapshots->size(), 2);
}

// ---- The edition without a lobby ----

TEST_F(RoomJourney, InMirtazARefusedSpinReturnsItsEnergy)
{
    startInLobby();
    // The test takes the place of the buddy team.
    double energy = 1600;
    auto spinError = make<Signal<>>();
    spinError->add(clock, [&] { steps.push_back("spinError"); });
    // The room reads and changes the energy only through these named entries. The lambdas work on
    // the local variable, so the test sees each change at once.
    SharedMap::registerGet("Mirtaz.energy", {clock, [&] { return energy; }});
    SharedMap::registerGet("Mirtaz.isBetPossibleByEnergy", {clock, [&] { return energy > 0; }});
    SharedMap::registerGet("Mirtaz.spinError", {clock, [&] { return spinError; }});
    // Stops at zero. With a bet of 1000, the first spin goes from 1600 to 600, and the second
    // takes only the remaining 600.
    SharedMap::registerInvoke("Mirtaz.deductEnergyByTotalBet",
        {clock, [&] { energy = std::max(0., energy - SlotMachinePm::instance->totalBet()); }});
    SharedMap::registerInvoke(
        "Mirtaz.addToEnergy", {clock, [&](Ref<Array> arguments) { energy += arguments->first().toNumber(); }});
    // The brand changes when the room is being set up. The start and the lobby before it still
    // belong to the other edition, as Mirtaz has no lobby.
    hook("SlotRoomManagerBase.initRoomVars", [](auto) { Brand::init(Brand::Mirtaz); });
    enter("VezirUV");
    wait(8000);
    // In the other edition this package would be there by now, about five seconds after loading.
    EXPECT_FALSE(RaraPakLibrary::containsLibrary(room()->getPakWithPath("sounds2")));

    beginSpin("loss");
    EXPECT_EQ(energy, 600);
    waitUntilAtRest();
    EXPECT_EQ(energy, 600);

    expectError("The machine is closed");
    double coins = UserPm::instance->userBalanceModel();
    server.behave({{"what", kSpin}, {"how", "error"}, {"code", "CLOSED"}, {"message", "The machine is closed"}});
    turn([] { room()->signals()->spinRequest()->dispatch(); });
    EXPECT_EQ(energy, 0);
    // Spins cost energy here, so the coins must stay the same both at the request and after the
    // refusal.
    EXPECT_EQ(UserPm::instance->userBalanceModel(), coins);
    closeErrorPopup();
    EXPECT_EQ(energy, 600) << "the energy that was taken is returned, not the whole bet";
    EXPECT_EQ(UserPm::instance->userBalanceModel(), coins);
    EXPECT_THAT(steps, ElementsAre("spinError"));
    // There is no lobby to go to, so the keys that leave a room elsewhere must have no effect.
    press("Backspace", kAlt);
    wait(1000);
    ASSERT_TRUE(room());

    energy = 0;
    hook("SlotRoomManagerBase.onSpinFailedNotEnoughMoney", [&](auto point) {
        steps.push_back("no energy");
        point->setHaltExecution(true);
    });
    tap("_spinButton");
    EXPECT_THAT(steps, ElementsAre("spinError", "no energy"));
    // The loss and the refused spin. The tap without energy sent nothing.
    EXPECT_EQ(server.timesAsked(kSpin), 2);
    // The brand is global and would otherwise carry over into later tests.
    Brand::init(Brand::Orvanta);
}

// Records the order in which the room uses its tutorial. It offers no task to display, so the
// entry goes on without one.
class WatchedTutorial : public RoomTutorialManager {
    CLASS()
public:
    void init() override { calls += "init "; }
    Ref<ITask> getFirstDisplayTask() override
    {
        calls += "task";
        return nullptr;
    }
    Text calls = "";
};

TEST_F(RoomJourney, InMirtazAFailingRoomRestartsTheGame)
{
    startInLobby();
    auto tutorial = make<WatchedTutorial>();
    hook("SlotRoomManagerBase.initTutorialRelated", [](auto) { Brand::init(Brand::Mirtaz); });
    // Replaces the manager that the step would return, so the room works with the recording one.
    hook("SlotRoomManagerBase.createMirtazTutorialManager", [&](auto point) { point->setReplacedData(tutorial); });
    SharedSlotRoomVars::instance()->loadInTutorialMode = true;
    enter("VezirUV");
    EXPECT_EQ(tutorial->calls, "init task");

    // Removes the listeners that would really restart the game, so that the request can be
    // observed.
    ApplicationRestartHelper::restartRequested()->removeAll();
    ApplicationRestartHelper::restartRequested()->add(clock, [&] { steps.push_back("restart"); });
    turn(&BackToLobbyHelper::leaveFailedRoom);
    EXPECT_THAT(steps, ElementsAre("restart"));
    Brand::init(Brand::Orvanta);
}

// ---- Packages ----

TEST_F(RoomJourney, LessImportantPackagesAreLoadedFiveSecondsLater)
{
    startInLobby();
    allowError("");
    std::vector<std::string> early, lazy;
    // Notes only the assets of the made-up jackpots. The room's own packages are in the same lists
    // and would make the comparison depend on the machine.
    auto note = [](std::vector<std::string>& urls, Ref<RemoteAssets> assets) {
        for (auto asset : assets)
            if (asset->url.startsWith("jackpot"))
                urls.push_back(asset->url.str() + " " + as<PakRemoteAsset>(asset)->availabilityLevel()->name().str());
    };
    // Runs after the step has filled the list, which is its last argument. The made-up packages
    // are noted and then taken out, because no such files exist and the room can't open without
    // its early packages.
    hook("SlotRoomManagerBase.addRoomFeatures.after", [&](auto point) {
        auto assets = point->data().template as<Array>()->last().template as<RemoteAssets>();
        note(early, assets);
        std::erase_if(assets->items(), [](auto& asset) { return asset->url.startsWith("jackpot"); });
    });
    hook("SlotRoomManagerBase.downloadLazyAssets.phase2",
        [&](auto point) { note(lazy, point->data().template as<RemoteAssets>()); });
    // The middle jackpot is null, and the room has to skip it.
    changeLogin([](auto login) {
        login->fireJackpots =
            make<List<Ref<FireJackpot>>>(std::vector{make<FireJackpot>(), Ref<FireJackpot>(), make<FireJackpot>()});
        login->fireJackpots->first()->roomPakUrl = "jackpot-a";
        login->fireJackpots->last()->roomPakUrl = "jackpot-b";
        login->fireJackpots->last()->roomPakLazyLoading = true;
        login->fireJackpots->last()->winPopupPakUrl = "jackpot-win";
    });
    enter("VezirUV");
    EXPECT_THAT(early, ElementsAre("jackpot-a GPU"));
    // The second jackpot asked for lazy loading. The package of the win popup comes late without
    // asking, and is only fetched to the disk.
    EXPECT_THAT(lazy, ElementsAre("jackpot-b GPU", "jackpot-win Disk"));
    wait(8000);
    // The lazy packages remain in their list and can't be found. That must not interrupt the
    // player with an error.
    EXPECT_FALSE(ErrorPopup::isOpen());
    closePopups();
    spin();
    leave();

    enter("VezirUV");
    Text sounds = room()->getPakWithPath("sounds2");
    EXPECT_EQ(sounds, "gpu/core/slot-skins/veziruv/veziruv-sounds2.starpak");
    // Waits until 4900 ms after the end of loading, whatever the entry itself took. If loading
    // ended at 20,000 and it is now 21,000, that is 3900 ms more.
    wait(room()->loadingCompleteTime() + 4900 - CoreUtils::getTimer2());
    EXPECT_FALSE(RaraPakLibrary::containsLibrary(sounds));
    wait(2000);
    EXPECT_TRUE(RaraPakLibrary::containsLibrary(sounds));
}

TEST_F(RoomJourney, PackagesAreFetchedFourAtATimeInTheirOrder)
{
    startInLobby();
    // Lets the lobby finish its own downloads, which could otherwise take some of the four places.
    wait(10'000);
    auto assets = make<RemoteAssets>();
    std::vector<std::string> files;
    int loaded = 0;
    for (std::string machine : {"fish", "buffalo", "derby"})
        for (std::string file : {"-main.starpak", "-symbols.starpak"}) {
            files.push_back(machine + file);
            // Only the second file, fish-symbols, is quick. Its place is free after about 1000 ms,
            // while the other three places stay taken for 3000 ms.
            server.behave({{"what", files.back()}, {"how", "late"}, {"ms", files.size() == 2 ? 1000 : 3000}});
            Text url = "gpu/core/slot-skins/" + machine + "/" + files.back();
            assets->push(make<PakRemoteAsset>(url, Function<void()>(clock, [&] { ++loaded; }))->downloadToDisk());
        }
    // One digit per file, in the order of the list. "111100" means that the first four have been
    // requested once and the last two not yet.
    auto asked = [&] {
        std::string times;
        for (auto& file : files)
            times += std::to_string(server.timesAsked(file));
        return times;
    };
    auto task = RoomAssetLoadingHelper::createLoadingTask("Fish", assets);
    turn([&] { task->execute(); });
    wait(700);
    EXPECT_EQ(asked(), "111100");
    wait(1200);
    // The quick file made room for exactly one more, and the fifth file comes before the sixth.
    EXPECT_EQ(asked(), "111110");
    EXPECT_EQ(loaded, 1);
    waitUntil("all files", [&] { return loaded == 6; });
}

// ---- The layout ----

TEST_F(RoomJourney, TheRoomFitsEveryDeviceAndFollowsAResize)
{
    auto expectAllInSight = [&](const std::string& name, double width, double height) {
        SCOPED_TRACE(name);
        wait(500);
        picture("room on a " + name);
        // One unit larger than the screen on each side, so that rounding at the edges doesn't
        // count as out of sight.
        Rectangle screen{-1, -1, width + 2, height + 2};
        auto reels = room()->slotReelsManager();
        auto view = reels->getSlotReelView()->component();
        auto size = reels->definition()->getReelsSize();
        // The corners of the reels are converted to the coordinates of the stage, so that scaling
        // and position of the parents are taken into account.
        Point corner = StageHelper::localToVirtual(view, {0, 0});
        Point end = StageHelper::localToVirtual(view, {size->width, size->height});
        EXPECT_GE(corner.y, TopBarViewHelper::getInstance()->getGlobalBottomY());
        EXPECT_LE(end.y, StageHelper::virtualStageHeight());
        // The middle of the reels may be off the middle of the stage by a tenth of its width,
        // which leaves space for panels at the side.
        EXPECT_NEAR(
            (corner.x + end.x) / 2, StageHelper::virtualStageWidth() / 2.0, 0.1 * StageHelper::virtualStageWidth());
        // The reels must fill more than 40 percent of the stage in one direction at least. On a
        // long narrow screen the other direction may be much less.
        EXPECT_GT(std::max((end.x - corner.x) / StageHelper::virtualStageWidth(),
                      (end.y - corner.y) / StageHelper::virtualStageHeight()),
            0.4);
        for (auto* control : {"_spinButton", "backToLobbyButton"}) {
            ASSERT_TRUE(canTap(control)) << control;
            EXPECT_TRUE(screen.contains(*placeToTap(control)));
        }
    };
    for (auto& each : kDevices)
        for (std::string machine : {"VezirUV", "Fish"}) {
            device = each;
            startInLobby();
            if (each.height > each.width)
                LobbyPm::instance->getRoomByUniqueName(machine)->mobileDeviceOrientation = StageOrientation::Portrait;
            enter(machine);
            // The longer side serves for both directions, so the bounds hold whichever way the
            // room is turned on the device.
            expectAllInSight(
                each.name + (" " + machine), std::max(each.width, each.height), std::max(each.width, each.height));
        }
    int layouts = 0;
    room()->signals()->roomLayoutEnded()->add(clock, [&] { ++layouts; });
    for (auto [width, height] : {std::pair{1000, 900}, {1900, 800}}) {
        resize(width, height);
        expectAllInSight("window of " + std::to_string(width), width, height);
    }
    EXPECT_GE(layouts, 2);
}

TEST_F(RoomJourney, PanelsReplaceTheTitleIfTheyNeedItsSpace)
{
    device = kDesktop;
    startInLobby();
    auto side = GuiUtils::createClip("com.orvanta.common.GameConfiguration")
                    ->getClientProperty("json_slotSideDefaultLayoutConfiguration_landscape")
                    .as<MapBase>();
    auto extras = make<Record>();
    extras->set("second", make<Record>());
    side->setValueOf("affectsWidth", true);
    side->setValueOf("extraLayouts", extras);

    // Filled by the loop below and read by the hook at each entry. The hook captures it by
    // reference, so it is installed only once.
    std::string keys;
    hook("SlotRoomManagerBase.initLayoutManager", [&](auto) {
        RoomLayoutManager::instance->addLayoutComponent(MobileSlotRoomLayoutTestHelper::parseTestComponents(
            R"([{"name": "panel", "color": "red", "width": 200, "height": 50, "registrationPoint": "MIDDLE_LEFT",
                "scaleOrientation": "ScaleWidth", "containerScaleFactor": 0.2, "priority": 60, )"
            + keys + "}]")
                ->first());
    });
    const struct {
        // A panel's place and the dimension it claims, followed by what must remain: the title,
        // and the claim of the side area to some width.
        const char *location, *edge, *affects;
        bool keepsTitle, keepsSide;
    } panels[] = {
        {"CenterComponentEdge", "TOP_LEFT", "affectsHeight", false, true},
        {"CenterComponentEdge", "TOP_CENTER", "affectsWidth", true, true},
        {"ContainerEdge", "MIDDLE_LEFT", "affectsWidth", true, false},
        {"ContainerEdge", "MIDDLE_RIGHT", "affectsWidth", true, true},
    };
    for (auto& [location, edge, affects, keepsTitle, keepsSide] : panels) {
        // The dump is a whole object, but the text above already opened one. Without its first and
        // last character, {"anchorEdge":"TOP_LEFT"} becomes a member that can be inserted there.
        keys = Json{{"layoutLocation", location}, {"anchorEdge", edge}, {affects, true}}.dump();
        keys = keys.substr(1, keys.size() - 2);
        SCOPED_TRACE(keys);
        enter("Fish");
        EXPECT_EQ(sees("_slotTitleMainGame"), keepsTitle);
        auto configuration = RoomLayoutManager::instance->slotSideDummyLayoutComponent()->layoutConfiguration();
        EXPECT_EQ(configuration->affectsWidth(), keepsSide);
        // The additional layout has to follow the main one, or the side would take up space again
        // as soon as that layout is used.
        EXPECT_EQ(configuration->extraLayouts()->get("second")->affectsWidth(), keepsSide);
        leave();
    }
}

// ---- The tutorial ----

TEST_F(RoomJourney, ANewPlayerIsWelcomedAndShownTheSpinButton)
{
    start("tutorial");
    EXPECT_EQ(textOf("welcomeBonusLabel"), "50,000");
    wait(1000);
    picture("room tutorial welcome");
    // The coins of the welcome bonus are held back until the popup has been closed.
    EXPECT_EQ(shownBalance(), 0);
    tap("playButton");
    waitUntilGone("welcomeBonusLabel");
    closePopups();
    waitFor("containerDimmer");
    wait(2000);
    picture("room tutorial hint");
    EXPECT_EQ(shownBalance(), 50'000);

    tap("_spinButton");
    EXPECT_FALSE(sees("containerDimmer"));
    EXPECT_EQ(state(), "Idle") << "the hint has disappeared before the spin";
    // The tap first removes the hint, and the spin follows by itself within two seconds. A second
    // tap isn't needed.
    waitUntil("the spin", [] { return state() != "Idle"; }, 2000);
    EXPECT_FALSE(sees("mobileSpinTutorial"));
    waitUntilAtRest();
    EXPECT_EQ(server.timesAsked(kSpin), 1);
}

TEST_F(RoomJourney, ClosingTheWelcomePopupWithBackShowsTheCoins)
{
    start("tutorial");
    waitFor("welcomeBonusLabel");
    wait(1000);
    press("AC Back");
    waitUntilGone("welcomeBonusLabel");
    closePopups();
    EXPECT_EQ(shownBalance(), 50'000);
    // The player's first spin may be an automatic one.
    waitFor("containerDimmer");
    // Sends the request without the button, so the hint has to react to the spin itself and not
    // only to the tap.
    turn([] { room()->signals()->spinRequest()->dispatch(); });
    wait(500);
    EXPECT_FALSE(sees("containerDimmer"));
    EXPECT_FALSE(sees("mobileSpinTutorial"));

    // The player can leave the room while the hint is waiting.
    start("tutorial");
    waitFor("welcomeBonusLabel");
    tap("playButton");
    closePopups();
    waitFor("containerDimmer");
    // The hint still waits for a spin that never comes. Leaving has to end that wait and remove
    // the hint with the room.
    press("Backspace", kAlt);
    waitForLobby();
    expectNothingOfARoom();
}

#include "tests/journeys/RoomJourneyTest.classes.h"
