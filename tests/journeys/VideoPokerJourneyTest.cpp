/*
 * Plays video poker through the user interface and compares what the player sees with the server
 * state in `game`. The tests find controls by name, tap them, wait until the cards are dealt, and
 * then check cards, coins, experience and the requests that `lastAsked` reports. A game is one
 * deal followed by one or more draws with the same button, so the order of taps decides what a tap
 * means. `VideoPokerHookHolder::hand` is shared static state and has to be set before the deal
 * that should use it. Other tests make the server fail through `server.behave`, or feed logins
 * straight to the room's model.
 */
#include "tests/journeys/CasinoJourney.h"

#include "GameSignals.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/user/Economy.h"
#include "data/videopoker/VideoPokerResponses.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "v00/ui/videopoker/VideoPokerRoomPm.h"
#include "v00/ui/videopoker/rooms/VideoPokerDemoHook.h"
#include "v00/ui/videopoker/rooms/VideoPokerRooms.h"

using sample::Json;
using Hands = VideoPokerHookHandGenerator;

constexpr const char* kDeal = "videoPokerFacade.deal";

struct VideoPokerJourney : CasinoJourney {
    // Returns a reference into the server's own state, so that tests can change a game behind the
    // client's back as well as read it.
    Json& dealt(const std::string& room) { return game.player["videoPoker"][room]; }

    // Serves for both halves of a game. It relies on the button being locked from the tap until
    // the cards are shown, as otherwise the wait would end at once.
    void dealOrDraw()
    {
        tap("dealButton");
        EXPECT_FALSE(sees("winMessage")) << "the last win is still shown";
        waitUntil("the cards", [&] { return canTap("dealButton"); });
        wait(200);
    }

    // Collects the positions in ascending order, so the result compares directly with the
    // `heldCardIndices` of a request. No held cards give an empty array.
    Json heldIn(const std::string& hand)
    {
        Json held = Json::array();
        for (int i = 0; i < 5; ++i)
            if (sees(hand + "/card" + std::to_string(i) + "/held"))
                held.push_back(i);
        return held;
    }

    // The face is a clip whose label names the card, such as "#Hearts_12", or "#Back" while it is
    // face down.
    std::string faceOf(const std::string& hand, size_t position)
    {
        return as<RaraClip>(find(hand + "/card" + std::to_string(position) + "/face"))->currentLabel().str();
    }

    // Compares position by position, so the right cards in the wrong order fail too. The server
    // names ranks and the client numbers them from 1: a Queen has index 11 in the list and so
    // becomes 12, an Ace becomes 1.
    void expectCards(const std::string& hand, const Json& ofServer)
    {
        const std::vector<std::string> ranks{
            "Ace", "Two", "Three", "Four", "Five", "Six", "Seven", "Eight", "Nine", "Ten", "Jack", "Queen", "King"};
        for (size_t i = 0; auto& card : ofServer["cards"]) {
            auto number = std::ranges::find(ranks, std::string(card["rank"])) - ranks.begin() + 1;
            EXPECT_EQ(faceOf(hand, i++), "#" + std::string(card["suit"]) + "_" + std::to_string(number)) << hand;
        }
    }
};

