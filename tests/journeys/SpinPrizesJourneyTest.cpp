// Tests that the player gets everything that a spin wins, even if its presentation is interrupted. In the end, the
// player must see the same as after a new start of the game.

#include "tests/journeys/CasinoJourney.h"

#include "data/cards/CardTableRecords.h"
#include "pm/MatchInvitationPm.h"
#include "pm/UserPm.h"
#include "sample/server/handlers/Economy.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/baccarat/pm/BaccaratRoomPm.h"
#include "v00/ui/blackjack/pm/BlackjackRoomPm.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"
#include "v00/ui/slot/rooms/vevizoze3da/Vevizoze3DAMachine.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

using sample::Game;
using sample::Json;

// Plays a spin for each row of a prize table, interrupts it in one of three ways, and compares
// what the lobby or the machine shows before the spin, after it and after a new start. The rows
// supply the scene, the machine, the wish and a function that reads the prize from the screen, so
// the tests themselves need no expected amounts. A second group delays the server's answers, so
// that they arrive after the player has left, spun elsewhere or bought something. The last group
// checks levels won at card and roulette tables.
struct SpinPrizes;

struct SpinPrize {
    // Also serves as the last part of the test's name, so it must be unique in the table and
    // consist of letters, digits and underscores.
    const char* name;
    // The scene, the machine, and the wish that determines the result of the spin.
    const char *scene, *machine, *wish;
    // Returns what the player sees of the prize. It is called in the lobby, and may enter the machine.
    std::string (*look)(SpinPrizes&);
    // Changes the server's data for the player beyond what the scene sets up. Null if the scene is
    // enough. As this is a plain function pointer, the lambdas in the table can't capture
    // anything.
    void (*prepare)(Game&) = nullptr;
};

// A test calls beginSpinWithPrize, interrupts the presentation, returns to the lobby, and then
// calls expectPrize. That order matters because expectPrize compares with the text that
// beginSpinWithPrize has stored.
struct SpinPrizes : Journey, testing::WithParamInterface<SpinPrize> {
    // Enters the machine and starts a spin that wins the prize. The following spins lose.
    void beginSpinWithPrize()
    {
        start(GetParam().scene);
        // This comes before the first look, so that the prepared data is already part of the text
        // to compare with, and only the spin can change it.
        if (GetParam().prepare)
            GetParam().prepare(game);
        waitForLobby();
        // The look may visit the machine itself, but it has to end in the lobby, from where the
        // next line enters the machine.
        _before = GetParam().look(*this);
        enter(GetParam().machine);
        closePopups();
        beginSpin(GetParam().wish);
        // Replaces the whole list of wishes. A hundred losses are more than the skipping test can
        // use up: it taps the spin button at most 50 times, and some of these taps may start
        // further spins.
        game.player["prepared"] = Json(100, "loss");
    }
    // Expects that the player sees the prize, also after a new start. Must be called in the lobby.
    void expectPrize()
    {
        picture(std::string(GetParam().name) + " in the lobby");
        // The popup about a new VIP level appears after the one about a new level.
        wait(5000);
        closePopups();
        waitUntilAtRest();
        std::string seen = GetParam().look(*this);
        // This only proves that something has changed, for example from "" to "double XP". Whether
        // it is the right value is decided by the comparison after the new start.
        EXPECT_NE(seen, _before);
        startAgain();
        waitForLobby();
        // Both looks happen without a spin between them, so a difference means that the running
        // game showed something else than a freshly started one.
        EXPECT_EQ(seen, GetParam().look(*this));
    }

private:
    // What the look returned before the spin.
    std::string _before;
};

// ---- Where the player sees the prizes ----

static std::string balance(SpinPrizes& player) { return player.textOf("lblBalance"); }

// Joins the level and the badge, as in "13 #Silver", so that one function serves both the prize of
// a level and that of a VIP level. A change of either part changes the text.
static std::string levels(SpinPrizes& player)
{
    return player.textOf("lblLevel") + " " + as<RaraClip>(player.find("logoBadge"))->currentLabel().str();
}

