// Tests blackjack and baccarat.

#include "tests/journeys/CasinoJourney.h"

#include "ApplicationRestartHelper.h"
#include "OrvixEnvironment.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/ScriptingUtils.h"
#include "data/baccarat/BaccaratRequests.h"
#include "data/lobby/DemoHook.h"
#include "data/lobby/Room.h"
#include "data/minigame/MiniGameData.h"
#include "data/roulette/RouletteGameData.h"
#include "gameBase/RoomContextFactoryManager.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "runtime/Turn.h"
#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/MiniGames.h"
#include "sample/server/handlers/Scheduled.h"
#include "ui/application/ErrorPopup.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/rooms/SharedRoomManager.h"
#include "v00/ui/baccarat/BaccaratGameLog.h"
#include "v00/ui/baccarat/BaccaratGameProperties.h"
#include "v00/ui/baccarat/BaccaratRoomSignals.h"
#include "v00/ui/baccarat/pm/BaccaratRoomPm.h"
#include "v00/ui/baccarat/rooms/BaccaratRoomContexts.h"
#include "v00/ui/baccarat/rooms/BaccaratRoomManager.h"
#include "v00/ui/blackjack/BlackjackRoomSignals.h"
#include "v00/ui/blackjack/BlackjackSounds.h"
#include "v00/ui/blackjack/pm/BlackjackRoomPm.h"
#include "v00/ui/blackjack/rooms/BlackjackRoomManager.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"

#include <gmock/gmock.h>

using sample::Json;
using testing::HasSubstr;

// Records which games have been completed, how often a double was approved, and how often an older state replaced a
// newer one.
class CardTableWatcher : public Object {
    CLASS()
public:
    void watch(Ref<CardTablePm> driver)
    {
        // sitDown() calls this again for each new table. The counts and `_last` stay, so the first
        // snapshot of a new table is compared with the last one of the old.
        _driver = driver;
        driver->tableSignals()->listenToSnapshots({this, &CardTableWatcher::onSnapshot});
    }
    // Has one entry per snapshot of a completed game, not per game: two such snapshots of game 8
    // leave 8, 8. playThroughMishaps() relies on this to find games that were shown twice.
    std::vector<double> completed;
    int doubles = 0, stepsBack = 0;

private:
    void onSnapshot()
    {
        auto game = _driver->currentGame();
        if (game->isCompleted())
            completed.push_back(game->gameId);
        if (auto blackjack = as<BlackjackGameData>(game))
            doubles += blackjack->doubleHitApproved;
        // The pairs are compared by gameId first and by version second. After (7, 5), the snapshot
        // (7, 4) is a step back, but (8, 1) or another (7, 5) is not. The first snapshot has
        // nothing to be compared with.
        stepsBack += _last && std::pair(game->gameId, game->version) < std::pair(_last->gameId, _last->version);
        _last = game;
    }

    Ref<CardTablePm> _driver;
    Ref<CardTableGameData> _last;
};

// Adds what the journeys to both card tables have in common. sitDown() must come first, because
// driver(), call() and prepare() follow the kind of table that it stores.
struct CardTableJourney : CasinoJourney {
    // `kind` is "blackjack" or "baccarat".
    void sitDown(const std::string& kind)
    {
        _kind = kind;
        walkTo(kind == "blackjack" ? "Nevada" : "Macau");
        // driver() reads the instance of the room, which has to exist before the watcher can
        // listen to it.
        waitFor("betPanel");
        watcher->watch(driver());
    }
    Ref<CardTablePm> driver() const
    {
        // The two instances have different types, so one is converted explicitly to give both
        // branches a common type.
        return _kind == "blackjack" ? Ref<CardTablePm>(BlackjackRoomPm::instance) : BaccaratRoomPm::instance;
    }
    std::string call(const char* method) const { return _kind + "Facade." + method; }
    // Replaces the cards that the server keeps ready for this player. Journeys to both kinds of
    // table pass a dealer's and a banker's hand together, so that one call suits either game.
    void prepare(Json hands) { game.player[_kind]["prepared"] = hands; }
    double gameId() { return driver()->currentGame()->gameId; }

    // Returns the parameters of these calls. A call counts once, even if it was sent several times.
    std::vector<Json> requests(const std::string& name)
    {
        std::vector<Json> all;
        std::set<std::string> ids;
        // A repeated call has the same requestId, so its insertion into the set fails and it is
        // skipped. The calls stay in the order in which they were first sent, which
        // playThroughMishaps() needs for its comparison.
        for (auto& asked : server.asked())
            if (asked.value("call", "") == name && ids.insert(asked["requestId"]).second)
                all.push_back(asked["parameters"]);
        return all;
    }

    void waitForNextGame()
    {
        // The present game is read when this is called. If the next game has already begun by
        // then, this waits for the one after it.
        double present = gameId();
        waitUntil("the next game", [&] { return gameId() != present && sees("betPanel"); }, 2 * kPatience);
    }
    void expectServersBalance()
    {
        // The server's balance is read anew at each check, so it may still change during the wait.
        waitUntil("the server's balance", [&] { return shownBalance() == game.balance(); }, 3000);
    }

