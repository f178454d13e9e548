/*
 * Plays contests through the user interface against a simulated server and checks what the player
 * sees, what the client holds and what is paid. The steps tap and wait like a player, while server
 * makes chosen calls fail, arrive late or lose their answers, and game holds the server's state,
 * which tests change directly. ContestJourney holds helpers for the rows in a contest's panel and
 * for injecting answers, and the journeys for tournaments, leaderboards and the ace tournament
 * build on it. ContestRules mostly feeds hand-written records to the models instead. Times are in
 * milliseconds, and many checks depend on falling inside or after an animation, so the waits
 * belong to the logic.
 */
#include "tests/journeys/Journey.h"

#include "GameClock.h"
#include "common/tasks/ObjectMovingTask.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ScriptingUtils.h"
#include "data/acetournament/AceTournamentLogin.h"
#include "data/betleaderboard/BetLeaderboardMessages.h"
#include "data/leaderboards/SlotLeaderboardMessages.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResponse.h"
#include "data/slot/SymbolId.h"
#include "data/slot/matches/MatchBooster.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "data/tournaments/TournamentMessages.h"
#include "data/user/Economy.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/application/manual/ManualApplication.h"
#include "pm/AceTournamentPm.h"
#include "pm/LobbyPm.h"
#include "pm/NewTotalBetManager.h"
#include "pm/RaraJackpotTrackingPm.h"
#include "pm/SlotLeaderboardsPm.h"
#include "pm/TournamentPm.h"
#include "pm/TournamentTrackingPm.h"
#include "pm/UserPm.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "runtime/Context.h"
#include "services/betleaderboard/BetLeaderboardPm.h"
#include "services/betleaderboard/BetLeaderboardTrackingPm.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ErrorPopup.h"
#include "ui/leaderboards/SlotLeaderboardEndPopup.h"
#include "ui/polling/DataPollingRequest.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "ui/tournaments/JoinTournamentPopup.h"
#include "ui/tournaments/TournamentEndedPopup.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"
#include "v00/ui/slot/betleaderboard/SlotRoomBetLeaderboardPm.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/features/doubleup/DoubleUpSpin.h"
#include "v00/ui/slot/features/match/MatchBoosterFeatureTask.h"
#include "v00/ui/slot/features/match/UpdatePlayerViewWithBoosterTask.h"
#include "v00/ui/slot/leaderboards/SlotRoomLeaderboardPm.h"
#include "v00/ui/slot/matches/IContestSlotRoomHelper.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"
#include "v00/ui/slot/tournaments/TournamentDataView.h"

using sample::Json;
using sample::wire;
using testing::HasSubstr;

constexpr const char* kSpin = "roomFacade.performFullSpin";
constexpr const char* kPoll = "dataPollingFacade.pollData";

struct ContestJourney : Journey {
    // Can be called with the panel open or closed: the button is tapped if the panel is not
    // visible after the first second, so an open panel is left as it is. The last wait gives the
    // panel time to appear.
    void openTournaments()
    {
        waitForLobby();
        wait(1000);
        if (!sees("tournamentsLobbyPanel"))
            tap("tournamentsButton");
        wait(1000);
    }
    // Limits the errors to the given number of calls, after which the server answers normally
    // again. Tests that need a lasting failure use behave with a chance of 1 instead, and end it
    // by setting the call to "well".
    void fail(const std::string& call, int times = 1)
    {
        server.behave({{"what", call}, {"how", "error"}, {"times", times}});
    }
    int openPopups() { return BaseMessagePopup::getOpenedModalWindows()->size(); }
    // Sends an answer to the objects of the room, as if it had just arrived.
    void arrive(Ref<Object> answer) { SlotRoomManager::instance->context()->send(answer); }
    // Sends an answer to a poll that the client made before it got the answer to the latest spin.
    void arriveLate(Ref<BaseOrvixRPCObject> answer)
    {
        auto response = make<DataPollingResponse>();
        response->responses->push(answer);
        // A count one below that of a new response marks the poll as older than the latest spin.
        // The response goes through the polling service, which arrive bypasses, so the two helpers
        // test different guards against old data.
        --response->spinsAnswered;
        turn([&] { DataPollingService::instance->onScheduledPollingResponse(response); });
    }
    // Returns when the main game is idle again. Tests that look at the panel while a result is
    // still being shown use spin or beginSpin and do their own waiting.
    void spinToRest(const std::string& wish)
    {
        spin(wish);
        waitUntil("the end of the spin", [] { return SlotRoomManager::instance->isMainGameStateIdle(); });
    }

    // Returns the row that shows the player, in a panel or on the whole screen.
    Ref<RaraClip> ownRow(const std::string& panel = "")
    {
        // The player's row is recognised by the label of its background clip, not by its name or
        // position, because the row changes its place with the rank. The clip's parent is the row
        // itself.
        for (auto& background : findAll(panel.empty() ? "background" : panel + "/background"))
            if (as<RaraClip>(background)->currentLabel() == "#AppUser")
                return as<RaraClip>(background->parent());
        return nullptr;
    }
    // Looks the row up anew on each call, since it may have moved or been replaced. Without a row
    // the result is NaN, which compares unequal to any number, so an EXPECT_EQ fails and a
    // waitUntil with == or > goes on waiting.
    double own(const std::string& panel, const std::string& label)
    {
        auto row = ownRow(panel);
        return row ? numberOf(panel + "/" + row->name().str() + "/" + label) : NaN;
    }
    // Returns the ranks in a panel, from top to bottom.
    std::vector<double> ranksIn(const std::string& panel)
    {
        // The map sorts the rows by their height on the screen, whatever order findAll returns.
        // Labels at the heights 300, 100 and 200 with the ranks 10, 1 and 2 give 1, 2, 10. Two
        // labels at exactly the same height would count as one.
        std::map<double, double> byHeight;
        for (auto& label : findAll(panel + "/rankLabel"))
            byHeight[boundsOf(label).y] = numberOf(panel + "/" + label->parent()->name().str() + "/rankLabel");
        std::vector<double> ranks;
        for (auto [y, rank] : byHeight)
            ranks.push_back(rank);
        return ranks;
    }
    // Gives the strips of the main game as text, one line per strip, so that two states of the
    // reels can be compared as a whole or searched for a symbol.
    static std::string strips()
    {
        std::string all;
        for (auto strip : SlotRoomManager::instance->getReelStripes("MainGame")->strips)
            all += strip->toString().str() + "\n";
        return all;
    }
};

// ---- Tournaments ----

struct TournamentJourney : ContestJourney {
    static constexpr const char* kPanel = "_TournamentDataView";
    static constexpr const char* kJoin = "orvixTournamentFacade.joinTournament";
    static constexpr const char* kAcknowledge = "orvixTournamentFacade.acknowledgeEndedTournament";

    // Returns a reference to the latest run in the server's state, so an assignment to it takes
    // effect on the server at once. There must be at least one run, so call it after joining.
    Json& run() { return game.player["tournaments"]["runs"].back(); }
    // Returns once the room is there, but its introduction may still be running. Tests that need a
    // quiet panel wait about three seconds more.
    void joinCup()
    {
        openTournaments();
        tap("tournamentsLobbyPanel/room_Fish");
        tap("playButton");
        waitForRoom();
    }
};

