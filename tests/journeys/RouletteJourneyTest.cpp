/*
 * Drives the roulette room through its screen and compares what the player sees with the state and
 * the request log of a simulated server. A test puts values into the server's player data, taps or
 * calls the room's model, and waits until the client has caught up. The fixture's helpers carry
 * this cycle: a winning number is prepared, the wheel is awaited, and then the next time for bets.
 * The later tests run the same cycle with late answers, errors, hooks that throw and a bad
 * network.
 */
#include "tests/journeys/CasinoJourney.h"

#include "GameSignals.h"
#include "OrvixEnvironment.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ScriptingUtils.h"
#include "data/lobby/DemoHook.h"
#include "data/roulette/RouletteRequests.h"
#include "data/roulette/RouletteResponses.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "v00/ui/roulette/RouletteRoomManager.h"
#include "v00/ui/roulette/RouletteSpinAnimationLinkages.h"
#include "v00/ui/roulette/controls/RouletteResultHistoryEntryFactory.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"

#include <numbers>
#include <set>

using sample::Json;

constexpr const char *kPoll = "rouletteFacade.pollGameData", *kBets = "rouletteFacade.updatePlayerBets",
                     *kAck = "rouletteFacade.ackGame", *kLeave = "rouletteFacade.leaveGame";

struct RouletteJourney : CasinoJourney {
    // Reads the singleton on every call instead of keeping it. It is null once the room has been
    // left, so the result must not be used there.
    static Ref<RouletteRoomPm> model() { return RouletteRoomPm::instance; }
    // Returns a reference into the server's own data, so that writing to it changes what the
    // server does next.
    Json& table() { return game.player["roulette"]; }

    void waitForBets()
    {
        // A game that is already running has to end first, hence the longer patience.
        waitUntil("the time for bets", [] { return model()->isBetPlacingAllowed(); }, 3 * kPatience);
    }
    void waitForWheel() { waitFor("wheelHolder/ball", 3 * kPatience); }

    // Plays a game with the bets that are on the table. `number` wins.
    void playOut(int number)
    {
        table()["prepared"] = Json::array({number});
        tap("spinButton");
        // Without this step, the next wait could end at once, because bets are still allowed until
        // the spin begins.
        waitForWheel();
        waitForBets();
    }

    // Returns the number on which the ball lies on the screen.
    int numberUnderBall()
    {
        // The numbers in the order of the pockets, starting at the pocket that lies at x = 0 with
        // a negative y. The index grows with the angle.
        const int wheel[] = {0, 28, 9, 26, 30, 11, 7, 20, 32, 17, 5, 22, 34, 15, 3, 24, 36, 13, 1, 37, 27, 10, 25, 29,
            12, 8, 19, 31, 18, 6, 21, 33, 16, 4, 23, 35, 14, 2};
        Point at = GuiUtils::convertPoint(find("ball"), find("pockets"));
        // The angle becomes a number of pockets, rounded to the nearest one. A ball at x = 0 with
        // a positive y has the angle pi, thus index 19 and the number 37. The angle is negative
        // for a negative x: one pocket before the start gives -1, and adding 38 before the
        // remainder turns that into index 37, the number 2.
        return wheel[(std::lround(std::atan2(at.x, -at.y) / (2 * std::numbers::pi) * 38) + 38) % 38];
    }

    std::string latestNumber()
    {
        // The history entry shows its number as the label of its first child, such as "#2".
        return as<RaraClip>(as<RaraClip>(find("entry0"))->getChildAt(0))->currentLabel().str();
    }

    // The listener receives the join point itself, so it can replace the data, halt the execution
    // or throw into the hooked call.
    void onHook(Text name, std::function<void(Ref<AspectJoinPoint>)> listener)
    {
        ScriptingUtils::registerAspectInRoomContext(
            name, {clock, [listener](Value point) { listener(point.as<AspectJoinPoint>()); }});
    }
};