// Reports only whether the timer is there. Its remaining time would differ between two looks, even
// if nothing was lost.
static std::string doubleXp(SpinPrizes& player) { return player.sees("xpPromotionTimer") ? "double XP" : ""; }

static std::string packs(SpinPrizes& player) { return player.textOf("albumSign/packsLabel"); }

static std::string challenge(SpinPrizes& player) { return player.textOf("openButton/progressLabel"); }

static std::string piggyBank(SpinPrizes& player) { return player.textOf("piggySign/valueLabel"); }

// Opens the popup to read the prize and closes it again, so that the lobby is free for the next
// step.
static std::string cashBack(SpinPrizes& player)
{
    player.tap("activatedButton");
    std::string prize = player.textOf("prizeLabel");
    player.closePopups();
    return prize;
}

static std::string prizeOfTheClub(SpinPrizes& player)
{
    player.tap("controlPanelButton_CLUB");
    player.waitFor("clubNameLabel");
    // The claim button is asked for just once below, and its absence counts as "no prize", so the
    // page gets a moment to settle first.
    player.wait(1000);
    player.picture("club");
    std::string prize = player.canTap("level0/claimButton") ? "a prize" : "";
    player.closePopups();
    return prize;
}

// Enters the machine, and returns the text of a thing there. Returns "" if the thing doesn't appear soon.
static std::string textAtMachine(SpinPrizes& player, const std::string& name)
{
    player.enter(player.GetParam().machine);
    // Looks about once a second for up to 12 seconds. The absence of the thing is a valid answer
    // here, since before the spin there may be no free spins or bonus game to show.
    for (int seconds = 0; seconds < 12 && !player.sees(name); ++seconds)
        player.wait(1000);
    std::string text = player.sees(name) ? player.textOf(name) : "";
    player.leave();
    return text;
}

static std::string freeSpins(SpinPrizes& player) { return textAtMachine(player, "freeSpinsLabel"); }

static std::string bonusGame(SpinPrizes& player) { return textAtMachine(player, "dealButton"); }

static std::string starsForJackpot(SpinPrizes& player) { return textAtMachine(player, "player_you/scoreLabel"); }

// Watches only the letter I. The row that uses it therefore relies on a scene in which the next
// spin yields an I.
static std::string lettersOfLingo(SpinPrizes& player) { return textAtMachine(player, "symbol_I/matchesLabel"); }

// Returns the score in the panel beside the reels.
static std::string scoreIn(SpinPrizes& player, const std::string& panel)
{
    player.enter(player.GetParam().machine);
    player.waitFor(panel + "/expandedView");
    std::string score;
    // The player's own row is recognized by the state of its background. The name of the
    // background's parent then leads to the score in the same row: a parent "x" gives the path
    // panel + "/x/scoreLabel". Without such a row, the score stays empty.
    for (auto& background : player.findAll(panel + "/background"))
        if (as<RaraClip>(background)->currentLabel() == "#AppUser")
            score = player.textOf(panel + "/" + background->parent()->name().str() + "/scoreLabel");
    player.leave();
    return score;
}

static std::string scoreInLeaderboard(SpinPrizes& player) { return scoreIn(player, "_SlotLeaderboardDataView"); }

static std::string scoreInBetLeaderboard(SpinPrizes& player) { return scoreIn(player, "_BetLeaderboardGameView"); }

static std::string sticksOfDynamite(SpinPrizes& player)
{
    player.enter("Vevizoze3DA");
    // The count is read from the room object, so this must happen before leaving. The cast fits
    // only this machine, which is why its name is fixed here and must match the one in the table.
    int count = as<Vevizoze3DARoom>(MechanicRoom::instance)->dynamiteView->collected();
    player.leave();
    return std::to_string(count);
}