    // Plays this many rounds on a bad network. `play` taps what the player would tap.
    void playThroughMishaps(int rounds, const std::function<void()>& play)
    {
        allowError("");
        // Ten calls with five mishaps each make 50 rules. The list serves both games: bets are
        // sent with setGameBetAmount in blackjack and with requestSetBet in baccarat.
        for (auto* method : {"requestGameData", "setGameBetAmount", "requestSetBet", "replyInsurance", "requestHit",
                 "requestStand", "requestSplit", "requestDoubleHit", "sendLike", "ackGame"})
            for (Json mishap : {Json{{"how", "late"}, {"ms", 1700}, {"chance", 0.1}},
                     Json{{"how", "late"}, {"ms", 4000}, {"chance", 0.03}}, Json{{"how", "twice"}, {"chance", 0.02}},
                     Json{{"how", "lost"}, {"chance", 0.02}}, Json{{"how", "never"}, {"chance", 0.01}}}) {
                mishap["what"] = call(method);
                server.behave(mishap);
            }
        size_t breaks = 0;
        for (int round = 0; round < rounds && !HasFailure(); ++round) {
            double present = gameId();
            // A round ends when the id of the game changes. With a pause of 250 ms after each
            // glance, 1000 glances give it at least 250 seconds.
            for (int glances = 0; gameId() == present; ++glances, wait(250)) {
                // If this fails, it leaves this function but not the test that called it.
                ASSERT_LT(glances, 1000) << "no game has ended in round " << round << "\n" << screen();
                play();
                // If all attempts of a call are lost, the game returns to the lobby. Enter the room again.
                if (ErrorPopup::isOpen()) {
                    ++breaks;
                    tap("closeButton");
                    waitForLobby();
                    expectServersBalance();
                    sitDown(_kind);
                    // The new table has another game. Without this line, the changed id would end
                    // the round at once, though nothing was played in it.
                    present = gameId();
                }
            }
            ASSERT_EQ(UserPm::instance->userBalanceModel(), game.balance()) << "after round " << round;
        }
        std::vector<double> acknowledged, &shown = watcher->completed;
        for (auto& ack : requests(call("ackGame")))
            acknowledged.push_back(ack["gameId"]);
        // Looks for a neighbour that is not greater than the one before it, so 7, 8, 8 fails, and
        // so does 8, 7. std::includes() below also needs the list in ascending order.
        EXPECT_EQ(std::ranges::adjacent_find(shown, std::greater_equal()), shown.end()) << "a game was shown twice";
        // std::includes() takes account of duplicates: if 8 was shown once but acknowledged under
        // two request ids, the result is false. Mere repetitions of a call do not matter, because
        // requests() has dropped them.
        EXPECT_TRUE(std::ranges::includes(shown, acknowledged))
            << "a game was acknowledged twice, or without being shown";
        EXPECT_GE(acknowledged.size(), size_t(rounds));
        // A table that is entered again may show one more completed game, so each break allows one
        // game beyond the rounds.
        EXPECT_LE(shown.size(), rounds + breaks);
        // This is a division of integers: 12 rounds allow 1 break, and 40 rounds allow 3.
        EXPECT_LE(breaks, 1 + size_t(rounds) / 20);
        EXPECT_EQ(UserPm::instance->userScore(), game.player["user"]["score"]);
        leave();
    }
    bool tapIfThere(const std::string& name)
    {
        // If there is nothing to tap, the journey simply goes on. The random moves need this,
        // since they often choose a button that is not there.
        auto place = placeToTap(name);
        if (place)
            tapAt(*place);
        return bool(place);
    }

    // Belongs to the journey and not to a table, so its counts survive when a room is left and
    // entered again.
    Ref<CardTableWatcher> watcher = make<CardTableWatcher>();

private:
    std::string _kind;
};

// ---- Blackjack ----

TEST_F(CardTableJourney, BlackjackIsPlayedFromTheLobbyToThePayoutAndBack)
{
    start("blackjack");
    waitForLobby();
    tap("casinoLobbyButton");
    wait(1500);
    picture("the casino's page");
    sitDown("blackjack");
    double before = game.balance();
    // The player can bet exactly the limit of the table.
    for (int i = 0; i < 5; ++i)
        tap("chip4");
    // chip4 is worth 2,000 here. Five of them reach the limit, so not even a chip of 100 fits any
    // more.
    waitForText("place2/hand1/bet/tag", "10,000", 3000);
    EXPECT_FALSE(canTap("chip0"));
    tap("clearButton");
    // 1,000 and twice 500 make a bet of 2,000. The sums below follow from it.
    for (auto* chip : {"chip3", "chip2", "chip2"})
        tap(chip);
    wait(2500);
    picture("blackjack, the bets");
    EXPECT_EQ(textOf("place2/hand1/bet/tag"), "2,000");
    EXPECT_EQ(shownBalance(), before - 2000);
    EXPECT_FALSE(canTap("changeBetLevelButton"));

    tap("dealButton");
    pictures("blackjack, the deal", 12, 260);
    // Insurance costs half of the bet.
    waitForText("priceLabel", "INSURANCE FOR 1,000?");
    picture("blackjack, insurance");
    tap("yesButton");
    tap("splitButton");
    waitUntil("the first half of the split hand", [&] { return canTap("hitButton"); });
    // One half of a split hand can be neither doubled nor split again.
    EXPECT_FALSE(canTap("doubleButton") || canTap("splitButton"));
    wait(300);
    picture("blackjack, a split");
    EXPECT_EQ(textOf("place2/hand1/score") + " " + textOf("place2/hand2/score"), "11 18");
    // The sum of the bet of 2,000, the insurance of 1,000, and 2,000 more for the second half.
    EXPECT_EQ(shownBalance(), before - 5000);
    tap("hitButton");
    tap("standButton");
    // Both halves win and return 2 x 2,000 each, while the insurance is lost. The balance must not
    // contain the 8,000 yet when this message appears. In the end, 8,000 - 5,000 = 3,000 are
    // gained.
    waitFor("'YOU WIN 8,000");
    EXPECT_EQ(shownBalance(), before - 5000);
    wait(1300);
    picture("blackjack, the payout");
    pictures("blackjack, the chips go home", 12, 160);
    waitFor("betPanel");
    expectServersBalance();
    EXPECT_EQ(game.balance(), before + 3000);

    // If the player leaves during a game, the server plays the hand to its end, and the lobby shows the new balance.
    prepare({{"player", {10, 10}}, {"dealer", {10, 7}}});
    tap("rebetButton");
    tap("dealButton");
    waitFor("place2/hand1/score");
    EXPECT_FALSE(sees("'is playing")) << "before all cards were dealt";
    waitFor("actionPanel");
    leave();
    expectServersBalance();
    // The repeated bet of 2,000 wins with 20 against 17. This adds 2,000 to the 3,000 of the first
    // game.
    EXPECT_EQ(game.balance(), before + 5000);
    EXPECT_THAT(lastAsked("userFacade.exitRoom").dump(), HasSubstr("Played hands: 1"));
    EXPECT_FALSE(BlackjackRoomManager::instance || BlackjackRoomPm::instance || BlackjackSounds::instance);
}