// Follows one tournament with its numbers. The 4 spins go to 3 with the first loss, to 2 with the
// big win and to 1 with the next loss. The booster makes it 2 again, and two more losses use them
// up. The entry costs 5,000 and the prize is 25,000, so the balance ends 20,000 above its start.
TEST_F(TournamentJourney, IsPlayedFromJoiningToThePrize)
{
    start("tournaments");
    game.player["tournaments"]["spins"] = 4;
    game.player["boosters"]["tournament"] = 0;
    waitForLobby();
    // Contests usually remove the symbols for free spins from the reels, but don't know the one of this machine.
    auto takeOutScatter = [](Value point) {
        auto configuration = make<ContestReelStripeReplaceConfiguration>();
        configuration->replacedSymbols = SymbolId::toVector({SymbolId::FreeSpins});
        configuration->replacingSymbols = SymbolId::toVector({SymbolId::High1, SymbolId::High2});
        point.as<AspectJoinPoint>()->setReplacedData(configuration);
    };
    // Must be in place before the tournament's room is entered. It doesn't affect the normal visit
    // before that, whose strips still have to contain B1.
    ScriptingUtils::subscribe("SlotRoomManagerBase.createMatchReelStripeReplaceConfiguration", {clock, takeOutScatter});
    enter("Fish");
    spinToRest("loss");
    const std::string ownStrips = strips();
    // Read after the normal spin, so the cost of that spin is already in the balance and the later
    // differences come from the tournament alone.
    const double ownBet = NewTotalBetManager::instance->totalBet(), before = game.balance();
    leave();

    openTournaments();
    picture("tournament lobby");
    tap("tournamentsLobbyPanel/room_Fish");
    waitFor("playButton");
    // The button can be found while the popup is still appearing. The pause lets the popup settle
    // before the picture is taken.
    wait(800);
    picture("tournament offer");
    EXPECT_EQ(textOf("detailsLabel"), "10 PLAYERS, 4 SPINS");
    EXPECT_EQ(textOf("durationLabel"), "00:05:00");
    EXPECT_EQ(textOf("entryFeeLabel"), "5,000");
    EXPECT_FALSE(sees("zeroEntryFeeMC") || sees("promotionBadge"));
    tap("playButton");
    wait(2000);
    EXPECT_TRUE(sees("playButton") && !canTap("playButton"))
        << "the popup stays for a while, but its button is disabled";
    waitForRoom();
    wait(3000);
    picture("tournament begins");
    EXPECT_EQ(shownBalance(), before - 5000);
    EXPECT_THAT(ownStrips, HasSubstr("B1"));
    EXPECT_THAT(strips(), testing::Not(HasSubstr("B1")));
    // The tournament has a bet of its own, which the spin data below report as 100. That is why
    // the player can't raise it here, and why the player's former bet is compared again at the
    // end.
    EXPECT_FALSE(sees("maxBetButton"));
    EXPECT_EQ(ContestHelper::spinRemaining(), 4);

    spinToRest("loss");
    // The panel has five rows: the first three places, then the neighbourhood of the player, who
    // starts at the bottom of the ten. Once the player leads, the same five rows show the places 1
    // to 5.
    EXPECT_THAT(ranksIn(kPanel), testing::ElementsAre(1, 2, 3, 9, 10));
    EXPECT_EQ(SlotMachinePm::instance->roomState()->spinData->totalBet, 100);

    // The player's row moves up, but only after the reels have shown the win.
    beginSpin("Big");
    // At this moment the reels are still turning. The spin is already counted, so 2 are left, but
    // the score must still be 0, because a new score would give the win away.
    wait(400);
    EXPECT_EQ(own(kPanel, "spinsLeftLabel"), 2);
    EXPECT_EQ(own(kPanel, "scoreLabel"), 0);
    // Heights on the screen grow downwards. The row is measured before the move, 100 ms after the
    // rank has changed, and at rest. A middle value strictly between the other two proves that the
    // row glides instead of jumping.
    const double lowest = ownRow(kPanel)->y();
    waitUntil("the first place", [&] { return own(kPanel, "rankLabel") == 1; });
    wait(100);
    const double onTheWay = ownRow(kPanel)->y();
    wait(2900);
    EXPECT_LT(onTheWay, lowest);
    EXPECT_GT(onTheWay, ownRow(kPanel)->y());
    picture("tournament led");
    EXPECT_THAT(ranksIn(kPanel), testing::ElementsAre(1, 2, 3, 4, 5));
    EXPECT_EQ(own(kPanel, "scoreLabel"), run()["score"]);
    EXPECT_EQ(shownBalance(), before - 5000) << "a spin neither costs nor pays";

    // A booster adds a spin, which flies to the player's row.
    game.player["boosters"]["prepared"] = Json::array({"Spins1"});
    spin("loss");
    // Two states must be seen one after the other: first the spin is taken away, leaving 1, and
    // then the booster's spin arrives and makes it 2. Showing 2 at once would mean that the flight
    // has no visible effect.
    EXPECT_EQ(own(kPanel, "spinsLeftLabel"), 1);
    waitUntil("the extra spin", [&] { return own(kPanel, "spinsLeftLabel") == 2; });
    picture("tournament booster");
    wait(3000);

    tap("leaderBoardButton");
    waitFor("backToGameButton");
    wait(1500);
    picture("tournament standings");
    tap("backToGameButton");
    waitUntilGone("backToGameButton");

    spinToRest("loss");
    spin("loss");
    // A name that begins with an apostrophe is looked up as a displayed text, the others as names
    // of objects.
    waitFor("'You have used all your spins");
    wait(600);
    picture("tournament completed");
    waitFor("collectButton");
    wait(1600);
    picture("tournament won");
    EXPECT_EQ(textOf("rankWinLabel"), "YOU FINISHED 1st!");
    EXPECT_EQ(textOf("winAmountLabel"), "25,000");

    // Both buttons collect the prize, which must only be paid once.
    tap("collectButton");
    tap("playAgainButton");
    waitUntilGone("collectButton");
    waitUntilAtRest();
    // The sum is -5,000 for the entry and +25,000 for the prize. A second payment would make it
    // 45,000 above the start.
    EXPECT_EQ(game.balance(), before + 20'000);
    // The popup stays open after the prize has been collected, so its button can be tapped again.
    // This time it leads to a new offer.
    tap("playAgainButton");
    waitFor("playButton");
    tap("closeButton");
    waitForLobby();

    // Long enough for the trackers of ended contests, which start after about a minute, to report
    // this tournament again if it had not been marked as shown.
    wait(130'000);
    EXPECT_EQ(openPopups(), 0) << "the result is not shown again";
    EXPECT_EQ(server.timesAsked(kAcknowledge), 1);
    tap("backToLobbyButton");
    wait(1000);
    enter("Fish");
    // A normal visit to the same room must have the player's own strips and bet again. Anything
    // that the contest replaced and did not restore would show up here.
    EXPECT_EQ(strips(), ownStrips);
    EXPECT_EQ(NewTotalBetManager::instance->totalBet(), ownBet);
    EXPECT_FALSE(sees(kPanel));
}

// Errors in scripts must not cost the player a tournament that is already paid for. Three hooks
// throw, at entering, at creating the helper and at the end, and the journey must still reach the
// button that collects the prize.
TEST_F(TournamentJourney, APaidTournamentIsPlayedToItsPrizeEvenIfScriptsFail)
{
    start("tournaments");
    // A single spin leads straight to the end, so the hook for the completed tournament runs soon
    // after the two for entering.
    game.player["tournaments"]["spins"] = 1;
    game.player["boosters"]["tournament"] = 0;
    expectError("out of order");
    // The loop variable is a Text because the + below needs a string object on one side: two plain
    // string literals can't be added.
    for (Text step : {"onEnterRoomWithTournament", "createContestSlotRoomHelper", "onTournamentCompletedByUser"})
        ScriptingUtils::subscribe("SlotRoomManagerBase." + step, {clock, [] { throw Error("out of order"); }});
    joinCup();
    spin("Medium");
    wait(5000);
    // The wins are shown until the player taps.
    tap("_spinButton");
    tap("collectButton");
    waitUntilAtRest();
}

// Reproduces a race. The answer to joining holds an experience score that is applied after an
// animation, and by then a spin may have raised the score. The test holds the animation, raises
// the score and lets the animation finish, after which the higher score must still be there.
TEST_F(TournamentJourney, JoiningDoesNotTakeBackTheExperienceOfALaterSpin)
{
    start("tournaments");
    openTournaments();
    tap("tournamentsLobbyPanel/room_Fish");
    tap("playButton");
    waitUntil("the lobby is left", [] { return !ApplicationGameView::isLobbyShown(); });
    // The score in the answer to joining is only taken over when this clip has highlighted the experience bar.
    auto bar = as<RaraClip>(find("userXp"));
    // A frame above 1 shows that the highlight is running. Stopping it earlier would hold a clip
    // that has not been started for this answer yet.
    waitUntil("the highlight begins", [&] { return bar->currentFrame() > 1; });
    bar->stop();
    waitForRoom();
    double afterSpin = UserPm::instance->userScore() + 500;
    // Stands for a spin that brings 500 points while the older score is still waiting for the
    // highlight to end.
    UserPm::instance->updateUserData(afterSpin, -1, false, true);
    bar->play();
    wait(3000);
    EXPECT_EQ(UserPm::instance->userScore(), afterSpin);
}

// While a booster flies to the player's row, the panel counts as busy. The test checks that this
// state ends in both unusual cases, a cancelled task and an animation that ends early, and that
// completion is reported at most once.
TEST_F(TournamentJourney, ABoostersAnimationNeverBlocksTheSpin)
{
    start("tournaments");
    game.player["boosters"]["tournament"] = 0;
    joinCup();
    wait(3000);
    auto panel = SlotRoomManager::instance->slotMainStage()->tournamentDataView();
    // The panel keeps this state to itself, so it is read by reflection. A value that is not null
    // means that an animation is registered.
    auto isBusy = [&] { return !panel->getReflectedProperty("_isAppUserAnimationsRunning").isNull(); };
    // Shared ownership keeps the counter alive as long as a handler holds it, even if a signal
    // fires after the body of the test has ended.
    auto completions = std::make_shared<int>();
    // Starts a flight from the spin button and returns its task. The panel must be busy as soon as
    // execute returns, or a spin could update the row under the flying booster.
    auto fly = [&] {
        auto feature = make<MatchBoosterSpinResultFeature>();
        feature->prize = make<ScoreAdditionMatchBoosterPrize>();
        auto task = make<UpdatePlayerViewWithBoosterTask>(feature, find("_spinButton"));
        task->getCompleteSignal()->add(clock, [completions] { ++*completions; });
        task->execute();
        EXPECT_TRUE(isBusy());
        return task;
    };
    auto particlesOf = [](Ref<Object> task) {
        return task->getReflectedProperty("_particleMoveTask").as<ObjectMovingTask>()->clip();
    };

    auto cut = fly();
    // Taken before the task is cancelled, so that the clip can still be examined afterwards. It
    // must have left the stage.
    auto particles = particlesOf(cut);
    wait(100);
    cut->cancel();
    EXPECT_FALSE(isBusy() || particles->stage());
    // Four seconds outlast the normal flight. A cancelled task must not report completion even
    // then, because whoever cancelled it has already moved on.
    wait(4000);
    EXPECT_EQ(*completions, 0);

    // The animation may end without the event that hides the booster's wheel.
    particlesOf(fly())->dispatchEvent(make<Event>("complete"));
    EXPECT_EQ(*completions, 1);
    EXPECT_FALSE(isBusy());
    // The normal end of the animation would fall into this time. It must not complete the task a
    // second time, so the counter stays at 1.
    wait(4000);
    EXPECT_EQ(*completions, 1);
}

// Checks for a fade rather than a sudden disappearance: the text must still be visible 200 ms
// after the spin begins and must be gone within the next 500 ms.
TEST_F(TournamentJourney, ItsIntroductionFadesOutAtTheFirstSpin)
{
    start("tournaments");
    joinCup();
    waitFor("'SPIN TO BEGIN");
    wait(1500);
    beginSpin("loss");
    wait(200);
    EXPECT_TRUE(sees("'SPIN TO BEGIN"));
    waitUntilGone("'SPIN TO BEGIN", 500);
    waitUntilAtRest();
}

// A rank is better the smaller it is, so being overtaken makes the number grow. The last check
// compares the label with the model, to show that the panel follows the polls while no spin
// updates it.
TEST_F(TournamentJourney, OtherPlayersOvertakeAPlayerWhoDoesNotSpin)
{
    start("tournaments");
    game.player["boosters"]["tournament"] = 0;
    joinCup();
    spinToRest("Medium");
    wait(3000);
    const double rank = own(kPanel, "rankLabel");
    wait(100'000);
    EXPECT_GT(own(kPanel, "rankLabel"), rank);
    EXPECT_EQ(own(kPanel, "rankLabel"), SlotRoomTournamentPm::instance->getTournamentData()->appUser()->rank);
}

TEST_F(TournamentJourney, AWinDuringTheAnimationOfTheRowIsShownAfterwards)
{
    start("tournaments");
    game.player["boosters"]["tournament"] = 0;
    joinCup();
    wait(3000);
    spin("Medium");
    // The score changes at the moment when the row starts to move, so the second result below
    // arrives in the middle of that animation.
    waitUntil("the first win", [&] { return own(kPanel, "scoreLabel") > 0; });
    auto held = SlotRoomTournamentPm::instance->getTournamentData()->appUser();
    auto next = make<SpinResponse>();
    next->tournamentData = make<TournamentData>();
    // The answer must name the active tournament, because standings of another one are ignored.
    next->tournamentData->id = SlotRoomTournamentPm::instance->tournamentId();
    auto player = make<TournamentPlayer>();
    player->id = held->id, player->rank = 1, player->spinsLeft = held->spinsLeft;
    // One more spin played makes these data newer than those that are held. A higher score alone
    // would not show which of the two came later.
    player->score = held->score + 5000, player->totalSpinsPlayed = held->totalSpinsPlayed + 1;
    next->tournamentData->players = make<List<Ref<TournamentPlayer>>>(std::initializer_list{player});
    // The two calls are the two halves of a spin: the first takes over the data when the answer
    // arrives, the second shows them when the reels have stopped. Both happen in one turn here,
    // while the row is still busy.
    turn([&] {
        SlotRoomTournamentPm::instance->onSpinResponse(next);
        SlotRoomTournamentPm::instance->visuallyUpdateAppUserData();
    });
    // Leaves time for the rest of the first animation and for the whole second one. If the update
    // were dropped instead of postponed, the label would still show the first score.
    wait(4500);
    EXPECT_EQ(own(kPanel, "scoreLabel"), player->score);
}

TEST_F(TournamentJourney, AnExpiredOfferHasNoHeading)
{
    start("tournaments");
    openTournaments();
    tap("tournamentsLobbyPanel/room_VezirUV");
    waitFor("'ENDS IN");
    tap("closeButton");
    waitUntilGone("'ENDS IN");
    // Moves the end of the offers in the client's own definitions to three seconds from now. The
    // popup is then opened while the offer still runs, and it has to remove its heading by itself
    // when the time is up.
    for (auto definition : TournamentPm::instance->tournamentsDefinitions())
        definition->tournamentExpiryTime = game.now() + 3000;
    tap("tournamentsLobbyPanel/room_VezirUV");
    waitFor("'ENDS IN");
    wait(3000);
    EXPECT_FALSE(sees("'ENDS IN"));
    picture("tournament offer that has ended");
}

// Sends the panel a series of answers that it must not accept, and then lets the tournament end on
// the server while a spin is under way and no poll is answered.
TEST_F(TournamentJourney, ContinuesAfterBadPollsAndCanEndDuringASpin)
{
    start("tournaments");
    game.player["boosters"]["tournament"] = 0;
    joinCup();
    auto model = SlotRoomTournamentPm::instance;
    auto answerWith = [](Ref<TournamentData> data) {
        auto answer = make<TournamentDataResponse>();
        answer->tournamentData = data;
        return answer;
    };
    wait(2000);
    // The standings from before the spin. The spin's answer brings new ones, so this object is no
    // longer the model's and can be changed below without touching what the panel shows.
    auto early = model->getTournamentData();
    spinToRest("Medium");
    wait(3000);
    const double score = run()["score"];
    ASSERT_EQ(own(kPanel, "scoreLabel"), score);

    // The panel ignores answers that are older than what it shows, and those about another tournament. Polls that are
    // never answered don't change it either.
    arrive(answerWith(early));
    // With 99 spins played these data would look like the newest, and with no spin left they would
    // end the match. The different id is what has to keep them out.
    early->id += 1, early->appUser()->totalSpinsPlayed = 99, early->appUser()->spinsLeft = 0;
    arrive(answerWith(early));
    EXPECT_EQ(model->getTournamentData()->appUser()->score, score);
    EXPECT_FALSE(model->isUserCompletedMatch());
    // This answer is older than a respin. Its data about the player are the same, but those about another player are
    // older.
    auto held = model->getTournamentData(), behind = make<TournamentData>();
    auto rival = make<TournamentPlayer>();
    // Picks a player other than the user: the second row if the user is in the first, otherwise
    // the first. The score of -1 would be easy to notice if it were taken over.
    rival->id = held->players[held->players[0]->isAppUser() ? 1 : 0]->id, rival->score = -1;
    behind->id = held->id;
    behind->players = make<List<Ref<TournamentPlayer>>>(std::initializer_list{held->appUser(), rival});
    arriveLate(answerWith(behind));
    // Compares the objects, not their contents: the model must still hold the very standings that
    // it had before the late answer.
    EXPECT_EQ(model->getTournamentData(), held);
    server.behave({{"what", kPoll}, {"how", "never"}, {"chance", 1}});
    allowError("");
    wait(15'000);
    EXPECT_EQ(own(kPanel, "scoreLabel"), score);

    // The first requests for the final standings fail, and the result is shown nevertheless.
    fail("orvixTournamentFacade.getTournamentData", 2);
    server.behave({{"what", kSpin}, {"how", "late"}, {"ms", 1500}});
    // The tournament is over on the server from now on, while the client starts a spin whose
    // answer takes another 1.5 seconds.
    run()["expiry"] = game.now();
    beginSpin();
    waitFor("backToLobbyButton");
    waitFor("'The tournament is over");
    waitFor("buttonsPanel/playAgainButton");
    waitFor("roomImageHolder");
    wait(1000);
    EXPECT_EQ(server.timesAsked(kAcknowledge), 1);
    // The back key closes the result, which lies above the standings. The standings must remain
    // and show the final ranks.
    press("AC Back");
    waitUntilGone("roomImageHolder");
    picture("tournament's final standings");
    // A long list can contain labels that are outside the visible part. The winner's label counts
    // if it reads 1 and there is a place on the screen where it can be tapped.
    auto showsWinner = [&](auto& rank) { return as<ITextField>(rank)->text() == "1" && placeToTap(rank); };
    EXPECT_TRUE(std::ranges::any_of(findAll("rankLabel"), showsWinner));
    tap("backToLobbyButton");
    waitForLobby();
    server.behave({{"what", kPoll}, {"how", "well"}});
}

TEST_F(TournamentJourney, ClosingTheStandingsLeadsBackToTheNormalGame)
{
    start("tournaments");
    game.player["boosters"]["tournament"] = 0;
    joinCup();
    wait(3000);
    // A poll between two automatic spins reports that no spin is left.
    ScriptingUtils::subscribe("RegularSpinHandlerBase.callForAutoSpinAfterDelay",
        {clock, [] { SlotRoomTournamentPm::instance->getTournamentData()->appUser()->spinsLeft = 0; }});
    turn([] {
        SlotMachinePm::instance->setAutoSpinsLeft(100);
        SlotRoomManager::instance->signals()->spinRequest()->dispatch();
    });
    waitFor("'You have used all your spins");
    waitUntilGone("'You have used all your spins");
    press("Escape");
    waitUntil("the end of the tournament", [] {
        auto model = SlotRoomTournamentPm::instance;
        // The model is checked first, because there may be none for a moment while the room
        // changes from the tournament to the normal game.
        return model && !model->isTournamentActive();
    });
    waitForRoom();
    // Most of the 100 automatic spins are still unused. They must not go on in the normal game,
    // where they would cost the player's own coins.
    EXPECT_FALSE(SlotMachinePm::instance->isAutoSpinActive());
    double balance = game.balance();
    spin("loss");
    // A lost spin lowers the balance by exactly the bet, which proves that spins cost coins again.
    EXPECT_EQ(game.balance(), balance - SlotMachinePm::instance->totalBet());
}

// Two tournaments have ended while the player was away, one with a prize and one without. Their
// results appear in the order in which they ended, and closing the first one pays its prize just
// as collecting would.
TEST_F(TournamentJourney, ResultsWaitForAPlayerWhoWasAway)
{
    device = kDesktop;
    start("tournament-results");
    const double before = game.balance();
    waitFor("rankWinLabel");
    wait(1500);
    EXPECT_EQ(textOf("winAmountLabel"), "25,000") << "the earlier one comes first";
    press("Escape");
    waitFor("rankNoWinLabel");
    wait(600);
    picture("tournament lost");
    // A lost tournament has nothing to collect, and a result that is shown in the lobby offers no
    // further game here.
    EXPECT_FALSE(sees("collectButton") || sees("playAgainButton"));
    tap("closeButton");
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), before + 25'000) << "the prize is also paid if the player doesn't collect it";

    openTournaments();
    tap("tournamentsHistoryButton");
    waitFor("viewButton");
    wait(600);
    picture("tournament history");
    tap("viewButton");
    waitFor("closePopupButton");
    wait(1500);
    picture("tournament standings on a desktop");
    EXPECT_FALSE(sees("timeRemainingLabel"));
    EXPECT_FALSE(sees("collectButton")) << "it is acknowledged";
    // The list creates rows for the part that is in view and a little more, so the count stays
    // well below the number of players.
    EXPECT_LT(findAll("background").size(), 35u) << "only some of the 60 rows are created";
    EXPECT_TRUE(ownRow() && placeToTap(ownRow())) << "the list opens at the player's own row";
    tap("closePopupButton");
    waitUntilGone("closePopupButton");
    tap("closeButton");
    waitUntilGone("closeButton");
    tap("backToLobbyButton");
    wait(1000);

    enter("Fish");
    // A player who enters the room in the normal way is told that a tournament runs there, and the
    // button next to the reels leads to its entry in the tournament lobby.
    waitFor("'A tournament is on!");
    wait(500);
    picture("tournament hint");
    tap("tournamentsButton");
    waitFor("tournamentsLobbyPanel/room_Fish");
}

TEST_F(TournamentJourney, AnAnswerNeedNotNameTheTournamentThatWasJoined)
{
    start("tournaments");
    openTournaments();
    // The player is joined here, directly on the server, to get a genuine answer. The client's own
    // request then receives this text without the id of the offer.
    Json answer = {{"success", true}, {"data", game.call(kJoin, {{"tournamentDefinitionId", 1}})}};
    answer["data"].erase("tournamentDefinitionId");
    server.behave({{"what", kJoin}, {"how", "rubbish"}, {"body", answer.dump()}});
    tap("tournamentsLobbyPanel/room_Fish");
    tap("playButton");
    waitForRoom();
    EXPECT_TRUE(ContestHelper::isContestActive());
    // The client knows which offer it asked for, so it has to link the new tournament to that
    // offer itself.
    EXPECT_TRUE(TournamentPm::instance->getTournamentDefinitionByTournamentId(answer["data"]["tournamentId"]));
}

TEST_F(TournamentJourney, AFailedJoinCanBeClosedAndChangesNothing)
{
    start("tournaments");
    openTournaments();
    allowError("");
    const double before = game.balance();

    game.player["tournaments"]["isFull"] = true;
    tap("tournamentsLobbyPanel/room_Fish");
    tap("playButton");
    waitFor("'You can't join this tournament");
    wait(500);
    picture("tournament refused");
    closePopups();
    game.player["tournaments"]["isFull"] = false;

    // One of the rooms has an entry fee and the other is free. In both cases a failed call must
    // leave no popup behind after the player has closed them.
    for (auto* room : {"room_Fish", "room_VezirUV"}) {
        fail(kJoin);
        tap(std::string("tournamentsLobbyPanel/") + room);
        tap("playButton");
        wait(1500);
        closePopups();
        EXPECT_EQ(openPopups(), 0);
    }
    fail("orvixTournamentFacade.getTournamentsHistory");
    tap("tournamentsHistoryButton");
    wait(1500);
    closePopups();

    // The answer arrives after the player has closed the popup. The player has joined the tournament nevertheless.
    server.behave({{"what", kJoin}, {"how", "late"}, {"ms", 2400}});
    tap("tournamentsLobbyPanel/room_VezirUV");
    waitFor("zeroEntryFeeMC");
    EXPECT_THAT(textOf("detailsLabel"), HasSubstr("DAILY TOURNAMENT"));
    int logins = server.timesAsked("roomFacade.loginToRoom");
    tap("playButton");
    wait(2200);
    tap("closeButton");
    waitForRoom();
    wait(4000);
    EXPECT_EQ(SlotRoomManager::instance->roomUniqueName(), "VezirUV");
    // Exactly one more login shows that the room is entered, and that it is not entered twice by
    // the popup and the late answer.
    EXPECT_EQ(server.timesAsked("roomFacade.loginToRoom"), logins + 1);
    EXPECT_TRUE(ContestHelper::isContestActive());
    EXPECT_EQ(game.balance(), before);
}

// Runs three sessions on one state. In the first the result can't be shown or acknowledged, so
// nothing is paid. In the second the prizes are paid although one answer is lost. In the third
// nothing appears and nothing is paid again.
TEST_F(TournamentJourney, APrizeIsPaidDespiteAMissingPackageAndFailedCalls)
{
    allowError("");
    start("tournament-results");
    game.enterScene("leaderboard-results");
    server.behave({{"what", "tournament-ended-popup.starpak"}, {"how", "status"}, {"status", 404}, {"chance", 1}});
    fail("slotLeaderboardFacade.acknowledgeEndedLeaderboard", 2);
    fail("betLeaderboardFacade.ackLeaderboard");
    const double before = game.balance();
    auto closeAll = [&] {
        // Popups that had to wait for an error popup only appear after a minute, when the trackers start.
        for (int round = 0; round < 40; ++round, wait(2000))
            press("Escape");
        waitForLobby();
    };
    waitFor("collectButton");
    closeAll();
    EXPECT_EQ(server.timesAsked("slotLeaderboardFacade.acknowledgeEndedLeaderboard"), 2);
    EXPECT_GT(logged("tournament-ended-popup.starpak"), 0);
    EXPECT_EQ(game.balance(), before);
    // The client must not show a prize that the server has not confirmed, so the displayed balance
    // has to stay unchanged as well.
    EXPECT_EQ(shownBalance(), before);

    server.behave({{"what", "tournament-ended-popup.starpak"}, {"how", "well"}});
    // The server carries out the call, but its answer gets lost. The client has to ask again, and
    // the repeated call must not pay twice.
    server.behave({{"what", kAcknowledge}, {"how", "lost"}});
    startAgain();
    waitFor("collectButton");
    closeAll();
    waitUntilAtRest();
    const double paid = game.balance();
    // The tournament's prize is 25,000. The prizes of the leaderboards, whose calls failed in the
    // first session, come on top of it.
    EXPECT_GT(paid, before + 25'000);
    EXPECT_EQ(game.player["tournaments"]["runs"][1]["acked"], true);

    startAgain();
    waitForLobby();
    wait(3000);
    EXPECT_EQ(openPopups(), 0);
    EXPECT_EQ(shownBalance(), paid);
}

// ---- Leaderboards ----

struct LeaderboardJourney : ContestJourney {
    static constexpr const char* kSlots = "_SlotLeaderboardDataView";
    static constexpr const char* kBets = "_BetLeaderboardGameView";

    static std::string in(std::string panel, const std::string& name) { return panel + "/" + name; }
};

// Follows both leaderboards through the announcement, a running round, their results and the start
// of the next round.
TEST_F(LeaderboardJourney, BothKindsAreFollowedFromRoundToRound)
{
    start("leaderboards");
    for (auto* board : {"slot", "bet"})
        game.player["leaderboards"][board].update({{"since", game.now() + 20'000}, {"seconds", 70}});
    waitForLobby();
    enter("Kites");
    for (auto* panel : {kSlots, kBets})
        waitFor(in(panel, "nextGameView"));
    wait(500);
    picture("leaderboards to come");
    for (auto* panel : {kSlots, kBets})
        waitFor(in(panel, "expandedView"));
    wait(8000);
    // Keeps the standings from before the spin, wrapped as answers to polls, to send them later as
    // outdated ones.
    auto earlySlots = make<SlotLeaderboardDataResponse>();
    earlySlots->leaderboardData = SlotRoomLeaderboardPm::instance->getLeaderboardData();
    auto earlyBets = make<BetLeaderboardResponse>();
    earlyBets->betLeaderboards = make<List<Ref<BetLeaderboard>>>();
    earlyBets->betLeaderboards->push(SlotRoomBetLeaderboardPm::instance->getLeaderboardByDefinitionId(2));

    beginSpin("Mega");
    wait(1100);
    for (auto* panel : {kSlots, kBets}) {
        // The player is the last of 40, so the panel shows the first three places and the last
        // two.
        EXPECT_THAT(ranksIn(panel), testing::ElementsAre(1, 2, 3, 39, 40)) << panel;
        EXPECT_EQ(own(panel, "scoreLabel"), 0) << "the score must not change before the reels have stopped";
    }
    waitUntilAtRest();
    wait(1500);
    const double win = SlotMachinePm::instance->roomState()->spinData->winSoFar;
    picture("leaderboards running");

    // The panels ignore answers that are older than the standings that they show.
    arriveLate(earlySlots);
    arriveLate(earlyBets);
    wait(1100);
    for (auto* panel : {kSlots, kBets}) {
        // The early standings hold a score of 0. If a late answer were accepted, the labels would
        // fall back from the win to 0.
        EXPECT_EQ(own(panel, "scoreLabel"), win) << panel;
        EXPECT_LT(own(panel, "rankLabel"), 39);
        EXPECT_TRUE(std::ranges::is_sorted(ranksIn(panel)));
    }

    for (auto* panel : {kSlots, kBets}) {
        tap(in(panel, "infoButton"));
        waitFor("'8th - 17th");
        wait(600);
        picture(std::string("leaderboard info") + panel);
        tap("closeButton");
        tap(in(panel, "minimizeButton"));
        wait(1000);
        // A minimised panel keeps the player's own row and hides the others.
        EXPECT_EQ(ranksIn(panel).size(), 1u);
        EXPECT_EQ(own(panel, "scoreLabel"), win);
    }
    picture("leaderboards minimized");

    // The results are shown in the room, one after the other.
    for (auto* board : {"slot", "bet"})
        game.player["leaderboards"][board]["scores"]["0"]["0"] = 1e6;
    const double before = game.balance();
    for (int results = 0; results < 2; ++results) {
        waitFor("collectButton", 180'000);
        wait(2500);
        // Both rounds end at the same time, but their results must queue: the second may appear
        // after the first has been collected.
        EXPECT_EQ(openPopups(), 1);
        picture("leaderboard won " + std::to_string(results));
        tap("collectButton");
        waitUntilGone("collectButton");
    }
    waitUntilAtRest();
    EXPECT_GE(game.balance(), before + 2 * 60'000);

    // The panels start the next round in different states: the one for the slot opens again, while
    // the one for bets stays minimised.
    waitFor(in(kSlots, "expandedView"));
    waitFor(in(kBets, "minimizedView"));
    wait(1000);
    for (auto* panel : {kSlots, kBets})
        EXPECT_EQ(own(panel, "scoreLabel"), 0) << "the next round";
}

TEST_F(LeaderboardJourney, AutomaticSpinsWaitUntilTheResultIsClosed)
{
    start("leaderboards");
    enter("Kites");
    waitFor(in(kSlots, "expandedView"));
    spinToRest("Medium");
    // The standings of the running round serve as an ended one, so the popup can be shown at a
    // chosen moment, right after the first of two automatic spins has been requested.
    auto ended = SlotRoomLeaderboardPm::instance->getLeaderboardData();
    turn([&] {
        SlotMachinePm::instance->setAutoSpinsLeft(2);
        SlotRoomManager::instance->signals()->spinRequest()->dispatch();
        make<SlotLeaderboardEndPopup>(ended)->show();
    });
    waitFor("placeLabel");
    wait(15'000);
    // The first spin has used one of the two. In 15 seconds the second would have started long
    // ago, if the open popup did not hold it back.
    EXPECT_EQ(SlotMachinePm::instance->autoSpinsLeft(), 1);
    closePopups();
    waitUntilAtRest();
    EXPECT_EQ(SlotMachinePm::instance->autoSpinsLeft(), 0);
    EXPECT_TRUE(SlotRoomManager::instance->slotMainStage()->spinButton()->enabled());
}

TEST_F(LeaderboardJourney, ALateAnswerDoesNotRestoreOldStandings)
{
    start("leaderboards");
    enter("Kites");
    waitFor(in(kBets, "expandedView"));
    auto time = [] { return SlotRoomBetLeaderboardPm::instance->getLeaderboardByDefinitionId(2)->time; };
    allowError("RPC TIMEOUT");
    // The server carries out the spin but holds its answer back, so the standings in that answer
    // grow old while the polls go on.
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "answerHeld"}});
    beginSpin("loss");
    const double spun = game.now();
    // The time of the standings has passed the start of the spin, so a poll has delivered data
    // that are newer than those in the held answer.
    waitUntil("a poll", [&] { return time() > spun; });
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "well"}});
    waitUntil("the end of the spin", [&] {
        // Checked on each pass of the wait, not just at the end, so that even a short return to
        // the old standings is noticed.
        EXPECT_GT(time(), spun);
        return SlotRoomManager::instance->isMainGameStateIdle();
    });
}

// The handlers throw while the panels are being updated after a spin. Both a win and a loss must
// still bring the game to rest, because otherwise the player could not spin again.
TEST_F(LeaderboardJourney, AFailingViewDoesNotBlockTheSpin)
{
    start("leaderboards");
    enter("Kites");
    waitFor(in(kSlots, "expandedView"));
    expectError("out of order");
    SlotRoomLeaderboardPm::instance->visuallyUpdateAppUserDataSignal->add([] { throw Error("out of order"); });
    SlotRoomBetLeaderboardPm::instance->updateView()->add([] { throw Error("out of order"); });
    for (auto* outcome : {"win", "loss"})
        spinToRest(outcome);
}

TEST_F(LeaderboardJourney, APlayerWhoKeepsSpinningSeesTheNextRound)
{
    start("leaderboards");
    enter("Kites");
    waitFor(in(kBets, "expandedView"));
    // A player who spins without a pause makes no polls. To imitate that, let all polls fail.
    allowError("");
    server.behave({{"what", kPoll}, {"how", "error"}, {"chance", 1}});
    auto model = SlotRoomBetLeaderboardPm::instance;
    auto held = model->getLeaderboardByDefinitionId(2), next = make<BetLeaderboard>();
    // The next round has a new id but the same definition, which tells the model that it follows
    // the one that is held.
    next->leaderboardId = held->leaderboardId + 1, next->definitionId = 2, next->betLevels = held->betLevels;
    next->startTime = next->time = game.now(), next->endTime = game.now() + 60'000;
    auto answer = make<SpinResponse>();
    answer->betLeaderboards = make<List<Ref<BetLeaderboard>>>(std::initializer_list<Ref<BetLeaderboard>>{next});
    turn([&] { model->onSpinResponse(answer); });
    // Stands for the time in which the reels turn. The model receives the round with the answer
    // and shows it in the later call, as after a real spin.
    wait(2000);
    turn([&] { model->visuallyUpdateAfterSpin(); });
    wait(3000);
    EXPECT_TRUE(sees(in(kBets, "expandedView")));
}

// A score normally grows, so a lower one could be taken for old data. After a lost double-up it is
// correct, though, and the panel must tell the two apart by where the answer comes from.
TEST_F(LeaderboardJourney, ALostDoubleUpLowersTheScoreButALatePollDoesNot)
{
    start("leaderboards");
    enter("Kites");
    waitFor(in(kSlots, "expandedView"));
    // Builds standings with two rows, the leader first and the player second. The id and times are
    // those of the running round, so that the rows are judged by their source and not rejected as
    // another round. Both lists are the same object.
    auto standings = [&](double own, double leader) {
        auto data = make<SlotLeaderboardData>();
        auto held = SlotRoomLeaderboardPm::instance->getLeaderboardData();
        data->id = held->id, data->startTime = held->startTime, data->expiryTime = held->expiryTime;
        data->top3List = data->appUserList = make<List<Ref<SlotLeaderboardPlayer>>>();
        for (auto [id, score] : {std::pair{-5., leader}, {double(game.player["user"]["id"]), own}}) {
            auto row = make<SlotLeaderboardPlayer>();
            row->userId = id, row->score = score, row->rank = data->appUserList->size() + 1;
            data->appUserList->push(row);
        }
        return data;
    };
    enum Source { DoubleUp, Poll, LatePoll };
    // The scores of the player and of the leader: first those in the answer, then those that are shown afterwards.
    const std::tuple<Source, double, double, double, double> answers[] = {{DoubleUp, 500, 9000, 500, 9000},
        {Poll, 500, 8000, 500, 8000}, {LatePoll, 400, 9500, 500, 8000}, {DoubleUp, 200, 9600, 200, 9600},
        {Poll, 200, 9700, 200, 9700}};
    for (auto [source, ownTold, leaderTold, ownShown, leaderShown] : answers) {
        auto poll = make<SlotLeaderboardDataResponse>();
        auto doubled = make<DoubleUpSpinResponse>();
        // Both answers are filled with the same standings, but just one of them is sent, depending
        // on the source.
        poll->leaderboardData = doubled->slotLeaderboardData = standings(ownTold, leaderTold);
        if (source == DoubleUp)
            SlotRoomLeaderboardPm::instance->onDoubleUpSpinResponse(doubled);
        else
            source == Poll ? arrive(poll) : arriveLate(poll);
        wait(2200);
        std::vector<double> shown;
        for (auto& label : findAll(in(kSlots, "scoreLabel")))
            shown.push_back(numberOf(in(kSlots, label->parent()->name().str() + "/scoreLabel")));
        // The order in which the labels are found doesn't matter, so the scores are compared as a
        // set. The leader's score differs in each step and therefore names the failing one.
        EXPECT_THAT(shown, testing::UnorderedElementsAre(ownShown, leaderShown)) << leaderTold;
    }
}

TEST_F(LeaderboardJourney, EventButtonsDoNotCoverThePanelAndAMatchReplacesIt)
{
    start("leaderboards");
    for (auto* scene : {"match-running", "cash-back", "challenge"})
        game.enterScene(scene);
    enter("Fish");
    EXPECT_FALSE(sees(kSlots));
    // Gives the right edge of the bar with the event buttons. It is looked up on each call,
    // because the second half of the test starts the game anew.
    auto signs = [&] { return boundsOf(find("featureBar_TOP_LEFT")).right(); };
    auto player = boundsOf(find("player0"));
    EXPECT_LT(signs(), player.x + 10);
    // The player's view has to fit between the buttons and the first reel, so it is checked on
    // both sides.
    EXPECT_LT(player.right(), boundsOf(SlotRoomManager::instance->slotReelsManager()->getReelSymbolRL(0, 0)).x);
    picture("a match beside signs");

    start("leaderboards");
    game.enterScene("cash-back");
    enter("Kites");
    waitFor(in(kSlots, "infoButton"));
    wait(1500);
    EXPECT_LT(signs(), boundsOf(find(in(kSlots, "infoButton"))).x);
    picture("leaderboards beside signs");
}

TEST_F(LeaderboardJourney, InAnUprightWindowThePanelsStandAboveTheGame)
{
    start("leaderboards");
    enter("Kites");
    waitFor(in(kSlots, "player_0"));
    waitFor(in(kBets, "player_0"));
    turnDevice();
    wait(1000);
    picture("leaderboards: upright");
    auto left = boundsOf(find(in(kSlots, "player_0"))), reels = boundsOf(find("_reelsFrameView")),
         right = boundsOf(find(in(kBets, "player_0")));
    // After turning, the former height of the device is the width of the window. The reels must
    // fill more than 90 percent of it.
    EXPECT_GT(reels.width, 0.9 * device.height);
    // The lower edge of the taller panel must be above the upper edge of the reels. Heights grow
    // downwards, hence the smaller value.
    EXPECT_LT(std::max(left.bottom(), right.bottom()), reels.y);
}

// Three results wait for the player: two with a prize and one without. The first is closed with
// the back key and the second is collected, and both prizes must be paid. After a restart the
// balance must still be the same.
TEST_F(LeaderboardJourney, ResultsWaitForAPlayerWhoWasAwayAndArePaidOnce)
{
    start("leaderboard-results");
    const double before = game.balance();
    waitFor("collectButton");
    wait(600);
    const double bets = numberOf("winAmountLabel");
    press("AC Back");
    waitUntilGone("collectButton");
    // The same button name now belongs to the second result, so the first popup must be gone
    // before this wait, or its amount would be read twice.
    waitFor("collectButton");
    const double slots = numberOf("winAmountLabel");
    tap("collectButton");
    waitFor("'No prize this time");
    wait(600);
    picture("leaderboard lost");
    tap("closeButton");
    waitUntilAtRest();
    EXPECT_GT(std::min(bets, slots), 0);
    EXPECT_EQ(shownBalance(), before + bets + slots);

    startAgain();
    waitForLobby();
    enter("Kites");
    allowError("");
    fail("betLeaderboardFacade.getMoreData");
    tap(in(kBets, "infoButton"));
    wait(1500);
    closePopups();
    fail("slotLeaderboardFacade.getLeaderboardsHistory");
    // The request for the history fails in the first round and works in the second. An error must
    // leave the buttons usable, so that the player can simply try again.
    for (bool fails : {true, false}) {
        tap(in(kSlots, "infoButton"));
        tap("historyButton");
        if (fails)
            wait(1500), closePopups();
    }
    waitFor("'Ocean Masters");
    wait(600);
    picture("leaderboard history");
    closePopups();
    EXPECT_EQ(game.balance(), before + bets + slots);
}

TEST_F(LeaderboardJourney, AResultShowsTheBetLevelOnWhichThePlayerHasPlayed)
{
    start("leaderboard-results");
    // Without scores for the slot leaderboard, the result of the bet leaderboard is the one that
    // appears.
    game.player["leaderboards"]["slot"]["scores"] = Json::object();
    // The player would be the last one on each level, but has only played on one of them.
    game.player["leaderboards"]["bet"]["scores"] = {{"0", {{"1", 2000}}}};
    waitFor("'YOU FINISHED 40th");
    wait(1000);
    picture("leaderboard result of the last one");
    EXPECT_EQ(numberOf(ownRow()->name().str() + "/scoreLabel"), 2000);
}

// ---- The ace tournament ----

struct AceJourney : ContestJourney {
    static constexpr const char* kJoin = "aceTournamentFacade.joinTournament";
    static constexpr const char* kAsk = "aceTournamentFacade.collectFlyingObjectsAndGetTournamentData";

    // Refers directly to the server's state of the run, so tests can set scores and times by
    // assignment.
    Json& run() { return game.player["aceTournament"]["run"]; }
    bool canSpin() { return SlotRoomManager::instance->slotMainStage()->spinButton()->enabled(); }
    // Enters the room without joining. The first number is the length of the race and the second
    // the wait before its start. The player sees the offer with its join buttons afterwards.
    void enterToWatch(int seconds, int waitSeconds)
    {
        start("ace-tournament");
        game.player["aceTournament"].update({{"seconds", seconds}, {"waitSeconds", waitSeconds}});
        openTournaments();
        tap("tournamentsLobbyPanel/room_Vuzedivaza");
        waitForRoom();
    }
};

// Follows the money as well: -5,000 for joining and +20,000 for winning give +15,000, playing
// again gives +10,000, and the second prize gives +30,000.
TEST_F(AceJourney, IsPlayedFromJoiningToThePrizeAndAgain)
{
    enterToWatch(40, 10);
    const double before = game.balance();
    waitFor("joinButton0/freeEntryMC");
    wait(600);
    picture("ace offer");
    // The offer must survive the Escape key: the button for the second bet is tapped right after
    // it. That bet has no free entry, unlike the first one.
    press("Escape");
    wait(1000);
    EXPECT_FALSE(sees("joinButton1/freeEntryMC"));
    tap("joinButton1");
    waitFor("'THE RACE STARTS IN");
    wait(3000);
    picture("ace waiting");
    EXPECT_EQ(shownBalance(), before - 5000);
    EXPECT_FALSE(canSpin());
    waitUntilGone("'THE RACE STARTS IN");
    wait(800);
    picture("ace countdown");
    EXPECT_EQ(openPopups(), 0) << "the countdown covers nothing";
    tap("_autoSpinButton/_button");
    wait(300);
    EXPECT_FALSE(canSpin() || sees("option0")) << "automatic spins would be refused";
    waitUntil("the start of the tournament", [&] { return canSpin(); });

    // Standings from the start of the race, kept to arrive late after the score has grown.
    auto early = SlotRoomAceTournamentPm::instance->tournamentData();
    waitFor("flyingObject");
    wait(2000);
    picture("ace flight");
    tap("flyingObject/button");
    wait(1000);
    const double caught = numberOf("player_appUser/scoreLabel");
    EXPECT_GE(caught, 100) << "the score changes before the server knows of it";
    spin("Mega");
    waitFor("' wins big");
    wait(1000);
    picture("ace running");
    EXPECT_EQ(run()["caughtScore"], caught);
    EXPECT_EQ(shownBalance(), before - 5000);
    run()["spinsScore"] = 9000;
    spinToRest("loss");
    arriveLate(early);
    wait(1500);
    // The displayed score is the sum of both parts. If the object brought 100, the label reads
    // 9,100. The first row shows the same number, because the player leads.
    EXPECT_EQ(numberOf("player_appUser/scoreLabel"), 9000 + caught);
    EXPECT_EQ(numberOf("player_0/scoreLabel"), 9000 + caught);

    // The time runs out while the reels turn, and while objects are still flying or waiting for their start.
    auto data = SlotRoomAceTournamentPm::instance->tournamentData();
    // Leaves 1.2 seconds until the end. The answer to the spin takes 2 seconds, so it arrives when
    // the race is already over.
    wait(data->endTime - game.now() - 1200);
    SlotRoomAceTournamentPm::instance->tournamentData()->newFlyingObjects =
        make<List<Text>>(std::initializer_list<Text>{"Gem", "Unknown", "Gem", "Gem"});
    server.behave({{"what", kSpin}, {"how", "late"}, {"ms", 2000}});
    beginSpin("loss");
    waitFor("'Counting the scores");
    wait(600);
    picture("ace counting");
    waitFor("collectButton");
    wait(4000);
    picture("ace won");
    EXPECT_FALSE(sees("flyingObject") || canSpin());
    EXPECT_EQ(textOf("winLabel"), "YOU FINISHED 1st!");
    EXPECT_EQ(run()["caughtScore"], caught) << "the objects were reported once";
    // Older standings of the same race, in which it is still running, must not replace the result
    // that is on the screen.
    arrive(data);
    tap("collectButton");
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), before + 15'000);
    EXPECT_EQ(openPopups(), 1);

    tap("playAgainButton");
    waitFor("'THE RACE STARTS IN");
    wait(1000);
    EXPECT_EQ(shownBalance(), before + 10'000);
    EXPECT_EQ(numberOf("player_appUser/scoreLabel"), 0);
    tap("closeButton");
    waitForLobby();
    // From the lobby the client must not go on asking about a race that the player has left, so
    // the number of calls has to stay the same for ten seconds.
    int asked = server.timesAsked(kAsk);
    wait(10'000);
    EXPECT_EQ(server.timesAsked(kAsk), asked);

    // The tournament ends while the player is away.
    run()["spinsScore"] = 9000;
    // The race takes 10 seconds of waiting and 40 of playing. This wait covers both, so it has
    // certainly ended when the player returns.
    wait(50'000);
    openTournaments();
    tap("tournamentsLobbyPanel/room_Vuzedivaza");
    waitFor("collectButton");
    wait(1000);
    tap("closeButton");
    waitForLobby();
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), before + 30'000);
}

TEST_F(AceJourney, LateAnswersLoseNothingAndThePlayerCanAlwaysJoinAgain)
{
    enterToWatch(60, 0);
    tap("joinButton1");
    waitUntil("the start of the tournament", [&] { return sees("player_appUser") && canSpin(); });
    // Moves the next object of the server to the end of the race, and the wait below lets earlier
    // ones disappear. The only object to be seen afterwards is then the one that the test adds.
    run()["nextFlight"] = run()["end"];
    wait(12'000);
    auto model = SlotRoomAceTournamentPm::instance;

    // Standings from a poll arrive before those of a spin, which contain an object that must still fly.
    auto ofSpin = make<AceTournamentData>();
    ofSpin->tournamentId = run()["id"];
    ofSpin->newFlyingObjects = make<List<Text>>(std::initializer_list<Text>{"Gem"});
    EXPECT_FALSE(sees("flyingObject"));
    model->updateTournamentData(ofSpin, true);
    // Sends the model's own standings as if a poll had brought them. The object from the spin has
    // not started yet and must not be lost through this replacement.
    arrive(model->tournamentData());
    // The update is shown twice, but the object must start once. Otherwise the player could catch
    // it twice.
    for (int times = 0; times < 2; ++times) {
        model->visuallyUpdateAfterSpin();
        wait(1500);
    }
    EXPECT_EQ(findAll("flyingObject").size(), 1u);

    // The server postpones the end after the client has already announced it.
    model->tournamentData()->endTime = game.now();
    server.behave({{"what", kAsk}, {"how", "late"}, {"ms", 1500}, {"times", 2}});
    waitFor("'Counting the scores");
    waitUntilGone("'Counting the scores", 8000);
    spinToRest("loss");

    // The tournament ends on the server before the client knows it.
    run()["end"] = game.now();
    expectError("The tournament is not being played");
    tap("_spinButton");
    waitFor("playAgainButton");
    wait(1000);
    auto closed = model->tournamentData();
    tap("playAgainButton");
    waitUntil("the next start", [&] { return openPopups() == 0 && canSpin(); });

    // A late answer about the last tournament must not affect the next one.
    closed->time = game.now();
    arrive(closed);
    wait(1500);
    EXPECT_EQ(openPopups(), 0);
    spinToRest("win");
    EXPECT_GT(run()["spinsScore"], 0);
}

TEST_F(AceJourney, ASpinThatIsAnsweredAfterTheResultChangesNothing)
{
    enterToWatch(40, 0);
    tap("joinButton1");
    waitUntil("the start of the tournament", [&] { return sees("player_appUser") && canSpin(); });
    auto data = [] { return SlotRoomAceTournamentPm::instance->tournamentData(); };
    // The spin begins one second before the end, and its answer is held until the result is on the
    // screen.
    wait(data()->endTime - game.now() - 1000);
    allowError("RPC TIMEOUT");
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "answerHeld"}, {"chance", 1}});
    beginSpin("loss");
    waitFor("playAgainButton");
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "well"}});
    waitUntil("the end of the spin", [&] {
        // The answer to the spin describes a race that still ran. The closed state must hold on
        // each pass of the wait, as the race would otherwise seem to start again.
        EXPECT_TRUE(data()->closed);
        return SlotRoomManager::instance->isMainGameStateIdle();
    });
    wait(1000);
    EXPECT_FALSE(sees("'Counting the scores"));
}