static std::string starsInRace(SpinPrizes& player)
{
    player.enter("Egypt");
    player.tap("featureBar_TOP_LEFT/button");
    player.waitFor("row0");
    std::string score;
    // The player's place in the race can change with the score, so the row is found by its name
    // "YOU" and not by its position. If none of the five rows has it, the result is empty.
    for (std::string row : {"row0", "row1", "row2", "row3", "row4"})
        if (player.textOf(row + "/nameLabel") == "YOU")
            score = player.textOf(row + "/scoreLabel");
    player.leave();
    return score;
}

// Where the wish is "loss", the reels win nothing and the prize has to come from the feature that
// the scene or the preparation sets up. A row without a fourth function uses the scene as it is.
// To add a prize, add a row: all three interruptions then run with it.
static const SpinPrize kPrizes[] = {
    {"Coins", "", "VezirUV", "Big", balance},
    {"FireJackpot", "fire-jackpots", "VezirUV", "loss", balance,
        [](Game& game) { game.player["fireJackpots"]["next"] = {{"GRAND"}}; }},
    {"LingoJackpot", "lingo-jackpot", "VezirUV", "loss", balance,
        [](Game& game) { game.player["lingoJackpot"].update({{"letters", "LLIINNGGO"}, {"next", {"O"}}}); }},
    {"StarsForAJackpot", "rara-jackpot", "VezirUV", "loss", starsForJackpot,
        [](Game& game) { game.player["raraJackpot"]["pace"] = 0; }},
    {"StarsInACashRace", "cash-race", "Egypt", "L4,H1,H2,H3,H1\nH2,L4,H3,H1,H2\nH3,H2,H1,H2,L4", starsInRace},
    {"CollectedSymbols", "", "Vevizoze3DA", "W3,X,X W2,X,W1 X,X,X", sticksOfDynamite},
    {"LetterForAJackpot", "lingo-jackpot", "VezirUV", "loss", lettersOfLingo},
    {"ScoreInALeaderboard", "leaderboards", "Kites", "Big", scoreInLeaderboard},
    {"ScoreInABetLeaderboard", "leaderboards", "Kites", "Big", scoreInBetLeaderboard},
    {"CoinsInAPiggyBank", "piggy-bank", "VezirUV", "loss", piggyBank},
    {"CashBack", "cash-back", "VezirUV", "loss", cashBack},
    {"ClubLevel", "clubs", "VezirUV", "loss", prizeOfTheClub,
        [](Game& game) { game.player["clubs"].update({{"own", 1}, {"spins", 2}}); }},
    {"FreeSpins", "", "Fish", "freeSpins", freeSpins},
    {"BonusGame", "", "Harvale", "feature", bonusGame},
    {"Level", "level-up", "VezirUV", "loss", levels},
    {"VipLevel", "vip-level-up", "VezirUV", "loss", levels},
    {"Challenge", "challenge", "VezirUV", "loss", challenge},
    {"MiniGameOfAGoal", "challenge", "VezirUV", "loss", doubleXp,
        [](Game& game) { game.player["challenge"].update({{"spins", 1}, {"goalPrize", "DoubleXp"}}); }},
    {"MiniGameOfTheJourney", "player-journey", "VezirUV", "loss", doubleXp,
        [](Game& game) { game.player.update({{"journeySpins", 2}, {"journeyGift", "DoubleXp"}}); }},
    {"MiniGameOfALingoJackpot", "lingo-jackpot", "VezirUV", "loss", doubleXp,
        [](Game& game) {
            // Nine letters are collected and only the second O is missing. The next spin brings
            // it, which completes the pairs and wins the jackpot with its mini-game.
            game.player["lingoJackpot"].update({{"letters", "LLIINNGGO"}, {"next", {"O"}}, {"miniGame", "DoubleXp"}});
        }},
    {"MiniGameOfAFireJackpot", "fire-jackpots", "VezirUV", "loss", doubleXp,
        [](Game& game) { game.player["fireJackpots"].update({{"next", {{"BONUS"}}}, {"miniGame", "DoubleXp"}}); }},
    {"StickerPacks", "sticker-album", "VezirUV", "loss", packs,
        [](Game& game) {
            // The album and the challenge are separate scenes, so the second one is added here. It
            // must be entered before its data is changed, so that the values below have the last
            // word. With one spin done, the next one reaches the first goal of two spins and wins
            // the pack.
            game.enterScene("challenge");
            game.player["challenge"].update({{"spins", 1}, {"goalPrize", "StickerPack"}});
        }},
};