TEST_F(VideoPokerJourney, OnOneHandCardsAreHeldDrawnAndPaid)
{
    startRich("tester");
    game.player["xpPromotion"] = {{"factor", 3}, {"expiryDate", game.now() + 3'600'000}};
    walkTo("Jacks");
    picture("video poker before the first deal");
    tap("betUpButton");
    EXPECT_EQ(textOf("betAmount"), "1,000");
    EXPECT_EQ(textOf("row0"), "Royal Flush x800 800,000");

    // The server answers at once, but dealing the cards takes time.
    VideoPokerHookHolder::hand = Hands::generateJackOrBetterHand();
    double score = UserPm::instance->userScore();
    tap("dealButton");
    wait(400);
    // The experience, tripled by the promotion, is credited while the cards still lie face down.
    EXPECT_EQ(UserPm::instance->userScore(), score + 3 * 100);
    EXPECT_EQ(faceOf("gameBoard", 0), "#Back");
    EXPECT_FALSE(canTap("dealButton") || canTap("betUpButton"));
    pictures("video poker deals", 8, 90);
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), 49'999'000);
    EXPECT_EQ(UserPm::instance->userScore(), game.player["user"]["score"]);
    // Nothing has been tapped yet: the client itself holds these two cards.
    EXPECT_EQ(heldIn("gameBoard"), Json({0, 2}));
    EXPECT_EQ(textOf("dealButton"), "DRAW");
    EXPECT_FALSE(canTap("betUpButton"));

    // Each tap toggles a card. Card 4 goes on and off again and card 3 stays on, which turns the
    // held {0, 2} into {0, 2, 3}.
    tap("card4");
    tap("card3");
    tap("card4");
    picture("video poker with held cards");
    dealOrDraw();
    EXPECT_EQ(lastAsked(kDeal)["heldCardIndices"], Json({0, 2, 3}));
    EXPECT_FALSE(lastAsked(kDeal).contains("hookedHand"));
    const Json hand = dealt("Jacks")["hands"][0];
    expectCards("gameBoard", hand);
    waitForText("winAmount", written(hand["winData"]["winAmount"]));
    EXPECT_EQ(as<RaraClip>(find("winMessage"))->currentLabel().str(), "#" + std::string(hand["winData"]["payoff"]));
    EXPECT_EQ(findAll("winFrame").size(), hand["winData"]["cardIndices"].size());
    picture("video poker has won");
    // The game is over, so a tap on a card must not hold it.
    tap("card1");
    EXPECT_EQ(heldIn("gameBoard").size(), 0);
    waitUntilAtRest();
    // Deals a second game and leaves it before the draw. The exit report below still counts one
    // game, the finished one.
    dealOrDraw();
    leave();
    EXPECT_EQ(lastAsked("userFacade.exitRoom")["object"]["extraData"], "Games Played: 1");
    EXPECT_FALSE(VideoPokerRoomPm::instance || VideoPokerRoomManager::instance);

    // Wild twos are held automatically. A player who leaves before the draw is answered still gets the win.
    walkTo("Deuces");
    listenFor("com.orvanta.videopoker.sounds.");
    VideoPokerHookHolder::hand = Hands::generateFourDeucesHand();
    dealOrDraw();
    EXPECT_EQ(heard, "DealButtonClick CardFlip CardFlip CardFlip CardFlip CardFlip AutoHold ");
    EXPECT_EQ(heldIn("gameBoard"), Json({0, 1, 2, 3}));
    picture("deuces wild");
    server.behave({{"what", kDeal}, {"how", "late"}, {"ms", 4000}});
    tap("dealButton");
    // Read while the late answer is still pending, so the win is not in it yet. Four deuces pay
    // 200 times the bet of 500, which adds 100,000 after the player has left.
    double before = shownBalance();
    leave();
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), before + 200 * 500);
}

