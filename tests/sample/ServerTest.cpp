/*
 * Runs a sample game server in memory and checks both its answers and the player state that they
 * leave behind. Every test gets a new game with seed 1, whose clock reads the field now, so a test
 * moves time by adding to that field. Some tests send whole requests through the server, others
 * call the facades of the game directly, and others settle a written grid of symbols without a
 * spin. Tests arrange and check state through the JSON document game.player; its list "prepared"
 * holds the results of the next spins, which use them up in order.
 */
#include "sample/server/SampleServer.h"
#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/MiniGames.h"
#include "sample/server/slots/Deal.h"
#include "tests/Test.h"

using namespace sample;

struct TheSampleServer : testing::Test {
    // In milliseconds, like kMinute and kHour. It is declared before game, so it already has its
    // value if the game asks for the time during construction.
    double now = 1.6e12;
    Game game{SAMPLE_FOLDER, 1, [this] { return now; }};
    SampleServer server{game, {}};
    // The messages that the server has passed to its complain callback, in order.
    std::vector<std::string> complaints;

    void SetUp() override
    {
        server.complain = [this](auto& text) { complaints.push_back(text); };
        // This server has no assets.
        game.addressOf = nullptr;
    }
    // The parameters are sent as raw text, so that tests can also send text that isn't JSON. A
    // request with an id that was used before gets the earlier answer; an empty id doesn't count
    // as a repetition.
    Json spin(const std::string& id, const std::string& parameters)
    {
        return Json::parse(server
                .answer({"/orvix-rpc",
                    {{"OrvixRPC_facade", "roomFacade"}, {"OrvixRPC_method", "performSpin"}, {"OrvixRPC_requestId", id},
                        {"OrvixRPC_param", parameters}}})
                .body);
    }
    // Evaluates a grid for a total bet of 100, shared by the lines of the machine. Symbols are
    // separated by commas and rows by spaces.
    Deal settled(const Machine& machine, const std::string& rows, bool isFreeSpin = false)
    {
        Deal deal{machine, 100, isFreeSpin, 1, Json::object(), gridOf(machine, rows)};
        deal.wish = "grid";
        deal.settle(game);
        return deal;
    }
    std::string bet(double coins)
    {
        return Json{{"roomId", game.machine("VezirUV").roomId}, {"totalBet", coins}}.dump();
    }
};

TEST_F(TheSampleServer, AnswersARepeatedAttemptAsBeforeAndChangesNothingTwice)
{
    // The declarators are evaluated from left to right, so this copy of the player already
    // includes the first bet and its win. Repeating id 1 must leave that state alone, while the
    // same bet under id 2 must change it.
    Json first = spin("1", bet(1000)), player = game.player;
    EXPECT_EQ(first["success"], true);
    EXPECT_EQ(spin("1", bet(1000)), first);
    EXPECT_EQ(game.player, player);
    spin("2", bet(1000));
    EXPECT_NE(game.player, player);
}

TEST_F(TheSampleServer, AnswersWhatItCannotReadOrAllowWithAnErrorThatChangesNothing)
{
    Json player = game.player;
    // No text, JSON that is cut off, JSON that isn't an object, a room of the wrong type, an
    // object without a bet, and a byte that isn't valid UTF-8.
    std::vector<std::string> unreadable{"", "{", "[]", "7", R"({"roomId": "one"})", R"({"roomId": 1})", "\xff"};
    for (auto& parameters : unreadable)
        EXPECT_EQ(spin("", parameters)["success"], false) << parameters;
    // Counted before the bets below are tried, so it covers the unreadable requests alone: one
    // complaint for each.
    EXPECT_EQ(complaints.size(), unreadable.size());
    for (double coins : {-5., 0., 1e12})
        EXPECT_EQ(spin("", bet(coins))["success"], false) << coins;
    EXPECT_EQ(game.player, player);
    for (auto* path : {"", "/", "/local-file/../../machines.json", "/zipped/", "/cloud-assets"})
        EXPECT_EQ(server.answer({path}).status, 404) << path;
}