// Each row becomes one test per TEST_P, named after the row, so a single prize can be selected
// with a filter.
INSTANTIATE_TEST_SUITE_P(, SpinPrizes, testing::ValuesIn(kPrizes), [](auto& info) { return info.param.name; });

// ---- What interrupts the presentation ----

TEST_P(SpinPrizes, ArriveEvenIfThePlayerLeavesDuringTheSpin)
{
    // The spin has only been started when this returns, so the player leaves before its
    // presentation is over.
    beginSpinWithPrize();
    leave();
    expectPrize();
}

TEST_P(SpinPrizes, ArriveEvenIfThePlayerSkipsThePresentation)
{
    beginSpinWithPrize();
    // Taps for 50 rounds of 150 ms, about 7.5 seconds. A round in which the button can't be
    // tapped, for example because a popup covers it, is passed over instead of failing the test.
    for (int taps = 0; taps < 50; ++taps, wait(150))
        if (auto place = placeToTap("_spinButton"))
            tapAt(*place);
    closePopups();
    leave();
    expectPrize();
}

TEST_P(SpinPrizes, ArriveEvenIfAMatchStarts)
{
    beginSpinWithPrize();
    // The invitation is opened directly through its model; from the next tap on, the test acts as
    // a player would. The match then takes the player to a room, so the test has to wait for that
    // room before it can leave.
    turn([] { MatchInvitationPm::instance->openRandomMatchInvitationPopup(); });
    tap("inviteRandomPlayerButton");
    waitUntil("the match", [] { return ContestHelper::isContestActive(); });
    waitForRoom();
    closePopups();
    // The player gives up the match. Otherwise, the room would continue it.
    game.player["matches"]["played"].back()["isSeated"] = false;
    leave();
    expectPrize();
}

// ---- Late answers ----

struct LateSpin : Journey {
    // Starts a spin that the server answers after this many milliseconds.
    void beginLateSpin(int ms, const std::string& wish = "loss")
    {
        // The delay must be set before the spin starts, because it applies to the request that the
        // spin sends.
        server.behave({{"what", "roomFacade.performSpin"}, {"how", "late"}, {"ms", ms}});
        beginSpin(wish);
    }
};

TEST_F(LateSpin, ItsPrizesArriveEvenIfThePlayerHasLeft)
{
    // Three scenes are combined, so that one late answer carries a level, a VIP level, a reached
    // goal and coins for the piggy bank.
    start("vip-level-up");
    game.enterScene("challenge");
    game.enterScene("piggy-bank");
    game.player["challenge"].update({{"spins", 1}, {"goalPrize", "DoubleXp"}});
    enter("VezirUV");
    closePopups();
    beginLateSpin(6000, "Big");
    leave();
    // The old level shows that the answer is still outstanding. Without this check, the test could
    // pass with an answer that came before the player left.
    EXPECT_EQ(textOf("lblLevel"), "12") << "the spin may never have reached the server";
    EXPECT_FALSE(sees("xpPromotionTimer"));
    waitFor("levelUpBonusLabel");
    closePopups();
    waitUntilAtRest();
    EXPECT_EQ(textOf("lblLevel"), "13");
    EXPECT_TRUE(sees("xpPromotionTimer"));
    // The spin was the second of the two that the first goal needs, so the display already counts
    // for the next goal, which needs three.
    EXPECT_EQ(textOf("openButton/progressLabel"), "0 / 3");
    EXPECT_EQ(numberOf("piggySign/valueLabel"), game.player["piggyBank"]["value"]);
    EXPECT_EQ(as<RaraClip>(find("logoBadge"))->currentLabel(), "#Silver");
    // The prizes must come from the one delayed answer and not from a repeated request.
    EXPECT_EQ(server.timesAsked("roomFacade.performSpin"), 1);
}