TEST_F(RouletteJourney, EveryKindOfBetIsPlacedByTouchAndPaidAtItsOdds)
{
    startRich();
    waitForLobby();
    tap("casinoLobbyButton");
    wait(1500);
    picture("the casino's page");
    listenFor("com.orvanta.roulette.sounds.PlaceYourBetsPlease_");
    listenFor("com.orvanta.roulette.sounds.NoMore");
    walkTo("Atlantic");
    EXPECT_FALSE(canTap("spinButton") || sees("repeatButton") || sees("devDataArea"));

    // The bets, each with the number of chips that it returns if the 2 wins.
    const std::pair<std::string, int> bets[] = {{"2", 36}, {"37", 0}, {"2-5", 18}, {"2-3", 18}, {"0-37", 0},
        {"1-2-3", 12}, {"0-2-37", 12}, {"1-2-4-5", 9}, {"0-1-2-3-37", 7}, {"1-2-3-4-5-6", 6}, {"31-32-33-34-35-36", 0},
        {"Dozen1", 3}, {"Dozen3", 0}, {"Column2", 3}, {"Column1", 0}, {"Red", 0}, {"Black", 2}, {"Even", 2}, {"Odd", 0},
        {"Low", 2}, {"High", 0}};
    // This chip is worth 1000 here, which the label with the total confirms below.
    tap("chipButton2");
    double stake = 0, win = 0;
    for (auto& [group, pays] : bets) {
        tap("bet_" + group);
        stake += 1000;
        // The factors include the chip itself: a single number pays 35 to 1 and returns 36 chips.
        // All factors add up to 130, so the 2 wins 130,000.
        win += 1000 * pays;
    }
    // The player can slide the finger to another bet.
    fingerDown(*placeToTap("bet_20"));
    // Only the place where the finger is lifted receives the chip. The total grows by 1000 once,
    // so nothing stays on the 20 that was touched first.
    fingerTo(*placeToTap("bet_19-20-22-23"));
    EXPECT_EQ(textOf("informationBar"), "Corner 19, 20, 22, 23 pays 8 to 1");
    // One glow for each of the four numbers that the corner covers.
    EXPECT_EQ(findAll("board/glow").size(), 4);
    wait(6000);
    picture("roulette with every kind of bet");
    fingerUp();
    stake += 1000;
    EXPECT_TRUE(model()->hasBets("19-20-22-23") && sees("movingChips") && sees("guestStack"));
    EXPECT_EQ(numberOf("totalBetLabel"), stake);
    // The table can't be changed while chips lie on it.
    EXPECT_FALSE(canTap("changeBetLevelButton"));

    // The second number is for the game with the repeated bets.
    table()["prepared"] = {2, 37};
    // The place is looked up while bets are still possible, so that the tap after the spin button
    // hits the same spot. The bet on the 7 must not count: the server gets the 21 bets of the list
    // and the corner, 22 in all.
    Point tooLate = *placeToTap("bet_7");
    tap("spinButton");
    tapAt(tooLate);
    waitForWheel();
    EXPECT_EQ(lastAsked(kBets)["completeBetReason"], "UserAction");
    EXPECT_EQ(lastAsked(kBets)["bets"].size(), std::size(bets) + 1);
    pictures("the wheel spins", 12, 400);
    waitFor("numberHolder");
    EXPECT_EQ(numberUnderBall(), 2);
    // The stake of 22,000 is gone, but the win must not show before it is paid. That leaves
    // 49,978,000.
    EXPECT_EQ(shownBalance(), 50'000'000 - stake);
    picture("the ball has fallen");
    waitForText("informationBar", "You win " + written(win) + "!");
    pictures("roulette pays", 12, 130);
    // The stack on the 2 has grown from 1000 to 36,000, while the losing stack on Red has been
    // cleared away.
    EXPECT_EQ(numberOf("ownStack_2/amountLabel"), 36'000);
    EXPECT_FALSE(sees("ownStack_Red/label"));
    picture("the winning chips");
    waitForBets();
    waitUntilAtRest();
    // 50,000,000 - 22,000 + 130,000 = 50,108,000.
    EXPECT_EQ(shownBalance(), 50'000'000 - stake + win);
    EXPECT_EQ(UserPm::instance->userScore(), game.player["user"]["score"]);
    EXPECT_EQ(latestNumber(), "#2");
    EXPECT_FALSE(sees("ownStack_2/label"));

    // Repeat the bets, and let the time run out.
    picture("roulette offers the last bets");
    tap("repeatButton");
    EXPECT_EQ(numberOf("totalBetLabel"), stake);
    // Nobody taps the spin button this time, so the client must send the bets by itself when the
    // time is over. The reason in the request tells the two cases apart.
    waitFor("numberHolder");
    EXPECT_EQ(lastAsked(kBets)["completeBetReason"], "GameTimeout");
    EXPECT_EQ(numberUnderBall(), 37);
    // Only the bets that contain the 37 win: the single number, 0-37, 0-2-37 and the group of
    // five. That is 73 chips, or 73,000.
    waitForText("lastWinLabel", written(1000 * (36 + 18 + 12 + 7)));
    waitForBets();

    // The server must accept every bet that the table offers.
    turn([&] {
        // The children of the board are the source of the bets, so a new spot is covered without a
        // change here, except for the count below. The name without its first four characters is
        // the group that the model expects.
        for (auto& spot : as<RaraClip>(find("board"))->children())
            if (spot->name().orEmpty().starts_with("bet_"))
                model()->addBet(spot->name().substr(4), 100);
    });
    playOut(0);
    EXPECT_EQ(lastAsked(kBets)["bets"].size(), 161);

    EXPECT_EQ(heard, "0 1 BetsPlease_0 2 0 ");

    // Chips that are still on the table when the player leaves are returned.
    tap("bet_Red");
    wait(3500);
    leave();
    waitUntilAtRest();
    // The 2, the 37 and the 0 were played to the end. The game with the chips on Red never was, so
    // it is neither acknowledged nor counted in the extra data.
    EXPECT_EQ(server.timesAsked(kAck), 3);
    EXPECT_EQ(server.timesAsked(kLeave), 1);
    EXPECT_EQ(lastAsked("userFacade.exitRoom")["object"]["extraData"], "Played games: 3");
    EXPECT_FALSE(model() || RouletteRoomManager::instance);
}

TEST_F(RouletteJourney, ThePlayerCanLikeOthersChangeTablesAndLoseTheSeat)
{
    device = kTablet;
    start("level-up");
    game.player["testPlayer"] = true;
    walkTo("Atlantic");
    tap("likeButton");
    wait(300);
    EXPECT_TRUE(sees("heart/sign"));
    // The server's list of likes is the reference, because the guests may have given some too.
    EXPECT_EQ(model()->likesCount(), table()["likes"].size());

    // Another player takes the place of one of the guests.
    table()["guests"][0].update({{"userId", 99}, {"firstName", "Nia"}, {"lastName", "Newcomer"}});
    waitFor("profileHint/'Nia Newcomer");
    wait(500);
    picture("a newcomer at roulette");

    // The player can bet exactly the limit of the table.
    tap("chipButton4");
    // The taps ask for more than the limit allows. The total has to stop at exactly 100,000 and
    // the message has to appear.
    for (int i = 0; i < 11; ++i)
        tap("bet_17");
    EXPECT_EQ(textOf("informationBar"), "The table limit is 100,000 per spin");
    EXPECT_EQ(numberOf("totalBetLabel"), 100'000);

    VipLevelPm::instance->getUserCurrentVipLevel()->vipScoreAdditionFactor = 2;
    // A static needs no capture, so the listener, which is not removed here, never refers to a
    // variable of a finished test.
    static int levelUps;
    GameSignals::instance->leveledUp->add([] { levelUps++; });
    // The number is chosen in the client here and not prepared on the server. The payout below
    // shows that the 17 really won.
    tap("overrideButton");
    wait(600);
    type("17");
    press("Return");
    tap("spinButton");
    // The button may be absent, so the test goes on without it.
    if (wait(500); canTap("hurryButton"))
        tap("hurryButton");
    waitForWheel();
    waitForText("bonus0", "Coins +35,000");
    waitForText("bonus1", "VIP points +20");
    wait(600);
    picture("a level-up at roulette");
    // The 17 returns 3,600,000, so a balance below a million means that the win isn't shown during
    // the level-up.
    EXPECT_LT(shownBalance(), 1'000'000);
    waitForBets();
    waitUntilAtRest();
    // From 250,000 the bet takes 100,000 and the 17 returns 36 times as much, a gain of 3,500,000.
    // The bonus for the completed level 12 is added to that.
    EXPECT_EQ(shownBalance(), 250'000 + 3'500'000 + sample::levelBonus(12));
    EXPECT_EQ(UserPm::instance->levelNumber(), 13);
    closePopups();

    // The player chooses another table when the wheel has already started to turn.
    tap("changeBetLevelButton");
    wait(1000);
    picture("the roulette tables");
    waitForWheel();
    // Until the bet level has changed, the client sends no requests for the old table, even if the player chooses a
    // level again.
    server.behave({{"what", "rouletteFacade.changeBetLevel"}, {"how", "late"}, {"ms", 4500}});
    tap("level1/playButton");
    // Counted after the tap, so that every later poll belongs to the time in which the change is
    // pending.
    int calls = server.timesAsked(kPoll);
    turn([] {
        // Both calls must have no effect while the first request is unanswered: no second request
        // for a level and no poll.
        model()->changeBetLevel(2);
        model()->scheduleNextPollOrBet();
    });
    waitForText("chipButton0", "1K");
    EXPECT_EQ(server.timesAsked("rouletteFacade.changeBetLevel"), 1);
    EXPECT_EQ(server.timesAsked(kPoll), calls);
    // Neither the old table's spin nor the bets made there may carry over to the new one.
    EXPECT_FALSE(sees("ball") || sees("repeatButton"));
    EXPECT_EQ(latestNumber(), "#" + table()["history"].back().dump());
    tap("bet_Odd");
    playOut(2);
    // No chip was chosen since the change, so the bet shows that the selection has moved to the
    // new table's 1K chip.
    EXPECT_EQ(lastAsked(kBets)["bets"][0]["betAmount"], 1000);
    EXPECT_EQ(levelUps, 1);

    // A tester chooses the animation of the next spin. Afterwards, the animations continue in their order. A script
    // draws the numbers of the history.
    auto spins = RouletteSpinAnimationLinkages::instance;
    auto fixate = [&](const char* text) {
        turn([] { RouletteRoomManager::instance->getDemoHooks()->first()->doInvoke(); });
        waitFor("'(0-2, or blank");
        wait(600);
        // Removes what the previous choice may have left in the field; "2.9" has three characters.
        for (int i = 0; i < 3; ++i)
            press("Backspace");
        type(text);
        press("Return");
        wait(600);
    };
    // This call itself moves the order on by one, so the next animation in turn is the one after
    // it.
    int last = spins->getNextLinkageIndex();
    fixate("2.9");
    // The input is cut to 2. Indexes end at 2, so a sum of 4 means that both calls gave the chosen
    // one.
    EXPECT_EQ(spins->getNextLinkageIndex() + spins->getNextLinkageIndex(), 4);
    fixate("3");
    // A number outside the range ends the choice. The order continues right after the index from
    // before it, as the calls in between did not count.
    EXPECT_EQ(spins->getNextLinkageIndex(), (last + 1) % 3);
    auto ownView = GuiUtils::empty();
    onHook("RouletteResultHistoryEntryFactory.create",
        [&](auto point) { point->data().template as<Record>()->set("view", ownView); });
    // The factory must return the view that the hook has put into the record, not one of its own.
    EXPECT_EQ(RouletteResultHistoryEntryFactory::instance->create(5), ownView);

    tap("bet_Odd");
    // The server drops the seat while a chip is on the table. The client must notice, show the
    // popup and stop.
    table()["isSeated"] = false;
    allowError("PLAYER-NOT-IN-GAME");
    expectError("Player was KICKED OUT of room, showing popup");
    waitFor("lobbyButton");
    calls = server.timesAsked(kPoll) + server.timesAsked(kBets);
    wait(30'000);
    // Polls normally come every three seconds, so about ten would fit into this wait.
    EXPECT_EQ(server.timesAsked(kPoll) + server.timesAsked(kBets), calls);
    picture("the seat at roulette is lost");
    tap("lobbyButton");
    waitForLobby();
    waitUntilAtRest();
}

TEST_F(RouletteJourney, APlayerWhoOnlyWatchesLosesTheSeatInTheEnd)
{
    startRich();
    waitForLobby();
    // The art of this room lacks the second of the three animations for a spin.
    ScriptingUtils::registerAspect(
        "RouletteRoomManagerBase.initializeRoom.before", {clock, [] {
                                                              // The name is removed from every package, as one
                                                              // that is left would keep the animation available.
                                                              for (auto pak : RaraPakLibrary::allPaks())
                                                                  pak->allLinkageNames()->remove("$$Roulette_Spin_1");
                                                              // The lookup map has to be built again after the
                                                              // names have changed and before the room starts to
                                                              // use it.
                                                              RaraPakLibrary::rebuildLinkageMap();
                                                          }});
    // The server has completed a level without the client's knowledge.
    setLevel(game, 81, 0);
    static int levelUps;
    GameSignals::instance->leveledUp->add([] { levelUps++; });
    enter("Atlantic");
    // Two rounds, to see that the missing index 1 is skipped each time and that the order wraps
    // around to 0.
    for (int index : {0, 2, 0, 2})
        EXPECT_EQ(RouletteSpinAnimationLinkages::instance->getNextLinkageIndex(), index);

    // The override must be ignored in production, so no request for it may reach the server. The
    // old value is restored at once, because the environment is global and the rest of the run
    // depends on it.
    auto environment = std::exchange(OrvixEnvironment::current, OrvixEnvironment::Production);
    turn([] { model()->setOverrideWinningNumber(17); });
    OrvixEnvironment::current = environment;

    static std::vector<double> calls;
    model()->rpcCall()->add([] { calls.push_back(Clock::the().uptime()); });
    wait(16'000);
    // With 3000 ms between calls, five fit into the 16 seconds.
    ASSERT_GE(calls.size(), 5);
    for (size_t i = 1; i < calls.size(); ++i)
        EXPECT_NEAR(calls[i] - calls[i - 1], 3000, 50);
    EXPECT_EQ(server.timesAsked("rouletteFacade.overrideWinningNumber"), 0);

    // The player has made no bets for so long that the next game starts without the player.
    table()["idleGames"] = 4;
    waitFor("lobbyButton");
    // A game without bets is still reported, with an empty list.
    EXPECT_EQ(lastAsked(kBets)["bets"], Json::array());
    // Many polls have followed the new level, but it may be announced just once.
    EXPECT_EQ(levelUps, 1);
    tap("lobbyButton");
    closePopups();
    waitForLobby();
    EXPECT_EQ(lastAsked("userFacade.exitRoom")["object"]["extraData"], "Played games: 1");
    waitUntilAtRest();
}

TEST_F(RouletteJourney, NoFailureStopsTheTableOrCostsCoins)
{
    startRich();
    allowError("");
    walkTo("Atlantic");

    // A bet must survive the late answer to an earlier poll, and an update that fails.
    server.behave({{"what", kPoll}, {"how", "late"}, {"ms", 2000}});
    server.behave({{"what", kBets}, {"how", "error"}});
    int polls = server.timesAsked(kPoll);
    // The bet must be made while this poll is unanswered. Its answer arrives two seconds later and
    // may know nothing of the bet.
    waitUntil("a poll", [&] { return server.timesAsked(kPoll) > polls; });
    tap("bet_Red");
    waitUntil("the bet", [&] { return table()["bets"].size() == 1; }, 7000);
    // The failed update and its repetition.
    EXPECT_EQ(server.timesAsked(kBets), 2);

    // If the server refuses a bet, its chips are returned.
    wait(100);
    // Only the server knows of this balance. The client still accepts the next chip of 100, and
    // the server has to refuse it. The total then falls back to the 100 on Red.
    game.player["user"]["balance"] = 50;
    tap("bet_Black");
    waitForText("totalBetLabel", "100", 4000);
    waitUntilAtRest();
    EXPECT_FALSE(sees("ownStack_Black/label"));
    tap("bet_Black");
    // The total is read right after the tap, so this time the client itself must turn the chip
    // down.
    EXPECT_EQ(model()->totalBet(), 100);
    closePopups();

    // The game continues although a step fails, and an acknowledgement as well.
    expectError("no numbers today");
    bool fails = true;
    onHook("RouletteResultHistoryEntryFactory.create", [&](auto) {
        // Only the first call throws; the flag is cleared before the error leaves the hook.
        if (std::exchange(fails, false))
            throw Error("no numbers today");
    });
    server.behave({{"what", kAck}, {"how", "error"}});
    playOut(1);
    EXPECT_EQ(server.timesAsked(kAck), 2);
    waitUntilAtRest();
    // The balance was 50 with 100 on Red. The 1 is red and returns 200.
    EXPECT_EQ(shownBalance(), 250);

    // The player leaves during a level-up, which would show the balance from before the win.
    setLevel(game, 80, 0.9999999);
    tap("bet_1");
    table()["prepared"] = {1};
    tap("spinButton");
    waitForWheel();
    leave();
    waitUntilAtRest();
    wait(8000);
    closePopups();
    // The win and the bonus must both have arrived in the client, whatever the level-up showed in
    // between.
    EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());

    // A player who leaves before the room has been loaded also loses the seat.
    onHook("RoomManagerBase.loadRoom", [](auto point) { point->setHaltExecution(true); });
    // The hook halts the loading, so the test can only wait for the seat on the server and not for
    // the room.
    requestRoom("Atlantic");
    waitUntil("the seat", [&] { return table()["isSeated"] == true; });
    wait(500);
    turn(&BackToLobbyHelper::goBackWithDefaultTask);
    waitForLobby();
    EXPECT_EQ(table()["isSeated"], false);
}

TEST_F(RouletteJourney, TheNextRoomShowsTheCoinsOfChipsLeftOnTheTable)
{
    startRich();
    walkTo("Atlantic");
    tap("bet_Red");
    // The server must know the bet before the player leaves, or there would be no chips to return.
    waitUntil("the bet", [&] { return table()["bets"].size() == 1; }, 7000);
    enter("Fish");
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), game.balance());
}

TEST_F(RouletteJourney, TheTableGoesOnIfListenersFail)
{
    startRich();
    expectError("no new table");
    expectError("no new status");
    expectError("no call");
    walkTo("Atlantic");
    turn([&] {
        // The listener throws in the middle of the change of tables, which must still be
        // completed.
        model()->signals->betLevelChanged()->addOnce(clock, [] { throw Error("no new table"); });
        model()->changeBetLevel(2);
    });
    waitUntil("the second bet level", [] { return model()->betLevelId() == 2; });
    int polls = server.timesAsked(kPoll);
    // Two further polls are required, because a single one might have been scheduled before the
    // error.
    waitUntil("polls", [&] { return server.timesAsked(kPoll) > polls + 1; }, 15'000);

    model()->signals->gameStatusChanged()->add(clock, [] { throw Error("no new status"); });
    model()->rpcCall()->add(clock, [] { throw Error("no call"); });
    tap("bet_Odd");
    // From here on, every change of status and every call meets a failing listener, and a whole
    // game must still run.
    playOut(2);
}

TEST_F(RouletteJourney, TheSeatIsKeptIfTheOldTableAnswersWithoutThePlayerWhileTheBetLevelChanges)
{
    startRich();
    walkTo("Atlantic");
    constexpr const char* kLevel = "rouletteFacade.changeBetLevel";
    for (auto* call : {kPoll, kLevel})
        server.behave({{"what", call}, {"how", "answerHeld"}});
    int polls = server.timesAsked(kPoll);
    // The poll has to be under way before the level changes, so that its answer belongs to the old
    // table.
    waitUntil("a poll", [&] { return server.timesAsked(kPoll) > polls; });
    turn([] { model()->changeBetLevel(2); });
    waitUntil("the request", [&] { return server.timesAsked(kLevel) == 1; });

    bool isOldTable = true;
    onHook("RouletteRoomPm.processGameData", [&](auto point) {
        // Only the first data to be processed lose their players. The flag also tells the test
        // when that has happened.
        if (std::exchange(isOldTable, false))
            point->data().template as<RouletteGameData>()->players->clear();
    });
    // The order matters: the poll's answer is released first, while the change of the level is
    // still unanswered.
    server.behave({{"what", kPoll}, {"how", "well"}});
    waitUntil("the old table's answer", [&] { return !isOldTable; });
    server.behave({{"what", kLevel}, {"how", "well"}});
    waitForText("chipButton0", "1K");
    // The popup for a lost seat has this button, so its absence means that the player wasn't
    // thrown out.
    EXPECT_FALSE(sees("lobbyButton"));
    waitForBets();
    tap("bet_Odd");
    playOut(2);
}

TEST_F(RouletteJourney, NoGameIsShownOrAcknowledgedTwiceOnABadNetwork)
{
    startRich();
    walkTo("Atlantic");
    for (auto* call : {kPoll, kBets, kAck, "rouletteFacade.sendLike", "rouletteFacade.hurryUpGame"})
        spoil(call);
    // A multiset keeps duplicates, so a result that is displayed twice is counted twice.
    static std::multiset<double> shown;
    model()->signals->resultDisplayedOnScreen()->add([](Ref<RouletteGameData> game) { shown.insert(game->gameId); });

    // The fixed seed makes the taps the same in each run.
    std::mt19937 chance(3);
    std::vector<Point> places;
    // The places are stored now, so that later taps can also fall into times when no bets are
    // accepted.
    for (auto* group : {"Red", "17", "Dozen2", "8-9", "Column3", "0"})
        places.push_back(*placeToTap(std::string("bet_") + group));
    int games = runLength(10);
    for (int i = 0; i < games && !HasFailure(); ++i) {
        closeAnyPopup();
        // Answers can be so late that the player has no time to bet. Don't let the player lose the seat for that.
        table()["idleGames"] = 0;
        waitUntil(
            "the next game", [&] { return model()->isBetPlacingAllowed() || std::ssize(shown) > i; }, 3 * kPatience);
        // One to three taps, each followed by a pause of less than 1.5 seconds.
        for (auto taps = 1 + chance() % 3; taps > 0; --taps, wait(chance() % 1500))
            tapAt(places[chance() % places.size()]);
        for (auto* button : {"likeButton", "spinButton", "hurryButton"})
            if (auto place = placeToTap(button); place && chance() % 8 != 0)
                tapAt(*place);
        waitUntil("the result", [&] { return std::ssize(shown) > i; }, 3 * kPatience);
        EXPECT_EQ(latestNumber(), "#" + table()["number"].dump());
        // The balances are compared only after the payout, since the client may lag behind the
        // server until then.
        waitUntil("the payout", [] { return model()->gameStatus() != RouletteGameStatus::Completed; });
        EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());
    }

    wait(100);
    // The client only repeats an acknowledgement if both attempts of the last one were never answered.
    std::map<double, int> lastAttempts;
    for (auto& asked : server.asked())
        if (asked.value("call", "") == kAck) {
            int attempt = std::stoi(std::string(asked["attempt"]));
            // A game that is not in the map yet starts with 0.
            int before = std::exchange(lastAttempts[asked["parameters"]["gameId"]], attempt);
            // The attempts of a game must run 1, 2, 1, 2: after 0 or 2 comes 1, after 1 comes 2.
            // Two first attempts in a row would fail here.
            EXPECT_EQ(attempt, before % 2 + 1) << asked;
        }
    EXPECT_EQ(lastAttempts.size(), games);
    for (auto& [gameId, attempt] : lastAttempts)
        EXPECT_EQ(shown.count(gameId), 1) << gameId;
    closeAnyPopup();
    leave();
    waitUntilAtRest();
}