TEST_F(TheSampleServer, PlaysTheSameGameFromTheSameSeedInEveryScene)
{
    for (auto& [scene, about] : Game::scenes()) {
        // Copying scene into a variable of its own avoids capturing a structured binding, which
        // not all compilers support.
        auto play = [&, scene = scene](uint64_t seed) {
            // Each run builds its own game with a fixed time, so that nothing but the seed and the
            // scene can influence the answers. The room number in bet() comes from the game of the
            // fixture, but is valid here because both games read the same folder.
            Game other(SAMPLE_FOLDER, seed, [] { return 1.6e12; });
            other.begin(scene);
            other.pay(1e6);
            Json answers;
            for (int i = 0; i < 3; ++i)
                answers.push_back(other.call("roomFacade.performSpin", Json::parse(bet(100))));
            return answers;
        };
        EXPECT_EQ(play(7), play(7)) << scene;
    }
}

TEST_F(TheSampleServer, DealsABonusGameWhateverTheSeedIfTheSceneHasPromisedIt)
{
    // Luck alone might bring the bonus game for some seeds. Twenty of them, each with a single
    // spin, show that it comes from the scene.
    for (uint64_t seed = 1; seed <= 20; ++seed) {
        Game other(SAMPLE_FOLDER, seed, [] { return 1.6e12; });
        other.begin("machine-feature");
        other.call("roomFacade.performSpin", {{"roomId", other.machine("Harvale").roomId}, {"totalBet", 1000}});
        EXPECT_TRUE(other.player["rooms"]["Harvale"]["state"]["bonusGame"].is_object()) << "seed " << seed;
    }
}

TEST_F(TheSampleServer, AcceptsACouponThatExpiresDuringThePayment)
{
    game.begin("shop-coupon");
    // Returns how many coins the purchase has added. Each purchase has its own transaction id, so
    // that none repeats another.
    auto buy = [&](const char* transaction) {
        double before = game.balance();
        game.call("mobileShopFacade.doPurchase", {{"productId", 2906}, {"transactionId", transaction}});
        return game.balance() - before;
    };
    double promised = buy("before its end");
    // The coupon has ended by now, but a payment that began in time may arrive this late and still
    // gets the full amount. An hour later, the same product brings only half as much, so the
    // coupon doubles the coins.
    now += 6 * kMinute;
    EXPECT_EQ(buy("soon after"), promised);
    now += kHour;
    EXPECT_EQ(buy("much later"), promised / 2);
}