TEST_F(LateSpin, ItsProgressIsShownInTheLobby)
{
    start("challenge");
    enter("VezirUV");
    beginLateSpin(6000);
    leave();
    EXPECT_EQ(textOf("openButton/progressLabel"), "0 / 2");
    waitForText("openButton/progressLabel", "1 / 2");
}

TEST_F(LateSpin, DoesNotTakeBackWhatALaterSpinHasWon)
{
    start("piggy-bank");
    game.enterScene("cash-back");
    game.enterScene("challenge");
    // Two spins have completed the first goal, so the count for the second starts at 0 of 3. The
    // late spin and the one in the other room make it 2 / 3, and the late answer must not bring
    // back a smaller number.
    game.player["challenge"]["spins"] = 2;
    enter("VezirUV");
    closePopups();
    beginLateSpin(9000);
    enter("Egypt");
    spin("loss");
    // Lets the rest of the delay pass while the player is still in the other room, so that the
    // older answer arrives after the newer one.
    wait(9000);
    leave();
    EXPECT_EQ(numberOf("piggySign/valueLabel"), game.player["piggyBank"]["value"]);
    EXPECT_EQ(textOf("openButton/progressLabel"), "2 / 3");
    tap("activatedButton");
    EXPECT_EQ(numberOf("prizeLabel"), game.player["cashBack"]["prize"]);
}