TEST_F(CardTableJourney, EveryMoveOfBlackjackEndsAsTheRulesSay)
{
    // `gain` is the change of the balance for a bet of 1,000. A doubled hand wins 2,000, and a
    // blackjack pays 3 to 2. Insurance costs 500 and wins 1,000, which makes up for the lost bet.
    // 12 and 13 count as ten, and an ace counts 11 where that fits: 1, 2, 6 is 19. In the last
    // hand, the dealer goes from 16 to 16 and then to 26.
    const struct {
        std::vector<int> player, dealer;
        std::vector<std::string> moves;
        const char *outcome, *score;
        double gain;
    } hands[] = {
        {{10, 2, 8}, {10, 9}, {"doubleButton"}, "WIN", "20", 2000},
        {{10, 6, 9}, {10, 9}, {"hitButton"}, "BUST", "25", -1000},
        {{1, 2, 6}, {10, 9}, {"hitButton", "standButton"}, "PUSH", "19", 0},
        {{13, 1}, {9, 9}, {}, "BLACKJACK", "21", 1500},
        {{10, 9}, {1, 12}, {"yesButton"}, "LOSE", "19", 0},
        {{10, 9}, {1, 12}, {"noButton"}, "LOSE", "19", -1000},
        // The player neither answers the offer of insurance nor makes a move. This counts as standing.
        {{10, 3}, {1, 5, 10, 10}, {}, "WIN", "13", 1000},
    };
    start();
    sitDown("blackjack");
    for (auto& [player, dealer, moves, outcome, score, gain] : hands) {
        double before = game.balance();
        prepare({{"player", player}, {"dealer", dealer}});
        tap("chip3");
        tap("dealButton");
        for (auto& move : moves)
            tap(move);
        waitUntil("the end of the game", [&] { return sees("'YOU WIN") || sees("'YOU GET") || sees("'BETTER LUCK"); });
        wait(400);
        EXPECT_EQ(
            textOf("place2/hand1/outcome") + " " + textOf("place2/hand1/score"), std::string(outcome) + " " + score);
        // The gain is measured when the table has moved on, because the payout reaches the shown
        // balance after the message about the win.
        waitForNextGame();
        expectServersBalance();
        EXPECT_EQ(game.balance() - before, gain) << outcome << " " << score;
    }
    // The watcher adds one for each snapshot with an approved double, so the flag must not stay
    // set in later snapshots.
    EXPECT_EQ(watcher->doubles, 1);
    // standButton is tapped once in these hands, so the second request comes from the hand without
    // moves. In the same way, two taps answer the offer of insurance, and the third reply is sent
    // for that hand.
    EXPECT_EQ(requests(call("requestStand")).size(), 2u);
    EXPECT_EQ(requests(call("replyInsurance")).size(), 3u);
    // The login contains revision 0, but the client numbers its actions from a much higher value.
    EXPECT_GT(requests(call("setGameBetAmount"))[0]["actionRevision"], 100);
}