TEST_F(TheSampleServer, PromisesCoinsForConnectingOnlyOnce)
{
    auto promised = [&] { return game.share("login", Json::object())["economy"].contains("facebookConnectBonuses"); };
    EXPECT_TRUE(promised());
    double before = game.balance();
    // The balance is compared with the one before the loop. The second connection must therefore
    // leave it at 100,000 more, not at 200,000 more.
    for (int i = 0; i < 2; ++i) {
        game.call("mobileLobbyFacade.connectDeviceToFacebookUser", {{"authToken", "token"}});
        EXPECT_EQ(game.balance(), before + 100'000);
        EXPECT_FALSE(promised());
    }
}

TEST_F(TheSampleServer, RemembersOpenSlotsAndASaleUntilTheirTimeIsUp)
{
    for (auto* kind : {"AllSlotsOpen", "FeatureBar"})
        awardMiniGame(game, kind);
    // Both awards are still running now. The promotion has 10 minutes left, so it lasts 30 minutes
    // in all; the 11 minutes added further down bring the time to 31, when both are over.
    now += 20 * kMinute;
    // The highest level that any slot of the lobby requires. It is 1 while all slots are open.
    auto highestLevel = [](const Json& login) {
        int highest = 0;
        for (auto& entry : login["lobbyLists"][0]["pages"][0]["entries"])
            highest = std::max(highest, int(entry["minimumXpLevelNumber"]));
        return highest;
    };
    // Logging in twice shows that reading the awards doesn't use them up.
    for (int i = 0; i < 2; ++i) {
        Json login = game.share("login", Json::object());
        EXPECT_EQ(highestLevel(login), 1);
        EXPECT_EQ(login["promotionData"]["miniGameData"]["durationMillis"], 10 * kMinute);
    }
    now += 11 * kMinute;
    Json login = game.share("login", Json::object());
    EXPECT_GT(highestLevel(login), 1);
    EXPECT_FALSE(login.contains("promotionData"));
}

TEST_F(TheSampleServer, IgnoresALateRequestToLeaveTheTable)
{
    auto sitDown = [&] { return game.call("rouletteFacade.loginToRoom", {{"time", 0}})["gameId"]; };
    // Sitting down again starts a second game. A request to leave the first one then comes too
    // late and must not take the player from the second.
    Json first = sitDown(), second = sitDown();
    game.call("rouletteFacade.leaveGame", {{"gameId", first}});
    EXPECT_EQ(game.player["roulette"]["isSeated"], true);
    game.call("rouletteFacade.leaveGame", {{"gameId", second}});
    EXPECT_EQ(game.player["roulette"]["isSeated"], false);
}

TEST_F(TheSampleServer, CountsTheStarsOfFreeSpinsAndOfTheSpinThatWonThem)
{
    game.begin("cash-race");
    Json spin{{"roomId", game.machine("Fish").roomId}, {"totalBet", 1000}, {"cashRaceDataRequest", Json::object()}};
    game.call("roomFacade.loginToRoom", spin);
    // The game chooses the symbol of the race, so the row is built around whatever it has chosen.
    // Each row holds it once, so a grid of three such rows brings 3 stars.
    std::string symbol = game.player["cashRace"]["symbol"], row = symbol + ",H1,H2,H3,L1\n";
    int free = 0;
    for (int stars = 0; stars < 9; stars += 3) {
        EXPECT_EQ(game.player["cashRace"]["stars"], stars);
        // Only the first spin, which is paid, wins free spins. Its answer has no free spin data
        // yet, but those of the next two have, hence free is 2. The stars are 3 for the paid spin
        // and 2 * 3 for the free ones, 9 in all.
        game.player["giftOfFreeSpins"] = stars == 0 ? 5 : 0;
        game.player["prepared"] = {row + row + row};
        free += game.call("roomFacade.performSpin", spin)["roomState"].contains("/freeSpinsData/spinData"_json_pointer);
    }
    EXPECT_EQ(free, 2);
    EXPECT_EQ(game.player["cashRace"]["stars"], 9);
}

TEST_F(TheSampleServer, ReportsNoWinThatIsHigherThanTheTotal)
{
    // The step of 7 takes 286 of these 2000 ids.
    for (int id = 1000; id < 3000; id += 7) {
        Json figures = game.call("userFacade.getPlayerProfile", {{"userId", id}})["statistics"];
        EXPECT_LE(figures["biggestWin"], figures["totalWins"]) << id;
    }
}

TEST_F(TheSampleServer, RecordsTheWinsForThePlayersProfile)
{
    game.begin("tutorial");
    double total = 0, biggest = 0;
    for (auto* wish : {"Low", "Medium", "loss", "Low"}) {
        game.player["prepared"] = Json::array({wish});
        Json state = game.call("roomFacade.performSpin", Json::parse(bet(1000)))["roomState"];
        double win = state["spinData"]["spinResult"]["winAmount"];
        total += win;
        biggest = std::max(biggest, win);
    }
    // The server starts again.
    game.resume(Json(game.player));
    // The game has been resumed from a copy of the player document, so these figures must have
    // been kept in that document.
    Json figures = game.call("userFacade.getPlayerProfile", {{"userId", game.player["user"]["id"]}})["statistics"];
    EXPECT_EQ(figures["totalWins"], total);
    EXPECT_EQ(figures["biggestWin"], biggest);
}

TEST_F(TheSampleServer, ExplainsTheFeaturesOfEachMachineInItsPayTable)
{
    // These features only bring symbols, which the pay table explains anyway.
    const std::set<std::string> plain{"multiplyingWilds", "wildsInLine", "thunderJackpot", "gems", "gifts"};
    auto hasRule = [](auto& row) { return row.contains("rule"); };
    for (auto& machine : game.machines()) {
        // This machine isn't in the lobby, because it is the only one of the Mirtaz edition. Its symbols bring more
        // than coins.
        bool hasBuddies = machine.key == "BuddyBase";
        // A machine without this entry counts as being in the lobby.
        if (!hasBuddies && !machine.row.value("inLobby", true))
            continue;
        auto features = machine.row.value("features", std::vector<std::string>());
        // A rule is needed if a symbol respins or if a feature isn't among the plain ones. It may
        // belong to the machine or to one of its symbols.
        if (hasBuddies || std::ranges::any_of(machine.symbols, &Machine::Symbol::respins)
            || std::ranges::any_of(features, [&](auto& name) { return !plain.contains(name); }))
            EXPECT_TRUE(hasRule(machine.row) || std::ranges::any_of(machine.row["symbols"], hasRule))
                << machine.row["title"];
    }
}

TEST_F(TheSampleServer, PromisesOnlyBetsThatExist)
{
    auto bets = betList();
    for (auto& level : game.call("userFacade.getUserXpLevels", {{"minLevel", 1}, {"maxLevel", 300}})["levelValues"])
        EXPECT_TRUE(std::ranges::count(bets, double(level["maxTotalBet"]))) << level;
}

TEST_F(TheSampleServer, DealsNoSymbolsForFreeSpinsInContests)
{
    game.begin("tournaments");
    game.call("orvixTournamentFacade.joinTournament", {{"tournamentDefinitionId", 1}});
    Json spin{{"roomId", game.machine("Fish").roomId}, {"tournamentId", game.player["tournaments"]["runs"][0]["id"]}};
    // This constructor makes an array of 20 copies of "win".
    game.player["prepared"] = Json(20, "win");
    // The condition compares before it decrements, so left runs from 19 down to 0 and equals the
    // number of results that must remain after the spin. The unsigned counter never wraps inside
    // the loop.
    for (size_t left = 20; left-- > 0;) {
        Json state = game.call("roomFacade.performSpin", spin)["roomState"];
        // Searches the whole answer, because the symbol must not show up anywhere in it. The
        // quotes keep longer names from matching.
        EXPECT_EQ(state.dump().find("\"B1\""), std::string::npos) << state;
        EXPECT_EQ(game.player["prepared"].size(), left);
    }
}

TEST_F(TheSampleServer, AwardsNoJackpotsOrBonusGamesInContests)
{
    game.player["contest"] = "match 1";
    const std::string chili = "CHILI,", row = "L3,L3,L3 ";
    // Both grids must still pay coins during a contest, but must not leave a fireReward in the
    // memory of the deal.
    for (auto& [key, rows] : {std::pair{"DaduRazado", row + row + row},
             {"ZuzodOvodi", chili + chili + "CHILI X,X,X " + chili + chili + "CHILI"}}) {
        Deal deal = settled(game.machine(key), rows);
        EXPECT_GT(deal.win(), 0) << key;
        EXPECT_FALSE(deal.memory.contains("fireReward")) << key;
    }
    for (int i = 0; i < 200; ++i) {
        Deal blank{game.machine("Harvale"), 100, false, 1, Json::object()};
        EXPECT_TRUE(Deal::draw(game, blank).roomState["bonusGame"].is_null());
    }
}

TEST_F(TheSampleServer, GivesCashBackOnlyForBetsThatThePlayerHasPaid)
{
    game.enterScene("cash-back");
    game.player["prepared"] = {"freeSpins", "loss", "loss"};
    double before = game.player["cashBack"]["prize"];
    for (int spins = 0; spins < 3; ++spins)
        game.call("roomFacade.performSpin", {{"roomId", game.machine("Fish").roomId}, {"totalBet", 1000}});
    // Only the first of the three spins is paid; the others are the free spins that it won. One
    // bet of 1000 gives back 10%, which is 100. Counting the free spins too would give 300.
    EXPECT_EQ(game.player["cashBack"]["prize"], before + 100);
}

TEST_F(TheSampleServer, CanDealWinsOfEveryScaleOnEachMachine)
{
    for (auto& machine : game.machines())
        for (auto [scale, below] : kWinScales) {
            Deal blank{machine, 1000, false, 1, Json::object()};
            // Only machines of the lobby have to offer each scale. Draw must find a result without
            // throwing.
            if (machine.row.value("inLobby", true))
                EXPECT_NO_THROW(Deal::draw(game, blank, scale)) << machine.key << " " << scale;
        }
}

TEST_F(TheSampleServer, ShowsTheSymbolsBehindMysteriesInFreeSpins)
{
    // The rows above and below hold nothing but X, so the win has to come from what the mysteries
    // have turned into.
    Deal deal = settled(game.machine("Zurezevur"), "X,X,X MYS,MYS,MYS X,X,X", true);
    EXPECT_GT(deal.win(), 0);
    EXPECT_EQ(deal.result().dump().find("MYS"), std::string::npos);
}

TEST_F(TheSampleServer, PaysLinesAndScattersAsItsTableSays)
{
    // Each line lists the row to look at on each reel: the first is the middle row, the second
    // runs diagonally from the top left. The bet of 100 is split between the two, so a pay of 10
    // is worth 10 * 50 = 500.
    Machine machine(Json::parse(R"({"key": "Test", "reels": 3, "rows": 3, "lines": [[1, 1, 1], [0, 1, 2]], "symbols": [
        {"name": "A", "pays": {"2": 2, "3": 10}}, {"name": "B", "pays": {"3": 4}},
        {"name": "W", "kind": "wild", "multiplier": 3, "pays": {"3": 100}},
        {"name": "S", "kind": "scatter", "pays": {"3": 6}, "freeSpins": {"3": 8}}, {"name": "V", "kind": "wild"}, {"name": "X", "kind": "blank"},
        {"name": "U", "kind": "wild", "pays": {"3": 4}}]})"),
        1);
    // Lines count from the left, so AAB pays 2 * 50 = 100 and BAA nothing. The multipliers of
    // wilds are multiplied with each other: WBB pays 4 * 50 * 3 = 600, and WWA 10 * 50 * 9 = 4500.
    // WWW pays its own 100 * 50 without them. UUU pays 500 as three A, which is more than its own
    // 200. Scatters pay anywhere, 6 * 50 = 300, and no wild replaces them. Where freeSpins is left
    // out, it is 0.
    struct {
        std::string rows;
        double win;
        int freeSpins;
    } cases[] = {{"XXX AAA XXX", 500}, {"XXX AAB XXX", 100}, {"XXX BAA XXX", 0}, {"XXX WBB XXX", 600},
        {"XXX WWW XXX", 5000}, {"XXX WWA XXX", 4500}, {"AXX AAA XXA", 1000}, {"SXX XXS XSX", 300, 8},
        {"XXX WSS XXX", 0}, {"XXX WWX XXX", 900}, {"XXX VVV XXX", 500}, {"XXX UUU XXX", 500}};
    for (auto& [rows, win, freeSpins] : cases) {
        // Puts a comma after each character, spaces included: "XXX AAA" becomes "X,X,X, ,A,A,A,".
        std::string names;
        for (char name : rows)
            names += {name, ','};
        Deal deal = settled(machine, names);
        EXPECT_EQ(deal.win(), win) << rows;
        EXPECT_EQ(deal.freeSpinsWon, freeSpins) << rows;
    }
}