TEST_F(VideoPokerJourney, AGameContinuesAfterThePlayerWasAwayAndAllHandsGetTheHeldCards)
{
    device = kDesktop;
    startRich("poker-draws");
    walkTo("Jacks10");
    // The bet is for ten hands together: 2,500 makes 250 for each, which is what a payoff of x1
    // shows.
    EXPECT_EQ(textOf("betAmount"), "2,500");
    EXPECT_EQ(textOf("row8"), "Jacks or Better x1 250");
    EXPECT_EQ(heldIn("hand0"), Json({0, 2}));
    tap("hand0/card3");
    tap("hand0/card1");
    tap("hand0/card1");
    wait(300);
    // Tapping toggled card 3 on and card 1 on and off, so {0, 2, 3} are held. The last hand shows
    // the held cards of the first hand and backs elsewhere.
    for (auto [position, face] : {std::pair{0u, "#Hearts_12"}, {1u, "#Back"}, {3u, "#Hearts_1"}, {4u, "#Back"}})
        EXPECT_EQ(faceOf("hand9", position), face);
    picture("ten hands with held cards");

    listenFor("com.orvanta.videopoker.sounds.wins.");
    dealOrDraw();
    double won = 0;
    for (int i = 0; auto& hand : dealt("Jacks10")["hands"]) {
        std::string name = "hand" + std::to_string(i++);
        expectCards(name, hand);
        EXPECT_EQ(numberOf(name + "/amount"), hand["winData"]["winAmount"]);
        won += double(hand["winData"]["winAmount"]);
    }
    waitForText("winAmount", written(won));
    waitUntilAtRest();
    // Only the win is added, because the bet of this game was paid before the player came back.
    EXPECT_EQ(shownBalance(), 50'000'000 + won);
    // The sound depends on the win relative to the total bet: below three times 2,500, that is
    // 7,500, it is the low one.
    EXPECT_EQ(heard, won < 3 * 2500 ? "Low " : "Medium ");
    picture("ten hands have won");
    dealOrDraw();
    EXPECT_EQ(lastAsked(kDeal)["heldCardIndices"], Json::array());
    EXPECT_FALSE(sees("result"));

    // The server has ended this game without the client's knowledge, and so answers the draw with a new game.
    for (int i = 0; i < 5; ++i)
        if (std::string card = "hand0/card" + std::to_string(i); !sees(card + "/held"))
            tap(card);
    dealt("Jacks10")["drawRoundsLeft"] = 0;
    game.player["testPlayer"] = true;
    VideoPokerHookHolder::hand = Hands::generateJackOrBetterHand();
    dealOrDraw();
    // The held cards must be those of the new deal, shown in the last hand too, with the other
    // positions face down again.
    for (size_t i = 0; i < 5; ++i)
        EXPECT_EQ(faceOf("hand9", i), sees("hand0/card" + std::to_string(i) + "/held") ? faceOf("hand0", i) : "#Back");
    leave();

    // Each of the testers' prepared hands must be of the kind that its label says.
    for (auto [roomId, room, manager, payoffs] :
        {std::tuple{712, "Deuces", Ref<IRoomManager>(make<VideoPokerRoomManagerDeuces>()),
             "RoyalFlush FourDeuces WildRoyalFlush FiveOfAKind StraightFlush FourOfAKind FullHouse Flush Straight "
             "ThreeOfAKind "},
            {711, "Jacks", make<VideoPokerRoomManagerJacks>(),
                "RoyalFlush StraightFlush FourOfAKind FullHouse Flush Straight ThreeOfAKind TwoPair JacksOrBetter "}}) {
        std::string found;
        for (auto hook : manager->getDemoHooks()) {
            hook->doInvoke();
            // Ends the previous game, so that the next call deals the hooked hand instead of
            // drawing to the last one.
            dealt(room)["drawRoundsLeft"] = 0;
            game.call(kDeal,
                {{"roomId", roomId}, {"totalBet", 500},
                    {"hookedHand", Json::parse(VideoPokerHookHolder::hand->toJSONObject()->asString().view())}});
            game.pay(500);
            found += std::string(dealt(room)["hands"][0]["winData"]["payoff"]) + " ";
        }
        // The comparison also fixes the order in which a manager offers its hooks.
        EXPECT_EQ(found, payoffs);
    }
    EXPECT_THROW(make<VideoPokerRoomContextFactory>()->createRoomContext("Joker"), Error);
}