TEST_F(LateSpin, DoesNotRefillAPiggyBankThatWasBrokenMeanwhile)
{
    start("piggy-bank");
    game.player["piggyBank"]["value"] = 499'999;
    // Longer than the delay of 15 seconds, so that the client keeps waiting for the first attempt
    // while the player breaks the piggy bank.
    game.player["systemParams"]["client.rpc.attemptTimeouts.spin"] = "60000";
    enter("VezirUV");
    beginLateSpin(15'000);
    tap("piggySign/button");
    tap("offer0/buyButton");
    tap("claimButton");
    closePopups();
    // Proves that the purchase was finished before the answer arrived, which is the order this
    // test is about.
    EXPECT_TRUE(isSpinning());
    waitUntilAtRest();
    EXPECT_EQ(numberOf("piggySign/valueLabel"), game.player["piggyBank"]["value"]);
}

TEST_F(LateSpin, DoesNotTakeBackAVipLevelThatWasBought)
{
    start();
    game.player["systemParams"]["client.rpc.attemptTimeouts.spin"] = "60000";
    enter("VezirUV");
    // The delay leaves enough time to go through the shop. The timeout above is longer still, so
    // the spin stays open during the purchase.
    beginLateSpin(25'000);
    tap("shopButton");
    tap("tab1_offer0/buyButton");
    tap("claimButton");
    closePopups();
    EXPECT_TRUE(isSpinning());
    waitUntilAtRest();
    leave();
    EXPECT_EQ(as<RaraClip>(find("logoBadge"))->currentLabel(), "#Silver");
}

TEST_F(LateSpin, DoesNotOfferAGameAgainThatARespinHasShown)
{
    start("player-journey");
    // This gift belongs to the first spin. It is replaced further down for the second spin, so the
    // double XP expected at the end can only stem from the first.
    game.player.update({{"journeySpins", 2}, {"journeyGift", "DoubleXp"}});
    enter("VezirUV");
    beginLateSpin(9000);
    enter("Funky");
    // The answer to the next spin contains two respins and a mini-game.
    game.player.update({{"journeySpins", 2}, {"journeyGift", "CurrencyAward"}, {"giftOfRespins", 2}});
    beginSpin("loss");
    wait(9000);
    closePopups();
    tap("backToLobbyButton");
    tap("collectButton");
    EXPECT_TRUE(sees("xpPromotionTimer"));
    // Gives a repeated offer time to appear. Only then does the absence of an open window mean
    // something.
    wait(5000);
    EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
}

TEST_F(LateSpin, OffersEachGameOnceEvenIfAnotherSpinIsAnsweredMeanwhile)
{
    start("player-journey");
    game.enterScene("challenge");
    // The first spin wins two mini-games, and the second spin wins another one.
    game.player.update({{"journeySpins", 2}, {"journeyGift", "DoubleXp"}});
    game.player["challenge"].update({{"spins", 1}, {"goalPrize", "CurrencyAward"}});
    enter("VezirUV");
    closePopups();
    beginLateSpin(9000);
    enter("Egypt");
    game.player.update({{"journeySpins", 2}, {"journeyGift", "CurrencyAward"}});
    beginLateSpin(8000);
    tap("backToLobbyButton");
    // Longer than both delays, so that both answers have arrived before the games are counted.
    wait(10'000);
    closePopups();
    // Two games from the first spin and one from the second. A higher count would mean that a game
    // was offered twice, a lower one that it was lost.
    EXPECT_EQ(logged("Creating Mini Game Task"), 3);
}

TEST_F(LateSpin, OffersTheGameOfAGoalOnceEvenIfItsPopupIsStillOpen)
{
    start("challenge");
    enter("VezirUV");
    closePopups();
    beginLateSpin(8000);
    enter("Egypt");
    // Set after the late spin has begun, so that it is the spin in this room that reaches the
    // goal. The late answer must not lead to a second offer of the same game.
    game.player["challenge"].update({{"spins", 1}, {"goalPrize", "CurrencyAward"}});
    beginSpin("loss");
    tap("backToLobbyButton");
    // The first spin is answered while the popup of the goal is open.
    wait(10'000);
    closePopups();
    EXPECT_EQ(logged("Creating Mini Game Task"), 1);
}

TEST_F(LateSpin, OffersEachGameOfAGoalOnceEvenIfTheFirstIsStillOpen)
{
    start("challenge");
    enter("VezirUV");
    closePopups();
    // The delay has to outlast the way through the other room and the first popup, so that the
    // answer meets the open window of the first game.
    beginLateSpin(9500);
    enter("Egypt");
    // The last goal and the whole challenge each win a game.
    game.player["challenge"].update({{"spins", 9}, {"goalPrize", "CurrencyAward"}});
    beginSpin("loss");
    tap("backToLobbyButton");
    tap("okButton");
    waitFor("collectButton");
    // The first spin is answered now.
    wait(10'000);
    closePopups();
    EXPECT_EQ(logged("Creating Mini Game Task"), 2);
}

TEST_F(LateSpin, CelebratesAGoalThatAnotherRoomHasReportedFirst)
{
    start("challenge");
    // The late spin and the next one bring the count to three: two for the first goal and one for
    // the second, hence 1 / 3 at the end. The goal must still be celebrated once the player is
    // back in the lobby.
    game.player["challenge"]["spins"] = 1;
    enter("VezirUV");
    closePopups();
    beginLateSpin(9000);
    enter("Egypt");
    spin("loss");
    wait(9000);
    tap("backToLobbyButton");
    waitFor("'Keep going");
    closePopups();
    EXPECT_EQ(textOf("openButton/progressLabel"), "1 / 3");
}

TEST_F(LateSpin, DoesNotEmptyACashBackThatIsShownLater)
{
    start("challenge");
    game.player["challenge"].update({{"spins", 1}, {"goalPrize", "CashBack"}});
    enter("VezirUV");
    closePopups();
    beginSpin("loss");
    enter("Egypt");
    spin("loss");
    leave();
    tap("activatedButton");
    // Keeps the comparison below from passing with two zeros.
    EXPECT_GT(game.player["cashBack"]["prize"], 0);
    EXPECT_EQ(numberOf("prizeLabel"), game.player["cashBack"]["prize"]);
}

using TableLevels = CasinoJourney;

TEST_F(TableLevels, AreCelebratedEvenIfThePlayerLeaves)
{
    // The places in "bet" are tapped in their order, so a chip has to come before the place or
    // button that uses it. "hasResult" tells when the player may leave; at "Jacks" it is true at
    // once, so there the player leaves right after the deal.
    struct Table {
        std::string room;
        std::vector<std::string> bet;
        bool (*hasResult)();
    };
    const Table tables[] = {
        {"Jacks", {"dealButton"}, [] { return true; }},
        {"Nevada", {"chip3", "dealButton"}, [] { return BlackjackRoomPm::instance->playedGames() == 1; }},
        {"Macau", {"chip3", "group_Player/area"}, [] { return BaccaratRoomPm::instance->playedGames() == 1; }},
        {"Atlantic", {"bet_Red", "spinButton"}, [] { return RouletteRoomPm::instance->playedGames() == 1; }},
    };
    for (auto& table : tables)
        for (bool stays : {true, false}) {
            SCOPED_TRACE(table.room + (stays ? "" : ", left"));
            // Every pass starts anew, so that the level is 12 again and can rise to 13. There are
            // eight passes: four tables, each with a player who stays and one who leaves.
            start("vip-level-up");
            // A ten and an ace make 21 against the dealer's 18, so the game ends without a
            // decision by the player. Only the blackjack table uses these cards.
            game.player["blackjack"]["prepared"] = {{"player", {10, 1}}, {"dealer", {10, 8}}};
            walkTo(table.room);
            for (auto& place : table.bet)
                tap(place);
            waitUntil("the result", table.hasResult);
            if (!stays)
                leave();
            waitFor("levelUpBonusLabel");
            EXPECT_EQ(textOf("nameLabel"), "Silver");
            EXPECT_EQ(textOf("lblLevel"), "13");
            closePopups();
            waitUntilAtRest();
        }
}

TEST_F(TableLevels, StayEvenIfTheLastGameReportsALowerScore)
{
    start();
    walkTo("Nevada");
    game.player["blackjack"]["prepared"] = {{"player", {10, 1}}, {"dealer", {10, 8}}};
    tap("chip3");
    tap("dealButton");
    // The game must be over before the score is raised, so that the raised score is newer than the
    // one the game reports.
    waitUntil("the result", [] { return BlackjackRoomPm::instance->currentGame()->isCompleted(); });
    // Change the score, as happens when the player joins a tournament.
    double score = UserPm::instance->userScore() + 1000;
    turn([&] { UserPm::instance->updateUserData(score, -1, false, true); });
    leave();
    // The higher score must survive leaving the table. Exact equality is fine, since the number is
    // only stored and not calculated again.
    EXPECT_EQ(UserPm::instance->userScore(), score);
}

TEST_F(TableLevels, AreCelebratedThoughTheCardsAreDealtAfterThePlayerHasLeft)
{
    start("vip-level-up");
    walkTo("Jacks");
    // Set after entering the room and before the deal, so that exactly this request is delayed and
    // the player is back in the lobby before the cards arrive.
    server.behave({{"what", "videoPokerFacade.deal"}, {"how", "late"}, {"ms", 6000}});
    tap("dealButton");
    leave();
    EXPECT_EQ(textOf("lblLevel"), "12") << "the deal may never have reached the server";
    waitFor("levelUpBonusLabel");
    closePopups();
    EXPECT_EQ(textOf("lblLevel"), "13");
    EXPECT_EQ(as<RaraClip>(find("logoBadge"))->currentLabel(), "#Silver");
    waitUntilAtRest();
}