TEST_F(CardTableJourney, RefusedBetsAreReturnedAndLateAnswersChangeNothing)
{
    start();
    sitDown("blackjack");
    // The player has spent coins on another device, so the server refuses the bet.
    game.player["user"]["balance"] = 1500;
    // The client does not know this yet and accepts a chip of 2,000, which is more than the 1,500
    // at the server.
    tap("chip4");
    tap("dealButton");
    waitFor("betPanel");
    expectServersBalance();
    EXPECT_FALSE(canTap("clearButton"));

    prepare({{"player", {2, 3, 4}}, {"dealer", {10, 7}}});
    tap("chip2");
    tap("dealButton");
    waitFor("actionPanel");
    // The bet of 500 is already paid. Doubling takes another 500, but the server has only 100
    // left.
    game.player["user"]["balance"] = 100;
    tap("doubleButton");
    waitUntil("the buttons for a move", [&] { return canTap("hitButton"); });
    expectServersBalance();
    EXPECT_EQ(watcher->doubles, 0);
    EXPECT_THROW(BlackjackRoomPm::instance->requestSplitBet(), Error);

    // The answer to a poll arrives after the answer to the hit. Further taps on the button do nothing until then.
    int polls = server.timesAsked(call("requestGameData"));
    server.behave({{"what", call("requestGameData")}, {"how", "late"}, {"ms", 2500}});
    // The poll must be under way before the tap. If the hit were sent first, the late answer could
    // already contain the drawn card and would not be an older state.
    waitUntil("a poll", [&] { return server.timesAsked(call("requestGameData")) > polls; });
    server.behave({{"what", call("requestHit")}, {"how", "late"}, {"ms", 500}});
    // The place is found once, because the button may not be there any more after the first tap.
    Point hit = *placeToTap("hitButton");
    for (int i = 0; i < 5; ++i)
        tapAt(hit);
    wait(4000);
    EXPECT_EQ(server.timesAsked(call("requestHit")), 1);
    // 2, 3 and the drawn 4 make 9, so the late answer has not taken the card away again.
    EXPECT_EQ(textOf("place2/hand1/score"), "9");
    EXPECT_EQ(watcher->stepsBack, 0);

    polls = server.timesAsked(call("requestGameData"));
    wait(5000);
    // The table polls about once a second, which makes five polls in 5000 ms, give or take one.
    EXPECT_NEAR(server.timesAsked(call("requestGameData")) - polls, 5, 1);
    tap("standButton");
    waitForNextGame();
}

TEST_F(CardTableJourney, BlackjackContinuesOnABadNetwork)
{
    startRich();
    sample::setLevel(game, 12, 0.9);
    sitDown("blackjack");
    // The fixed seed gives the same series of random numbers in each run.
    std::mt19937 chance(7);
    playThroughMishaps(runLength(12), [&] {
        // standButton is listed twice and so gets two of six chances. splitButton is missing,
        // because it is tried before these moves.
        const char* moves[] = {"hitButton", "standButton", "standButton", "doubleButton", "yesButton", "noButton"};
        // The condition is the whole expression before the question mark. With a bet on the table,
        // about half of the taps deal. Otherwise, a chip from chip0 to chip4 is chosen.
        if (sees("betPanel"))
            tapIfThere(canTap("clearButton") && chance() % 2 ? "dealButton" : "chip" + std::to_string(chance() % 5));
        else if (chance() % 40 == 0)
            tapIfThere("likeButton");
        else if (!tapIfThere("splitButton"))
            tapIfThere(moves[chance() % std::size(moves)]);
    });
    EXPECT_EQ(watcher->stepsBack, 0);
}

// ---- Baccarat ----