TEST_F(VideoPokerJourney, TheFirstBetFitsTheGameOrTheBalance)
{
    start();
    waitForLobby();
    // The logins below carry made-up balances that the server does not share.
    checksBalance = false;
    struct Case {
        double balance, factor;
        int drawsLeft;
        double lastBet;
        int initial, fitting;
    };
    // The indices fit the bets in ascending order, 100, 500, 1000, although the login lists them
    // differently. With a draw left the last bet decides: 300 leads to 500, and 9000 to the
    // highest bet. Without one, a share of the balance does: 20,000 times 0.01 is 200, which leads
    // to 500. The fitting bet stays below the balance, so 700 gives 500 but exactly 500 gives 100,
    // and 50 still gives the lowest.
    for (Case c :
        {Case{700, 0, 1, 300, 1, 1}, {500, 0, 1, 9000, 2, 0}, {50, 0, 0, 1000, 0, 0}, {20'000, 0.01, 0, 0, 1, 2}}) {
        auto login = make<VideoPokerRoomLoginResponse>();
        login->betAmounts = make<List<double>>(std::vector{500., 100., 1000.});
        login->dealData = make<VideoPokerDealData>();
        login->dealData->drawRoundsLeft = c.drawsLeft;
        login->dealData->totalBets = c.lastBet;
        login->user = make<BasicUser>();
        login->user->balance = c.balance;
        login->user->score = UserPm::instance->userScore();
        ApplicationPm::instance->applicationLoginResponse()->totalBetDefinition->factorOfBalance = c.factor;
        auto model = make<VideoPokerRoomPm>();
        turn([&] { model->onRoomLoginResponse(login); });
        EXPECT_EQ(model->initialBetIndex(), c.initial) << c.balance;
        EXPECT_EQ(model->findIndexToFitUserBalance(), c.fitting) << c.balance;
    }
}

TEST_F(VideoPokerJourney, ErrorsLoseNoCoinsAndKeepTheControls)
{
    start("level-up");
    allowError("");
    game.player["user"]["balance"] = 1000;
    // Makes the login answer of this room lack its deal data.
    dealt("Deuces") = nullptr;
    requestRoom("Deuces");
    expectError("without \"dealData\"");
    waitUntil("the error", [&] { return logged("without \"dealData\"") > 0; });
    wait(1500);
    closePopups();

    walkTo("Jacks");
    tap("betUpButton");
    tap("betUpButton");
    tap("dealButton");
    closePopups();
    // The raised bet is refused before a request goes out, and the bet falls back to 500. One more
    // tap then reaches the whole balance of 1,000.
    EXPECT_EQ(server.timesAsked(kDeal), 0);
    EXPECT_EQ(textOf("betAmount"), "500");
    tap("betUpButton");

    // Static, so that the listener can count without a capture and the counter outlives the test
    // body.
    static int levelUps;
    GameSignals::instance->leveledUp->add([] { levelUps++; });
    double score = UserPm::instance->userScore();
    // One failure is reported by the server, the other is a successful answer with an unusable
    // body. Both must give back coins and experience and unlock the bet.
    for (Json failure :
        {Json{{"how", "error"}}, Json{{"how", "rubbish"}, {"body", R"({"success":true,"data":{"$":"ekfW"}})"}}}) {
        failure["what"] = kDeal;
        server.behave(failure);
        tap("dealButton");
        closePopups();
        EXPECT_EQ(shownBalance(), 1000);
        EXPECT_EQ(UserPm::instance->userScore(), score);
        EXPECT_TRUE(canTap("betUpButton"));
    }

    // The player bets the whole balance, and gets enough experience for the next level. A failing listener changes
    // nothing.
    expectError("A listener fails");
    VideoPokerRoomPm::instance->signals->dealRequestSent()->addOnce(clock, [] { throw Error("A listener fails"); });
    dealOrDraw();
    waitForText("bonus0", "Coins +35,000");
    wait(600);
    picture("a level-up at video poker");
    waitUntilAtRest();
    EXPECT_EQ(UserPm::instance->levelNumber(), 13);
    closePopups();

    server.behave({{"what", kDeal}, {"how", "error"}});
    tap("dealButton");
    closePopups();
    // A failed draw differs from a failed deal: the cards stay, and the bet remains locked because
    // the game is still open.
    expectCards("gameBoard", dealt("Jacks")["hands"][0]);
    EXPECT_FALSE(canTap("betUpButton"));
    dealOrDraw();
    EXPECT_EQ(textOf("dealButton"), "DEAL");
    EXPECT_EQ(levelUps, 1);
    waitUntilAtRest();
}

TEST_F(VideoPokerJourney, ALevelIsCelebratedOnceThoughTheHandHasSeveralDraws)
{
    start("level-up");
    game.player["videoPoker"]["draws"] = 3;
    walkTo("Jacks");
    tap("dealButton");
    waitForText("bonus0", "Coins +35,000");
    closePopups();
    for (int draw = 0; draw < 3; ++draw) {
        waitUntil("the cards", [&] { return canTap("dealButton"); });
        EXPECT_EQ(textOf("dealButton"), "DRAW");
        tap("dealButton");
        // Long enough for a second celebration to show up, if there were one.
        wait(4000);
        EXPECT_FALSE(sees("bonus0")) << draw;
    }
    waitForText("dealButton", "DEAL");
    waitUntilAtRest();
}

TEST_F(VideoPokerJourney, AHandWhoseAnswerWasLostIsRequestedAgain)
{
    startRich();
    walkTo("Jacks");
    allowError("");
    // The first round loses the answer to the deal, the second the answer to the draw.
    for (std::string next : {"DRAW", "DEAL"}) {
        server.behave({{"what", kDeal}, {"how", "lost"}});
        // Further requests stay unanswered until the player is asked whether to retry.
        server.behave({{"what", kDeal}, {"how", "never"}, {"times", 99}});
        tap("dealButton");
        waitUntil("the question", [&] { return canTap("retryButton"); });
        server.behave({{"what", kDeal}, {"how", "well"}});
        tap("retryButton");
        waitUntil("the cards", [&] { return canTap("dealButton"); });
        wait(300);
        // The retry must bring the hand the server already has. If it counted as a new step, a
        // lost deal would end in "DEAL" and the balance would differ.
        EXPECT_EQ(textOf("dealButton"), next);
        expectCards("gameBoard", dealt("Jacks")["hands"][0]);
        waitUntilAtRest();
        EXPECT_EQ(shownBalance(), game.balance());
    }

    // The server has dealt or drawn the cards, but its answer is unusable.
    for (std::string next : {"DRAW", "DEAL"}) {
        // Takes the step on the server without the client, whose own request then gets the
        // unusable answer. The client has to catch up with the server's cards and balance.
        game.call(kDeal, {{"roomId", 711}, {"totalBet", 500}, {"heldCardIndices", Json::array()}});
        server.behave({{"what", kDeal}, {"how", "rubbish"}, {"body", R"({"success":true,"data":{"$":"ekfW"}})"}});
        tap("dealButton");
        waitFor("closeButton");
        closePopups();
        waitUntilAtRest();
        EXPECT_EQ(textOf("dealButton"), next);
        expectCards("gameBoard", dealt("Jacks")["hands"][0]);
        EXPECT_EQ(shownBalance(), game.balance());
    }

    // The server has dealt the cards, but its answer is lost. The next calls, which would tell the client about the
    // game and the balance, fail.
    server.behave({{"what", kDeal}, {"how", "lost"}});
    for (auto* call : {kDeal, "videoPokerFacade.loginToRoom", "userFacade.getUserBalance"})
        server.behave({{"what", call}, {"how", "error"}});
    tap("dealButton");
    waitFor("closeButton");
    closePopups();
    // Proves that the client is really out of step here, so that the check after leaving means
    // something.
    EXPECT_NE(shownBalance(), game.balance());
    leave();
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), game.balance());
}

