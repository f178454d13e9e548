/*
 * Plays baccarat and blackjack against the sample server's game by calling it directly, without a
 * network. The test controls the cards, through the player's "prepared" entry, and the time,
 * through a clock that moves only when the test moves it. Each request goes through ask(), which
 * keeps the returned state in `table`; play() reads that state to decide whether to bet, move or
 * wait. The results are checked by the change of the balance and by the final hands.
 */
#include "sample/server/Game.h"
#include "tests/Test.h"

using sample::Json;

struct CardDealer : testing::Test {
    // Plays one game to its end, and returns how much the player has gained.
    double play(const std::string& kind, const std::function<void()>& bet, const std::function<void()>& move = [] {})
    {
        facade = kind + "Facade.";
        // The first game logs in. Later games of the same test go on at the table they have.
        if (table.is_null())
            ask("loginToRoom");
        double before = game.balance();
        // The exchange lets the bet be placed once, however often the state is still PlacingBets.
        // A move can be asked for several times, until the turn is over.
        for (bool hasBet = false; table["gameStatus"] != "Completed"; ask("requestGameData")) {
            if (table["gameStatus"] == "PlacingBets" && !std::exchange(hasBet, true))
                bet();
            if (table["gameStatus"] == "Playing" && table["currentPlayerIdTurn"] == game.player["user"]["id"])
                move();
            now += 8000;
        }
        // The next request replaces `table`, so the final hands are kept here for the test.
        completed = table;
        ask("ackGame");
        return game.balance() - before;
    }
    Json ask(const std::string& method, Json request = Json::object())
    {
        // A test can pass a revision of its own to send an outdated one. That doesn't advance the
        // counter.
        if (!request.contains("actionRevision"))
            request["actionRevision"] = ++revision;
        request["gameId"] = table.is_null() ? Json() : table["gameId"];
        Json answer = game.call(facade + method, request);
        // An answer without game data leaves the table null, and the next request then has a null
        // game id.
        table = answer["gameData"];
        return answer;
    }
    void betOn(const char* group) { ask("requestSetBet", {{"bets", {{{"betGroup", group}, {"betAmount", 100}}}}}); }

    // Stands before `game`, so that it has its value if the game asks for the time while it is
    // being made.
    double now = 1e12;
    sample::Game game{SAMPLE_FOLDER, 1, [this] { return now; }};
    std::string facade;
    Json table, completed;
    int revision = 0;
};

TEST_F(CardDealer, TheBankerDrawsByTheTableOfThirdCards)
{
    // One text for each score of the Banker, from 0 to 8. It contains a 'D' for each third card of the Player, from the
    // ace to the ten, with which the Banker draws.
    const std::string draws[] = {"DDDDDDDDDD", "DDDDDDDDDD", "DDDDDDDDDD", "DDDDDDD-DD", "-DDDDDD---", "---DDDD---",
        "-----DD---", "----------", "----------"};
    for (int points = 0; points < 9; ++points) {
        std::string drawn;
        for (int third = 1; third <= 10; ++third) {
            // Cards 10 to 13 count nothing. The Player has 0 and draws `third`, and the Banker has
            // `points`, with a 10 in place of a missing card for 0. With 8 points the Banker ends
            // the game at once, so the Player keeps two cards.
            game.player["baccarat"]["prepared"] = {{"player", {11, 12, third}}, {"banker", {13, points ? points : 10}}};
            play("baccarat", [&] { betOn("Banker"); });
            drawn += completed["bankerHand"]["cards"].size() == 3 ? 'D' : '-';
            EXPECT_EQ(completed["playerHand"]["cards"].size(), points == 8 ? 2u : 3u);
        }
        EXPECT_EQ(drawn, draws[points]) << points;
    }
    // The Player stands on 6. The Banker draws the 2 to his 5 and wins with 7, which pays 100 less
    // the commission of 5.
    game.player["baccarat"]["prepared"] = {{"player", {10, 6}}, {"banker", {10, 5, 2}}};
    EXPECT_EQ(play("baccarat", [&] { betOn("Banker"); }), 95);
}

TEST_F(CardDealer, BlackjackKeepsItsRules)
{
    auto bet = [&] { ask("setGameBetAmount", {{"gameBet", 100}, {"completeBets", true}}); };
    // The dealer stands on a soft 17, and a split ace with a king is no blackjack.
    game.player["blackjack"]["prepared"] = {{"player", {1, 1, 13, 5}}, {"dealer", {6, 1}}};
    EXPECT_EQ(play("blackjack", bet, [&] { EXPECT_EQ(ask("requestSplit")["status"], "Succeed"); }), 0);
    EXPECT_EQ(completed["dealerHand"]["cards"].size(), 2u);

    game.player["blackjack"]["prepared"] = {{"player", {10, 12}}, {"dealer", {9, 10}}};
    // A ten and a queen have equal value but can't be split. After three rejected requests, the
    // gain of 100 with 20 against 19 shows that the bet was not raised to 200.
    auto moves = [&] {
        EXPECT_EQ(table["dealerHand"]["cards"].size(), 1u);
        EXPECT_EQ(ask("requestSplit")["status"], "RejectedNotAValidMove");
        EXPECT_EQ(ask("requestHit", {{"actionRevision", revision - 1}})["status"], "RejectedOldActionRevision");
        EXPECT_EQ(
            ask("setGameBetAmount", {{"gameBet", 200}, {"completeBets", true}})["betStatus"], "RejectedBetsTimeOver");
        ask("requestStand");
    };
    EXPECT_EQ(play("blackjack", bet, moves), 100);
}

TEST_F(CardDealer, TheLoginReturnsBetsThatWereLeftOnTheTable)
{
    game.publish = [](auto&, auto&) { return ""; };
    game.assets = []() -> const std::map<std::string, uint32_t>& {
        // The callback returns a reference, so the map must outlive the call.
        static const std::map<std::string, uint32_t> none;
        return none;
    };
    for (std::string kind : {"blackjack", "baccarat"}) {
        SCOPED_TRACE(kind);
        facade = kind + "Facade.";
        // Without a table, the next request carries no game id of the game before.
        table = nullptr;
        double before = game.balance();
        for (ask("loginToRoom"); table["gameStatus"] != "PlacingBets"; ask("requestGameData"))
            now += 1000;
        if (kind == "blackjack")
            ask("setGameBetAmount", {{"gameBet", 100}, {"completeBets", false}});
        else
            betOn("Banker");
        // The stake is taken when the bet is placed, before the game is played. The new login must
        // give it back.
        EXPECT_EQ(game.balance(), before - 100);
        game.call("mobileLobbyFacade.bootLogin", {});
        EXPECT_EQ(game.call("mobileLobbyFacade.loginToApplication", {})["user"]["balance"], before);
    }
}