TEST_F(CardTableJourney, BaccaratIsPlayedFromTheLobbyToThePayoutAndBack)
{
    start("baccarat");
    sitDown("baccarat");
    double before = game.balance();
    tap("chip4");
    for (int i = 0; i < 6; ++i)
        tap("group_Banker/area");
    // Six chips of 2,000 would make 12,000. The sixth exceeds the limit, so it brings this message
    // and the total stays at 10,000.
    waitFor("'THAT'S THE TABLE LIMIT");
    EXPECT_EQ(textOf("totalBetLabel"), "10,000");
    tap("clearButton");
    tap("chip3");
    // This puts 2,000 on the player, 1,000 on the banker, and 1,000 on a pair of the player.
    for (auto* field : {"Player", "Player", "Banker", "PlayerPair"})
        tap(std::string("group_") + field + "/area");
    wait(5000);
    picture("baccarat, the bets");
    EXPECT_EQ(shownBalance(), before - 4000);
    // The server already has the bets, although the time for betting is not over yet.
    EXPECT_EQ(game.balance(), before - 4000);

    waitFor("resultPendingMessage");
    EXPECT_FALSE(canTap("group_Tie/area"));
    waitFor("skipButton");
    pictures("baccarat, the deal", 12, 450);
    // The player's side wins, which returns 2 x 2,000. The pair pays 11 to 1, which is 12,000 with
    // its stake. The bet on the banker is lost.
    waitFor("'YOU WIN 16,000");
    EXPECT_EQ(textOf("playerHand/score") + ":" + textOf("bankerHand/score"), "9:7");
    EXPECT_EQ(shownBalance(), before - 4000);
    wait(1500);
    picture("baccarat, the payout");
    waitForNextGame();
    expectServersBalance();
    EXPECT_EQ(game.balance(), before + 12'000);

    // Repeat the bets, add one on a tie, and skip the dealing of the cards.
    prepare({{"player", {10, 7}}, {"banker", {3, 4}}});
    tap("rebetButton");
    tap("group_Tie/area");
    tap("skipButton");
    // It is 7 to 7. The tie pays 8 to 1, which is 9,000 with its stake of 1,000, and the 3,000 on
    // player and banker are returned. The short limit makes sure that the deal has really been
    // skipped.
    waitFor("'YOU WIN 12,000", 100);
    EXPECT_EQ(textOf("history"), "P T");
    waitForNextGame();

    tap("rebetButton");
    wait(2000);
    leave();
    expectServersBalance();
    // The second game adds 12,000 - 5,000 = 7,000 to the 12,000 of the first. The bets of the
    // third leave no trace in the balance, because the player goes before it is decided.
    EXPECT_EQ(game.balance(), before + 19'000);
    // Three games had bets, but the one that the player left is not counted.
    EXPECT_THAT(lastAsked("userFacade.exitRoom").dump(), HasSubstr("Played games: 2"));
}

TEST_F(CardTableJourney, RefusedOrLateBaccaratBetsAreReturned)
{
    start();
    sitDown("baccarat");
    game.player["user"]["balance"] = 1500;
    tap("chip4");
    tap("group_Tie/area");
    // The client shows the bet at once and takes it back after the refusal, since 2,000 is more
    // than the 1,500 at the server.
    waitForText("totalBetLabel", "2,000");
    waitForText("totalBetLabel", "0");
    expectServersBalance();

    server.behave({{"what", call("requestSetBet")}, {"how", "never"}});
    allowError("");
    // The bet is made in the last second, so the betting closes while its answer is still missing.
    waitForText("betTimer/secondsLabel", "1");
    tap("chip0");
    tap("group_Tie/area");
    waitFor("skipButton");
    EXPECT_EQ(textOf("totalBetLabel"), "0");
    expectServersBalance();
    EXPECT_EQ(game.balance(), 1500);
    // A bet that the server never took must not be offered for repetition.
    EXPECT_FALSE(BaccaratRoomPm::instance->previousGameBets());
}

TEST_F(CardTableJourney, BaccaratContinuesOnABadNetwork)
{
    startRich();
    sample::setLevel(game, 12, 0.9);
    sitDown("baccarat");
    std::mt19937 chance(7);
    playThroughMishaps(runLength(10), [&] {
        const char* touches[] = {"group_Player/area", "group_Banker/area", "group_Tie/area", "group_PlayerPair/area",
            "group_BankerPair/area", "chip0", "chip3", "clearButton", "rebetButton", "skipButton", "likeButton"};
        // Taps at about one glance in three. A touch that is not possible at the moment is passed
        // over.
        if (chance() % 3 == 0)
            tapIfThere(touches[chance() % std::size(touches)]);
    });
}

// ---- Blackjack and baccarat ----

TEST_F(CardTableJourney, BetsThatAreClearedTooLateAreLost)
{
    start();
    constexpr const char* kPoll = "requestGameData";
    // Each kind of table is visited twice: once the poll is held back, and once the call that
    // carries the bets.
    for (auto [kind, held] : {std::pair{"blackjack", kPoll}, {"blackjack", "setGameBetAmount"}, {"baccarat", kPoll},
             {"baccarat", "requestSetBet"}}) {
        bool isBaccarat = kind == std::string("baccarat");
        sitDown(kind);
        prepare({{"player", {10, 9}}, {"dealer", {10, 8}}, {"banker", {10, 8}}});
        // All four visits share one login, so the balance is read again at each table.
        double before = game.balance();
        tap("chip3");
        if (isBaccarat)
            tap("group_Banker/area");
        waitForText("betTimer/secondsLabel", "2");
        // The server must have the bet before a call is held back. Otherwise, clearing it too late
        // would cost nothing.
        EXPECT_EQ(game.balance(), before - 1000);
        // This call reaches the server when the bets are closed. If it is a poll, the cleared bets are sent even later.
        server.behave({{"what", call(held)}, {"how", "requestHeld"}});
        int polls = server.timesAsked(call(kPoll));
        // If polls are held back, one is now waiting for its answer, and the tap below falls into
        // that time.
        waitUntil("a poll", [&] { return server.timesAsked(call(kPoll)) > polls; });
        tap("clearButton");
        wait(4000);
        // The client returns the coins at once, without waiting for the server. After the held
        // call has gone through, the bet of 1,000 must be on the table again and be deducted
        // again.
        EXPECT_EQ(shownBalance(), before);
        server.behave({{"what", call(held)}, {"how", "well"}});
        waitForText(isBaccarat ? "totalBetLabel" : "place2/hand1/bet/tag", "1,000");
        wait(700);
        EXPECT_EQ(shownBalance(), before - 1000) << "after a late " << call(held);
        leave();
    }
}

TEST_F(CardTableJourney, ALevelIsCompletedAtATableAndItsBonusIsPaidWithTheWin)
{
    for (std::string kind : {"blackjack", "baccarat"}) {
        // Each table gets a new start, because the first one completes the level.
        start("level-up");
        sitDown(kind);
        double before = game.balance();
        // 19 beats 18 in blackjack, and 9 beats 8 in baccarat, so the bet of 1,000 wins 1,000 at
        // either table.
        prepare({{"player", {10, 9}}, {"dealer", {10, 8}}, {"banker", {10, 8}}});
        tap("chip3");
        tap(kind == "blackjack" ? "dealButton" : "group_Player/area");
        tap(kind == "blackjack" ? "standButton" : "skipButton");
        waitForText("lblLevel", "13");
        wait(1500);
        picture("a level-up at " + kind);
        waitFor("betPanel");
        // The end of the celebration must not undo a bet on the next game.
        tap("chip0");
        if (kind == "baccarat")
            tap("group_Tie/area");
        waitUntilGone("bonus0", 8000);
        wait(1500);
        expectServersBalance();
        // The sum of the win and the bonus, less the chip of 100 that already lies on the next
        // game.
        EXPECT_EQ(game.balance(), before + 1000 + sample::levelBonus(12) - 100);
    }
}

TEST_F(CardTableJourney, LeavingDuringALevelUpKeepsTheWin)
{
    start("level-up");
    sitDown("blackjack");
    prepare({{"player", {10, 1}}, {"dealer", {10, 8}}});
    tap("chip3");
    tap("dealButton");
    // The log tells when the level-up begins. The player leaves right then, so the coins must
    // arrive without the rest of the celebration at the table.
    waitUntil("the level-up", [&] { return logged("Firing Level Up Event") > 0; });
    leave();
    wait(6000);
    EXPECT_EQ(textOf("lblLevel"), "13");
    // The journey starts with 250,000, and a blackjack with a bet of 1,000 wins 1,500.
    EXPECT_EQ(shownBalance(), 251'500 + sample::levelBonus(12));
}

TEST_F(CardTableJourney, ChangingTheBetLevelLoadsAnotherTable)
{
    for (std::string kind : {"blackjack", "baccarat"}) {
        device = kind == "blackjack" ? kTablet : kDesktop;
        start();
        game.player["lobby"]["scheduled"].push_back(sample::scheduled(
            "406", 1802, "RoomDynamicAsset", "slot-skins/room-badge", {{"roomId", kind == "blackjack" ? 721 : 722}}));
        sitDown(kind);
        // Kept for a comparison after the change of the level: the main stage must be the same
        // object, and the room must have as many parts as now, so nothing of the old table may
        // remain.
        auto mainClip = SharedRoomManager::instance->getMainStageClip();
        int parts = SharedRoomManager::instance->roomContainer()->numChildren();
        tap("likeButton");
        waitFor("heart/sign");
        EXPECT_EQ(requests(call("sendLike")).size(), 1u);

        if (kind == "baccarat") {
            // After a game with a bet, rebetButton can be tapped. Without this, its absence at the
            // next table would prove nothing.
            prepare({{"player", {10, 9}}, {"banker", {10, 8}}});
            tap("chip0");
            tap("group_Tie/area");
            waitForNextGame();
            EXPECT_TRUE(canTap("rebetButton"));
        }
        tap("changeBetLevelButton");
        waitFor("level0/current");
        wait(500);
        picture("the bet levels of " + kind);
        // The level that is in use cannot be chosen.
        EXPECT_FALSE(canTap("level0/playButton"));
        // Until the bet level has changed, the client sends no requests for the old table, even if the player chooses a
        // level again.
        server.behave({{"what", call("changeBetLevel")}, {"how", "late"}, {"ms", 4000}});
        tap("level1/playButton");
        wait(1000);
        // A table polls about once a second, so a poll for the old table would show up in this
        // count during the next taps and the wait.
        int polls = server.timesAsked(call("requestGameData"));
        tap("changeBetLevelButton");
        tap("level1/playButton");
        wait(1000);
        EXPECT_EQ(server.timesAsked(call("requestGameData")), polls);
        waitForText("levelNameLabel", "Regular");
        // The second choice was made while the first was still under way, and must not be sent.
        EXPECT_EQ(requests(call("changeBetLevel")).size(), 1u);
        EXPECT_EQ(findAll("mainStageRealDeal").size(), 1u);
        EXPECT_EQ(SharedRoomManager::instance->getMainStageClip(), mainClip);
        EXPECT_EQ(SharedRoomManager::instance->roomContainer()->numChildren(), parts);
        resize(device.width - 20, device.height);
        EXPECT_FALSE(sees("rebetButton") && canTap("rebetButton")) << "this table has no such small chips";

        double before = game.balance();
        tap("chip0");
        if (kind == "baccarat")
            tap("group_Tie/area");
        wait(2500);
        picture(kind + " on a " + device.name);
        // chip0 is worth 1,000 at this level, not 100 as at the lowest one.
        EXPECT_EQ(game.balance(), before - 1000);
        expectServersBalance();
    }
}

TEST_F(CardTableJourney, TheTableGoesOnIfListenersFail)
{
    for (std::string kind : {"blackjack", "baccarat"}) {
        start();
        sitDown(kind);
        std::vector<Text> signals{
            "betLevelChanged", "gameStatusChanged", "gameDataArrived", "appUserBalanceDeducted", "totalBetChanged"};
        if (kind == "blackjack")
            signals.insert(signals.end(), {"appUserInput", "actionButtonClicked"});
        for (Text signal : signals) {
            expectError("A listener fails: " + signal.str());
            // The lambda outlives this pass of the loop, so it holds its own copy of `signal`.
            AnyFunction fail{clock, [signal] { throw Error("A listener fails: " + signal); }};
            driver()->tableSignals()->getEventSignal(signal)->add(fail);
        }
        // The steps from here on change the level, the bets and the game, so that the failing
        // listeners are called on the way.
        turn([&] { driver()->changeBetLevel(2); });
        waitForText("levelNameLabel", "Regular");
        prepare({{"player", {10, 2, 7}}, {"dealer", {10, 8}}, {"banker", {10, 8}}});
        tap("chip0");
        if (kind == "baccarat")
            tap("group_Tie/area");
        wait(2500);
        // One chip of 1,000 has been taken from the 250,000 at the start, in spite of the errors.
        EXPECT_EQ(game.balance(), 249'000);
        if (kind == "blackjack") {
            tap("hitButton");
            tap("standButton");
            EXPECT_EQ(requests(call("requestHit")).size(), 1u);
        }
        waitForNextGame();
    }
}

TEST_F(CardTableJourney, APlayerWhoLosesTheSeatOrTheServerReturnsToTheLobby)
{
    start();
    for (std::string kind : {"blackjack", "baccarat"}) {
        // Let the player lose the seat, because of too many games without a bet.
        sitDown(kind);
        game.player[kind]["table"]["idleGames"] = 99;
        allowError("told to fail");
        // Leaving the table fails as well. The player must not get a second message about that.
        server.behave({{"what", call("leaveGame")}, {"how", "error"}});
        waitFor("lobbyButton", 2 * kPatience);
        // The table must stop polling when the seat is lost. Otherwise, about three more polls
        // would be counted in 3000 ms.
        int polls = server.timesAsked(call("requestGameData"));
        wait(3000);
        EXPECT_EQ(server.timesAsked(call("requestGameData")), polls);
        EXPECT_EQ(findAll("lobbyButton").size(), 1u);
        tap("lobbyButton");
        waitForLobby();
        EXPECT_EQ(logged("#GeneralError"), 0) << "no further error must be shown";

        sitDown(kind);
        expectError("Player was KICKED OUT of room");
        allowError("PLAYER-NOT-IN-GAME");
        // This time, the seat vanishes at the server, and the client has to learn it from the
        // answers to its calls.
        game.player[kind]["table"] = nullptr;
        waitFor("lobbyButton");
        wait(500);
        picture("the seat is lost");
        // Escape must lead to the lobby just like the button above.
        press("Escape");
        waitForLobby();

        sitDown(kind);
        allowError("");
        // Here the call itself fails. Unlike a bet that the server refuses, this ends the visit to
        // the table.
        server.behave({{"what", call(kind == "blackjack" ? "setGameBetAmount" : "requestSetBet")}, {"how", "error"}});
        tap("chip0");
        if (kind == "baccarat")
            tap("group_Tie/area");
        tap("closeButton");
        waitForLobby();
        expectServersBalance();
    }
}

TEST_F(CardTableJourney, APopupAtATablePaysOnceThoughTheGameGoesOnBehindIt)
{
    for (std::string room : {"Nevada", "Macau", "Atlantic"}) {
        start();
        // sitDown() knows two rooms, but Atlantic is a third one, with roulette.
        walkTo(room);
        tap("shopButton");
        tap("tab1_offer5/buyButton");
        waitFor("claimButton");
        // The table goes on behind the popup for 40 seconds. After that, the claim must still lead
        // to the server's balance.
        wait(40'000);
        tap("claimButton");
        wait(1500);
        EXPECT_EQ(shownBalance(), game.balance()) << "after a purchase in " << room;

        // The server's record is written as JSON and read by the client's own repository, so the
        // popup gets the same kind of object as from an answer.
        auto wheel =
            JSONObject::fromString(sample::awardMiniGame(game, "PrizeWheel", {{"spins", 1}, {"slices", {5}}}).dump());
        turn([&] {
            auto record = as<MiniGameData>(OrvixRPCObjectRepository::fromJSONObject(wheel));
            MiniGameTaskFactory::createMiniGamePopupOrTask("Test", record)->execute();
        });
        waitFor("spinButton");
        wait(40'000);
        tap("spinButton");
        tap("collectButton");
        wait(1500);
        EXPECT_EQ(shownBalance(), game.balance()) << "after a wheel in " << room;

        // The result of the game was sent before the purchase, and must not hide the new coins.
        tap("shopButton");
        waitFor("tab1_offer5/buyButton");
        auto isResultShown = [] {
            // The player is in one room at a time, so the instance that exists tells which game
            // has to be asked.
            if (auto roulette = RouletteRoomPm::instance)
                return roulette->gameStatus() == RouletteGameStatus::Completed;
            Ref<CardTablePm> table = BlackjackRoomPm::instance;
            return (table ? table : BaccaratRoomPm::instance)->currentGame()->isCompleted();
        };
        // First waits until no result is shown. Otherwise, a result that has been there for a
        // while would satisfy the next wait, and the purchase would not fall right after a new
        // one.
        waitUntil("a result", [&] { return !isResultShown(); }, 60'000);
        waitUntil("a result", isResultShown, 60'000);
        tap("tab1_offer5/buyButton");
        tap("claimButton");
        wait(4500);
        // Compares the balances 150 times within 15 seconds or more, so even a short lapse is
        // found. expectServersBalance() would overlook it, because it waits until they agree.
        for (int i = 0; i < 150; ++i, wait(100))
            ASSERT_EQ(shownBalance(), game.balance()) << "after a result in " << room;
    }
}

TEST_F(CardTableJourney, ARoomThatCannotBeBuiltReturnsItsSeat)
{
    start();
    waitForLobby();
    // The room's file never arrives, but the login works without it. So the player gets a seat at
    // a table that cannot be shown.
    server.behave({{"what", "nevada-main.starpak"}, {"how", "never"}});
    requestRoom("Nevada");
    // The journey must not leave earlier, because there would be no seat to return yet.
    waitUntil("the seat", [&] { return BlackjackRoomPm::instance && BlackjackRoomPm::instance->currentGame(); });
    turn(&BackToLobbyHelper::leaveFailedRoom);
    waitForLobby();
    EXPECT_EQ(server.timesAsked("blackjackFacade.leaveGame"), 1);
    EXPECT_FALSE(BlackjackRoomManager::instance);

    expectError("has no seat for the player");
    allowError("");
    // The answer reports success, but its game data contains no seat, so the failure comes up when
    // the client uses it.
    Json login = sample::wire("bbXt", {{"gameData", sample::wire("koeW")}});
    server.behave({{"what", "baccaratFacade.loginToRoom"}, {"how", "rubbish"},
        {"body", Json{{"success", true}, {"data", login}}.dump()}});
    requestRoom("Macau");
    tap("closeButton");
    waitForLobby();
    EXPECT_FALSE(BaccaratRoomManager::instance);
    // The factory for baccarat must reject the name of a room with another game.
    EXPECT_THROW(RoomContextFactoryManager::getFactory(RoomType::Baccarat)->createRoomContext("Nevada"), Error);
}

TEST_F(CardTableJourney, AModulesListenerHearsOfEachTableUntilARestart)
{
    start();
    waitForLobby();
    int heard = 0;
    auto listen = [&] {
        ++heard;
        EXPECT_FALSE(BaccaratRoomManager::instance) << "the manager is created last";
    };
    BaccaratRoomContextBase::createContextBeansSignal()->add(watcher, listen);
    sitDown("baccarat");
    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    waitForLobby();
    EXPECT_FALSE(BaccaratRoomManager::instance || BaccaratRoomPm::instance);
    sitDown("baccarat");
    // The listener is added once, before the first table. It hears of that table, but not of the
    // one after the restart, so the count stays at 1.
    EXPECT_EQ(heard, 1);
}

TEST_F(CardTableJourney, TheSoundsOfATableAreHeardByRoleAndInTurn)
{
    start();
    waitForLobby();
    auto heard = make<List<Text>>();
    // This must come before sitDown(), because the music and the welcome are played on entering.
    ScriptingUtils::registerAspect("SoundDefinition.soundChannelCreated",
        {heard, [heard](Value point) {
             Text name = point.as<AspectJoinPoint>()->data().as<SoundDefinition>()->linkageName();
             // The prefix has ten characters, so substring(10) keeps the name without it.
             if (name && name.startsWith("Blackjack_"))
                 heard->push(name.substring(10));
         }});
    sitDown("blackjack");
    auto sounds = BlackjackSounds::instance;
    turn([&] {
        sounds->setAlias("PlaceYourBetsPlease", "Tick");
        for (auto* role : {"PlaceYourBetsPlease", "Nothing", "PlaceYourBetsPlease", "PlaceYourBetsPlease"})
            sounds->playRoleCyclic(role);
        sounds->playButtonRole("PlaceYourBetsPlease");
        sounds->playButtonRole("Nothing");
    });
    // The role has two sounds that take turns: 0, 1, 0. A role without sounds is silent in
    // playRoleCyclic() and does not disturb the turns, but playButtonRole() replaces it by
    // GeneralButtonClick. The alias matters to playButtonRole() alone, which plays Tick.
    EXPECT_EQ(heard->toString(),
        "AmbientMusicLoop,Welcome,PlaceYourBetsPlease_0,PlaceYourBetsPlease_1,PlaceYourBetsPlease_0,Tick,"
        "GeneralButtonClick");
    waitForNextGame();
    // The seven sounds above are left out. The game's own announcement continues the turns, so 1
    // follows the last 0.
    EXPECT_THAT(heard->slice(7)->toString().str(), HasSubstr("PlaceYourBetsPlease_1"));

    auto loop = sounds->playRoleInfinitely("AmbientMusicLoop", SharedRoomManager::instance->getMainStageClip());
    EXPECT_TRUE(loop->isPlaying());
    leave();
    // An endless sound has to stop with its room, or it would go on in the lobby.
    EXPECT_FALSE(loop->isPlaying());
}

TEST_F(CardTableJourney, ATesterPreparesCardsAndADeveloperRelaysTheLog)
{
    start("tester");
    // Picks a hook by its position, so the numbers below depend on the order of the room's hooks.
    auto choose = [&](int hook) { turn([&] { SharedRoomManager::instance->getDemoHooks()[hook]->doInvoke(); }); };
    sitDown("blackjack");
    choose(5);
    tap("chip0");
    tap("dealButton");
    waitForText("place2/hand1/outcome", "BLACKJACK");
    leave();

    sitDown("baccarat");
    // The second argument is returned if there is no value. The table sets 1000, and after the
    // player has left, the same question returns 5.
    EXPECT_EQ(BaccaratGameProperties::getValue("turnMillis", 5), Value(1000));
    choose(3);
    const std::string relay = "localDevLoggingFacade.appendLog";
    // In the usual environment, this tap must not start the relay.
    tap("devDataArea");
    wait(1500);
    EXPECT_EQ(server.timesAsked(relay), 0);
    // The environment is a static value, so it is changed for a single tap and then put back. The
    // relay goes on after that.
    auto environment = std::exchange(OrvixEnvironment::current, OrvixEnvironment::LocalDev);
    tap("devDataArea");
    OrvixEnvironment::current = environment;
    waitFor("winner/sign");
    EXPECT_EQ(textOf("history"), "T");
    // dump() writes a line break as a backslash and an n, so the backslash is doubled in this
    // literal.
    EXPECT_THAT(Json(requests(relay)).dump(), HasSubstr(" - Going RPC for baccaratFacade.requestGameData\\n"));
    // The level is set under the class name of the room's object, and BaccaratGameLog must follow
    // it.
    LogSetup::setLevel(BaccaratRoomPm::record().qualifiedName(), LogLevel::Info);
    EXPECT_FALSE(BaccaratGameLog::instance->isDebugEnabled());
    leave();
    // Counted after leaving, because the relay must end with the visit to the table.
    int sent = server.timesAsked(relay);
    wait(3000);
    EXPECT_EQ(server.timesAsked(relay), sent);
    EXPECT_EQ(BaccaratGameProperties::getValue("turnMillis", 5), Value(5));
}

#include "tests/journeys/CardTableJourneyTest.classes.h"