TEST_F(AceJourney, ThePlayerCanLeaveEvenIfTheServerFails)
{
    enterToWatch(8, 0);
    allowError("");
    game.player["aceTournament"]["isFull"] = true;
    tap("joinButton2");
    waitFor("'You can't join this race");
    tap("closeButton");
    game.player["aceTournament"]["isFull"] = false;

    // A free entry needs no coins. The player has joined, even if the popup is closed while it still appears.
    game.player["user"]["balance"] = 0;
    UserPm::instance->updateUserBalance(0);
    tap("joinButton0");
    press("Escape");
    waitUntil("the start of the tournament", [&] { return sees("player_appUser"); });

    // At the end, both the polls and the requests for the result fail.
    server.behave({{"what", kPoll}, {"how", "error"}, {"chance", 1}});
    // This call keeps failing until the end of the test. When the polls work again below, the
    // result has to come from one of them.
    server.behave({{"what", kAsk}, {"how", "error"}, {"chance", 1}});
    waitFor("'Counting the scores");
    wait(12'000);
    // While the scores can't be fetched, the player must not be trapped behind the message.
    EXPECT_TRUE(canTap("closeButton"));
    EXPECT_EQ(openPopups(), 1);
    press("Escape");
    waitUntilGone("'Counting the scores");
    server.behave({{"what", kPoll}, {"how", "well"}});
    waitFor("'No prize this time");
    press("Escape");
    wait(600);
    picture("ace lost");

    // A player without enough coins who wants to play again can choose another bet.
    tap("playAgainButton");
    waitFor("joinButton0");
    // The free entry has been used, so the same button now has a price.
    EXPECT_FALSE(sees("freeEntryMC"));
    game.pay(5000);
    UserPm::instance->updateUserBalance(5000);
    fail(kJoin);
    tap("joinButton0");
    wait(1500);
    closePopups();
    waitForLobby();
}

// The server charges the entry when it handles the call, not when the player sees the answer. The
// client must therefore apply the late answer even in the lobby, or its balance would be 5,000 too
// high.
TEST_F(AceJourney, APlayerWhoLeavesBeforeTheAnswerHasPaidToJoin)
{
    enterToWatch(40, 10);
    const double before = game.balance();
    server.behave({{"what", kJoin}, {"how", "late"}, {"ms", 4000}});
    tap("joinButton1");
    tap("closeButton");
    waitForLobby();
    wait(5000);
    EXPECT_EQ(game.balance(), before - 5000);
    EXPECT_EQ(shownBalance(), before - 5000);
}

// The client repeats the call until it gives up, which can take minutes. The server must have
// charged the entry just once, and the display has to catch up with the real balance although no
// answer to joining arrived.
TEST_F(AceJourney, AJoinWhoseAnswersAreAllLostIsPaidAndShown)
{
    enterToWatch(40, 10);
    const double before = game.balance();
    allowError("");
    server.behave({{"what", kJoin}, {"how", "lost"}, {"chance", 1}});
    tap("joinButton1");
    waitUntil("the error", [] { return ErrorPopup::isOpen(); }, 200'000);
    closePopups();
    waitForLobby();
    EXPECT_EQ(game.balance(), before - 5000);
    waitUntil("the balance", [&] { return shownBalance() == game.balance(); });
}

TEST_F(AceJourney, AnInvitationLeadsToItsRoomOrToTheStore)
{
    device = kDesktop;
    start("ace-invitation");
    waitUntil("the invitation", [&] { return canTap("'LET"); });
    wait(2500);
    picture("ace invitation");
    tap("collectButton");
    waitForRoom();
    tap("androidButton");
    wait(500);
    picture("ace on a desktop");
    // Leaving through the store button must open exactly one page outside the game.
    EXPECT_EQ(system->opened->size(), 1);
    press("Escape");
    wait(1000);
    tap("closeButton");
    waitForLobby();
}

// ---- The rules, for a player of level 12 ----

struct ContestRules : ContestJourney {
    void SetUp() override
    {
        start();
        waitForLobby();
        me = game.player["user"]["id"];
    }
    // Builds a record in the same way as an answer from the server: the fields are wrapped with
    // their type id, turned into text and parsed. The test thus also covers how the names and
    // types of the fields are read.
    template <class T> static Ref<T> read(const char* typeId, const Json& fields)
    {
        return as<T>(OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(wire(typeId, fields).dump())));
    }
    double me = 0;
};

TEST_F(ContestRules, TheRecordsCalculateAmountsLevelsAndPhases)
{
    // Pairs of minimum level and multiplier, with the multiplier expected for level 12. Steps
    // above 12 don't count, and without a reached step it is 1. In the third ladder the unsorted
    // step for level 10 must not replace the 3.
    const std::pair<std::vector<std::pair<int, int>>, double> ladders[] = {
        {{}, 1}, {{{1, 1}, {12, 2}, {13, 5}}, 2}, {{{1, 3}, {30, 9}, {10, 2}}, 3}, {{{20, 9}}, 1}};
    UserPm::instance->userXpLevel()->contestMultiplier = 1.5;
    for (auto& [steps, multiplier] : ladders) {
        Json levels = Json::array();
        for (auto [level, factor] : steps)
            levels.push_back(wire("381", {{"minLevel", level}, {"multiplier", factor}}));
        auto offer = read<TournamentDefinition>("379", {{"entryFee", 100}, {"levelDefinitions", levels}});
        // The amount is multiplied by the factor of the player's level, 1.5, and by that of the
        // ladder. For the second ladder this is 100 * 1.5 * 2 = 300.
        EXPECT_EQ(offer->entryFee(), 150 * multiplier) << levels;
    }
    auto offer = read<TournamentDefinition>(
        "379", {{"topPrize", 100}, {"vipLevelBased", true}, {"completedTournament", 1}, {"tournamentExpiryTime", 5}});
    // An offer that is based on the VIP level keeps its prize as it was sent, although the factor
    // of 1.5 is still set.
    EXPECT_EQ(offer->topPrize(), 100);
    EXPECT_TRUE(offer->completedTournament);
    // NaN stands for an unknown expiry time and must leave the known one untouched.
    offer->updateTournamentData(3, NaN, false);
    EXPECT_EQ(offer->tournamentExpiryTime, 5);
    EXPECT_EQ(read<JoinTournamentResponse>("375", {{"joinStatus", "RejectedNotEnoughMoney"}})->joinStatus,
        TournamentJoinStatus::RejectedInsufficientFunds.ref());

    auto level = [&](double minBet, int rank, double win) {
        return wire("3DPg",
            {{"minBet", minBet},
                {"appUserList", Json::array({wire("AFgd", {{"userId", me}, {"rank", rank}, {"winAmount", win}})})}});
    };
    auto board =
        read<BetLeaderboard>("JavF", {{"betLevels", {level(100, 9, 100), level(500, 4, 250), level(1000, 7, 0)}}});
    // A bet belongs to the highest level whose minimum it reaches: 499 still gets the level of
    // 100. A bet of 50 is below each minimum and gets the last level.
    for (auto [bet, minBet] : {std::pair{499, 100}, {500, 500}, {5000, 1000}, {50, 1000}})
        EXPECT_EQ(board->getBetLevelByBetAmount(bet)->minBet, minBet) << bet;
    // Wins are added over the levels, 100 + 250 + 0, while the best rank is the smallest of 9, 4
    // and 7.
    EXPECT_EQ(board->getAppUserTotalWin(), 350);
    EXPECT_EQ(board->getAppUserBestRank(), 4);
    EXPECT_EQ(read<BetLeaderboard>("JavF", {{"betLevels", Json::array({level(1, 1, -1)})}})->getAppUserTotalWin(), -1);
    EXPECT_FALSE(read<BetLeaderboard>("JavF", Json::object())->getBetLevelByBetAmount(100));

    const double now = GameClock::instance->nowTime();
    // Start and end are relative to now. A race that starts exactly now is being played, and one
    // that ends exactly now is over. The closed flag matters after the end, so the second row is
    // still Playing.
    const std::tuple<int, int, bool, const char*> phases[] = {
        {1, 9, false, "Pending"}, {0, 9, true, "Playing"}, {-9, 0, false, "Ended"}, {-9, 0, true, "Closed"}};
    for (auto [start, end, closed, status] : phases)
        EXPECT_EQ(
            read<AceTournamentData>("ClX8", {{"startTime", now + start}, {"endTime", now + end}, {"closed", closed}})
                ->tournamentStatus()
                ->name(),
            status);
}

TEST_F(ContestRules, EachEndedContestIsHandledOnceInOrder)
{
    auto tournaments = TournamentTrackingPm::instance;
    auto report = [&](std::vector<std::pair<int, int>> idsAndTimes) {
        Json ended = Json::array();
        for (auto [id, time] : idsAndTimes)
            ended.push_back(wire("376", {{"id", id}, {"closedTime", time}}));
        tournaments->onEndedTournamentsDataResponse(
            read<EndedTournamentsDataResponse>("373", {{"tournaments", ended}}));
    };
    // Marked before the server reports it, so number 5 must be skipped when it arrives later.
    tournaments->markTournamentHasShown(5);
    report({{1, 10}, {2, 9}, {3, 10}, {4, 1}});
    report({{1, 10}, {5, 0}});
    tournaments->markTournamentHasShown(4);
    std::vector<double> taken;
    while (auto next = tournaments->removeEarliestEndedTournament())
        taken.push_back(next->id);
    // Number 1 was reported twice but comes once, 4 and 5 count as shown, and the rest is sorted
    // by closing time: 2 closed at 9, and 1 and 3 at 10 in the order of the report.
    EXPECT_THAT(taken, testing::ElementsAre(2, 1, 3));
    // Polls may repeat a tournament that has already been taken. It must not become a new
    // notification.
    report({{2, 9}});
    EXPECT_FALSE(tournaments->hasNotificationsToShow());

    auto jackpots = RaraJackpotTrackingPm::instance;
    auto ended = make<EndedRaraJackpotsDataResponse>();
    ended->jackpots = make<List<Ref<RaraJackpotData>>>();
    ended->jackpots->push(make<RaraJackpotData>());
    ended->jackpots->last()->id = 7;
    jackpots->onEndedRaraJackpotsDataResponse(ended);
    jackpots->setIgnoreEndedJackpotId(7);
    // An ignored jackpot is held back but not dropped: it still counts as waiting, and it can be
    // taken once it is no longer ignored.
    EXPECT_TRUE(jackpots->hasNotificationsToShow() && !jackpots->removeEarliestEndedRaraJackpot());
    jackpots->clearIgnoreEndedJackpotId();
    EXPECT_TRUE(jackpots->removeEarliestEndedRaraJackpot());
}

TEST_F(ContestRules, MissingDataOnlyDisableTheirFeature)
{
    // Outside a contest the number of spins is -1, which differs from 0, the value for a contest
    // whose spins are used up.
    EXPECT_EQ(ContestHelper::spinRemaining(), -1);
    TournamentPm::instance->showTournamentJoinPopup(1);
    SlotLeaderboardsPm::instance->onSlotLeaderboardPrizePoolResponse(make<UserSlotLeaderboardsResponse>());
    EXPECT_EQ(SlotLeaderboardsPm::instance->getLeaderboardPrizePool(1), -1);
    BetLeaderboardPm::instance->onDefinitionsResponse(
        read<BetLeaderboardDefinitionResponse>("hQER", {{"definitions", Json::array({wire("8U03", {{"id", 2}})})}}));
    EXPECT_EQ(BetLeaderboardPm::instance->getLeaderboardDefinitionPrizePool(2, 100), -1);
    EXPECT_TRUE(BetLeaderboardPm::instance->getDefinitionsWithRoomId(1)->isEmpty());
    BetLeaderboardTrackingPm::instance->onEndedLeaderboardsDataResponse(
        read<EndedBetLeaderboardsResponse>("6Yzd", {{"endedBetLeaderboards", Json::array({wire("DayH")})}}));
    EXPECT_FALSE(BetLeaderboardTrackingPm::instance->hasNotificationsToShow());
    expectError("No ace tournament has the id 7");
    AceTournamentPm::instance->loginToTournament(7);

    // A tournament whose room doesn't exist must not start in the next room.
    expectError("The ace tournament 8 has an unknown room");
    expectError("The tournament 9 has an unknown room");
    AceTournamentPm::instance->updateDefinition(read<AceTournamentDefinition>("jD1e", {{"id", 8}, {"roomId", 12345}}));
    AceTournamentPm::instance->loginToTournament(8);
    JoinTournamentPopup::enterTournamentRoom(9, 12345);
    // Both ids must stay at -1. A remembered id would be picked up by whichever room the player
    // enters next.
    EXPECT_EQ(SharedSlotRoomVars::instance()->aceTournamentDefinitionId, -1);
    EXPECT_EQ(SharedSlotRoomVars::instance()->tournamentId, -1);

    // The result is shown even if it lacks the player's row, the offer, the room and the kind.
    game.player["tournaments"]["spins"] = 1;
    double id = game.call("orvixTournamentFacade.joinTournament", {{"tournamentDefinitionId", 2}})["tournamentId"];
    game.player["tournaments"]["runs"][0]["expiry"] = game.now();
    make<TournamentEndedPopup>(read<TournamentData>("376", {{"id", id}}), nullptr)->show();
    waitFor("rankNoWinLabel");
    tap("closeButton");
    waitForLobby();

    // Standings without the player's row must not replace those of a spin, which have it. After a spin with standings,
    // the next poll can be later.
    enter("Fish");
    auto model = SlotRoomTournamentPm::instance;
    model->setActiveTournament(id);
    EXPECT_EQ(ContestHelper::spinRemaining(), -1);
    model->onTournamentDataResponse(
        read<TournamentDataResponse>("378", {{"tournamentData", wire("376", {{"id", id}})}}));
    // Unknown is not the same as finished: without the player's row nothing says that the spins
    // are used up, so the match must not end.
    EXPECT_FALSE(model->isUserCompletedMatch());
    auto spin = make<SpinResponse>();
    spin->tournamentData = read<TournamentData>("376",
        {{"id", id}, {"players", Json::array({wire("382", {{"id", me}, {"spinsLeft", 8}, {"totalSpinsPlayed", 2}})})}});
    model->onSpinResponse(spin);
    EXPECT_EQ(ContestHelper::spinRemaining(), 8);
    // A spin with standings makes a poll unnecessary for about five seconds: after 4.9 seconds
    // there is still no request, and after 5.1 seconds there is one.
    wait(4900);
    EXPECT_FALSE(model->createDataPollingRequest());
    wait(200);
    EXPECT_TRUE(model->createDataPollingRequest());
}