TEST_F(VideoPokerJourney, NoGameIsLostOrShownTwiceOnABadNetwork)
{
    startRich();
    waitForLobby();
    spoil(kDeal);
    // The fixed seed makes each run tap the same sequence of cards.
    std::mt19937 chance(5);
    for (std::string room : {"Jacks", "Deuces", "Jacks10"}) {
        enter(room);
        static int shown, failed;
        // The initialisation of statics runs only once, so each room has to reset them.
        shown = failed = 0;
        VideoPokerRoomPm::instance->signals->allCardsRevealed()->add([] { shown++; });
        VideoPokerRoomPm::instance->signals->dealFailed()->add([] { failed++; });
        std::string hand = room == "Jacks10" ? "hand0" : "gameBoard";
        // Only revealed cards count towards the goal, two per game for deal and draw, so failures
        // prolong the loop. Checking `HasFailure` ends it once an expectation has failed.
        for (int requests = 1; shown < 2 * runLength(6) && !HasFailure(); ++requests) {
            int failedBefore = failed;
            tap(hand + "/card" + std::to_string(chance() % 5));
            tap("dealButton");
            // The condition also answers the retry question, which may come up more than once for
            // one request.
            waitUntil("the cards", [&] {
                if (canTap("retryButton"))
                    tap("retryButton");
                return shown + failed >= requests;
            });
            wait(300);
            // Each request ends in exactly one reveal or one failure. The pause before this gives
            // a surplus one time to arrive.
            ASSERT_EQ(shown + failed, requests);
            if (failed == failedBefore)
                expectCards(hand, dealt(room)["hands"][0]);
            EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());
            closeAnyPopup();
        }
        waitUntilAtRest();
        leave();
    }
}
