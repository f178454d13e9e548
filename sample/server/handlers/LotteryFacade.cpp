// A lottery. A ticket has five of twenty numbers, and six numbers are drawn. When a game ends, the next one begins.

#include "sample/server/handlers/MiniGames.h"
#include "sample/server/handlers/Scheduled.h"

namespace sample {

// The redraw loop for numbers ends only while kDrawn and kOnTicket do not exceed kHighestNumber.
// kOthersTickets is just added to the player's own count for display.
constexpr int kHighestNumber = 20, kOnTicket = 5, kDrawn = 6, kTicketOffer = 3965, kOthersTickets = 1840;
constexpr double kLotteryPeriod = 3 * kMinute, kDrawingTime = 1500, kPool = 5'000'000;
// Pairs of matching numbers and the share of kPool that one ticket wins: 1,000 for two matches,
// 10,000 for three, 100,000 for four and 2,500,000 for five. Fewer than two win nothing.
constexpr std::pair<int, double> kShares[] = {{2, 0.0002}, {3, 0.002}, {4, 0.02}, {5, 0.5}};

// Fills a copy of the list up to count by rolling again whenever a number is already in it. The
// numbers passed in stay in front, in their order.
static Json numbersBeside(Game& game, Json numbers, size_t count)
{
    while (numbers.size() < count)
        if (int number = 1 + game.random(kHighestNumber); !std::ranges::count(numbers, Json(number)))
            numbers.push_back(number);
    return numbers;
}

static void addTickets(Game& game, Json& kept, int count)
{
    for (; count > 0; --count) {
        Json numbers = numbersBeside(game, Json::array(), kOnTicket);
        // draw() takes places 0, 2 and 4 of a ticket, which are its lowest, middle and highest
        // number because of this order.
        std::sort(numbers.begin(), numbers.end());
        kept["tickets"].push_back(numbers);
    }
}

// The missing key "drawn" marks a game as not yet drawn, and a missing "claimed" as not yet paid,
// so neither may be set here.
static Json newGame(Game& game, int id, double raffleDate, int tickets = 0)
{
    Json kept = {{"id", id}, {"raffleDate", raffleDate}, {"tickets", Json::array()}, {"replays", true}};
    addTickets(game, kept, tickets);
    return kept;
}

// To make the sample more fun, three numbers of the first ticket are always drawn.
static void draw(Game& game, Json& kept)
{
    Json drawn = Json::array();
    // From the ticket 3, 7, 11, 15, 19 this takes 3, 11 and 19. Without tickets all six numbers
    // are random.
    for (size_t place = 0; !kept["tickets"].empty() && place < 3; ++place)
        drawn.push_back(kept["tickets"][0][2 * place]);
    kept["drawn"] = numbersBeside(game, drawn, kDrawn);
}

// Derives the whole result from the tickets and the drawn numbers, so it needs "drawn" to be
// present. Nothing is stored, and repeated calls give the same result.
static Json resultOf(const Json& kept)
{
    Json draws = Json::array(), wins = Json::object(), matches;
    // After each drawn number the matches of all tickets are counted afresh. The object left by
    // the last round covers all six numbers, and the wins below are computed from it.
    for (auto last = kept["drawn"].begin(); last != kept["drawn"].end(); ++last) {
        matches = Json::object();
        for (auto& ticket : kept["tickets"]) {
            auto isOnTicket = [&](auto& number) { return std::ranges::count(ticket, number) > 0; };
            // Counts the matches among the numbers drawn so far. For the ticket 3, 7, 11, 15, 19
            // and the draw 3, 11, 19, 5, 7, 20 the rounds give 1, 2, 3, 3, 4, 4.
            std::string count = std::to_string(std::count_if(kept["drawn"].begin(), last + 1, isOnTicket));
            matches[count] = matches.value(count, 0) + 1;
        }
        draws.push_back(wire("1505", {{"drawnNumber", *last}, {"ticketsWithMatch", matches}}));
    }
    // A prize is not divided among tickets: two tickets with three matches win 2 * 10,000.
    // Rounding removes the floating-point error of the share.
    for (auto [count, share] : kShares)
        wins[std::to_string(count)] = matches.value(std::to_string(count), 0) * std::round(share * kPool);
    return wire("1504",
        {{"drawActions", draws}, {"winAmountPerMatch", wins}, {"winningNumbers", kept["drawn"]},
            {"replayRaffle", kept["replays"]}});
}

static double winOf(const Json& kept)
{
    double sum = 0;
    // The result is a variable of the loop because its "winAmountPerMatch" must stay alive while
    // the loop walks through it.
    for (Json result = resultOf(kept); double win : result["winAmountPerMatch"])
        sum += win;
    return sum;
}

static Json gameOf(const Json& kept)
{
    Json factors, winners;
    for (auto [count, share] : kShares)
        factors[std::to_string(count)] = share;
    // The list starts as null, whose size is 0, so the ranks become 1, 2 and 3. These winners are
    // the same for every game.
    for (auto [name, win] : {std::pair{"Maria", 2'500'000}, {"Kenji", 200'000}, {"Olaf", 110'000}})
        winners.push_back(wire("1512", {{"rank", winners.size() + 1}, {"firstName", name}, {"winAmount", win}}));
    auto art = [](const char* name) { return std::string("gpu/core/events/lottery-") + name + ".starpak"; };
    return wire("1503",
        {{"gameId", kept["id"]}, {"definitionId", 1}, {"programName", "lucky-five"}, {"raffleDate", kept["raffleDate"]},
            {"minutesCountdown", 60}, {"prizePool", kPool}, {"firstPrize", kPool / 2},
            {"prizeFactorsPerMatch", factors}, {"playerTicketCount", kept["tickets"].size()},
            {"totalTicketsCount", kOthersTickets + kept["tickets"].size()}, {"totalPlayers", 312},
            {"previousGameWinners", winners}, {"topBarPakUrl", art("timer")}, {"mainPakUrl", art("main")},
            {"rafflePakUrl", art("raffle")}, {"infoPopupPakUrl", art("info")},
            {"gameCompletedPopupPakUrl", art("completed")},
            {"result", kept.contains("drawn") ? resultOf(kept) : Json()},
            {"ticketProductOffer",
                scheduled("406", 3956, "LotteryTicketProductOffer", "events/lottery-offer",
                    {{"matchingSegmentation", selling({kTicketOffer})}})}});
}

// Draws the numbers of games that have ended, and returns all games. The last one is still running, unless the lottery
// has ended.
static Json& games(Game& game)
{
    // Creating this entry also turns on the lottery's part of the login and the ticket offer, as
    // both check for it.
    if (!game.player.contains("lottery"))
        game.player["lottery"] = {{"games", Json::array()}, {"goesOn", true}};
    Json& all = game.player["lottery"]["games"];
    // All games are checked, so raffles that ended while the player was away are drawn now.
    for (auto& kept : all)
        if (!kept.contains("drawn") && game.now() >= double(kept["raffleDate"]) + kDrawingTime)
            draw(game, kept);
    // The new raffle date counts from now, so a long absence leaves no chain of missed games. Ids
    // follow the length of the list and stay unique only as long as no game is removed.
    if (game.player["lottery"]["goesOn"] && (all.empty() || all.back().contains("drawn")))
        all.push_back(newGame(game, int(all.size()) + 1, game.now() + kLotteryPeriod));
    return all;
}

// Searches after games() has drawn what is due, so the caller sees the current state. The
// reference holds until a game is added to the list.
static Json& gameIn(Game& game, const Json& request)
{
    for (auto& kept : games(game))
        if (kept["id"] == request.at("gameId"))
            return kept;
    throw Refusal{"There is no such lottery game."};
}

// Running games are listed even without tickets. A drawn one is listed only if the player had
// tickets in it and has not claimed it.
static Json openGames(Game& game, bool withDrawnOnes)
{
    Json open = Json::array();
    for (auto& kept : games(game))
        if (!kept.contains("drawn") || (withDrawnOnes && !kept["tickets"].empty() && !kept.contains("claimed")))
            open.push_back(gameOf(kept));
    return open;
}

SHARE("login", "lottery")
{
    // This check must come before openGames(), which would otherwise create a lottery for every
    // player who logs in.
    if (!game.player.contains("lottery"))
        return;
    answer["lotteryData"] = wire("1502", {{"games", openGames(game, true)}});
    addSign(answer, 3959, "events/lottery-place", "Both", "TOP_LEFT");
}

CALL("lotteryFacade.pollGameData") { return gameOf(gameIn(game, request)); }

CALL("lotteryFacade.pollRunningGames") { return wire("yeHx", {{"value", openGames(game, false)}}); }

CALL("lotteryFacade.getTickets")
{
    Json &all = gameIn(game, request)["tickets"], page = Json::array();
    // The offset counts from 0 but ticket ids from 1: with seven tickets, offset 5 and amount 5
    // give the tickets 6 and 7. An offset beyond the end gives an empty page.
    for (size_t at = request.at("offset"); at < all.size() && page.size() < request.at("amount"); ++at)
        page.push_back(wire("1509", {{"id", at + 1}, {"numbers", all[at]}}));
    return wire("1511", {{"tickets", page}});
}

PAYING_CALL("lotteryFacade.claimLotteryGame")
{
    Json& kept = gameIn(game, request);
    if (!kept.contains("drawn"))
        throw Refusal{"The numbers of this game have not been drawn yet."};
    // A repeated claim gets the same kind of answer but no second payment.
    if (!kept.contains("claimed"))
        game.pay(winOf(kept));
    kept["claimed"] = true;
    // openGames() may add a game and thereby move the others in memory, so kept must not be used
    // after it.
    return wire("1508", {{"gameId", request.at("gameId")}, {"games", openGames(game, true)}});
}

// ---- Tickets and games as prizes ----

MINI_GAME("LotteryTicket")
{
    // games() first draws a game that is due and begins the next one, so that new tickets go into
    // the running game.
    Json& kept = games(game).back();
    int count = request.value("tickets", 5);
    addTickets(game, kept, count);
    return wire("1501",
        {{"lotteryDefinitionId", 1}, {"ticketAmount", count}, {"playerTotalTicketCount", kept["tickets"].size()}});
}

MINI_GAME("PlayKeno")
{
    // This game is never added to the player's list. Its id 0 cannot collide with that list, where
    // ids begin at 1.
    Json kept = newGame(game, 0, game.now(), 4);
    // Draws at once, without waiting for kDrawingTime. Three numbers of the first ticket are
    // drawn, so the player wins at least 10,000.
    draw(game, kept);
    game.pay(winOf(kept));
    Json keno = wire("AkrX", {{"lotteryGame", gameOf(kept)}, {"winAmount", winOf(kept)}});
    if (request.contains("pakUrl"))
        keno["lotteryGame"]["rafflePakUrl"] = request["pakUrl"];
    return keno;
}

SHARE("offers", "lottery")
{
    if (game.player.contains("lottery"))
        answer.push_back({{"id", kTicketOffer}, {"price", 0.99}});
}

SHARE("purchase", "lottery")
{
    // The tickets go into the lottery game that is running when the purchase arrives.
    if (answer["productOfferId"] == kTicketOffer)
        answer["miniGameDatas"].push_back(awardMiniGame(game, "LotteryTicket"));
}

SCENE("lottery", "The player has seven tickets for a raffle in three minutes") { addTickets(game, games(game)[0], 7); }

SCENE("lottery-drawn",
    "While the player was away, three raffles were held. The client replays one of them, and another one is too old")
{
    Json all = Json::array();
    // These games have a past raffle date and no "drawn", so the next call of games() draws all
    // three and adds a fourth that is running.
    for (double age : {kHour, 2 * kHour, 20 * kDay})
        all.push_back(newGame(game, int(all.size()) + 1, game.now() - age, 3));
    all[1]["replays"] = false;
    game.player["lottery"] = {{"games", all}, {"goesOn", true}};
}

SCENE("keno", "A game of keno begins right after the login") { greetWithMiniGame(game, "PlayKeno"); }

} // namespace sample
