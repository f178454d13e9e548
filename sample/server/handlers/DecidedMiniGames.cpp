// Mini-games that the server decides completely in advance: the prize boxes, the prize wheel, the scratch cards and the
// gift boxes. Their wishes are the "bet" and, if another mini-game is to be won in them, its kind as "prize" and its
// wishes as "prizeWishes".

#include "sample/server/handlers/MiniGames.h"

namespace sample {

// Draws the complete result of each mini-game, pays it at once, and returns a record from which
// the client can show it. A game first builds the session of a further mini-game, if the wishes
// name one, because that fixes which prize must come up. Otherwise the result is random or follows
// the wishes. Wins are counted in multiples of the bet until paying() turns them into coins and
// adds both amounts to the record.
static double betOf(const Json& wishes) { return wishes.value("bet", 1000.); }

// Returns null if the wishes contain no further mini-game.
static Json sessionFor(Game& game, const Json& wishes)
{
    return wishes.contains("prize") ? prizedSession(game, wishes["prize"], wishes.value("prizeWishes", Json::object()))
                                    : Json();
}

// Some records hold the further session in a list, which is empty without one, and others hold the
// session itself or null.
static Json listOf(const Json& session) { return session.is_null() ? Json::array() : Json::array({session}); }

// Converts a win in bets to coins: 25 bets of 1,000 pay 25,000. The same product is paid and
// reported, so the two can't differ.
static Json paying(Game& game, const Json& wishes, double bets, Json record)
{
    game.pay(bets * betOf(wishes));
    record.update({{"bet", betOf(wishes)}, {"winAmount", bets * betOf(wishes)}});
    return record;
}

// Swaps each element, from the last to the second, with a random one at or before its place, which
// makes all orders equally likely. The size is cast before the subtraction, so an empty list runs
// no step.
static void shuffle(Game& game, Json& list)
{
    for (int i = int(list.size()) - 1; i > 0; --i)
        std::swap(list[size_t(i)], list[size_t(game.random(i + 1))]);
}

// The amount depends on the type: a multiple of the bet for "Multiplier", a number of spins for
// "ExtraSpins", and 0 for "MiniGame".
struct Prize {
    const char* name;
    const char* type;
    double amount;
};

MINI_GAME("InstantPayout")
{
    static const Prize kPrizes[] = {{"coin", "Multiplier", 10}, {"moneybag", "Multiplier", 50},
        {"coins", "Multiplier", 25}, {"chest", "Multiplier", 200}, {"ingots", "Multiplier", 100},
        {"game", "MiniGame", 0}};
    Json prizes = Json::array(), session = sessionFor(game, request);
    for (auto& prize : kPrizes)
        prizes.push_back(
            wire("YP6C", {{"programName", prize.name}, {"prizeType", prize.type}, {"amount", prize.amount}}));
    // The first five prizes pay coins. Index 5 is the mini-game, chosen only when there is a
    // session; its amount of 0 means that no coins are paid.
    int index = session.is_null() ? game.random(5) : 5;
    return paying(game, request, kPrizes[index].amount,
        wire("268", {{"prizes", prizes}, {"prizeIndex", index}, {"prizedMiniGameSessionDatas", listOf(session)}}));
}

// The wish "slices" determines where the wheel stops.
MINI_GAME("PrizeWheel")
{
    static const Prize kPrizes[] = {{"chest", "Multiplier", 100}, {"coin", "Multiplier", 5},
        {"moneybag", "Multiplier", 25}, {"spins", "ExtraSpins", 2}, {"coins", "Multiplier", 10},
        {"ingots", "Multiplier", 50}, {"coins", "Multiplier", 15}, {"game", "MiniGame", 0}};
    // These are indices in kPrizes and must follow its order. Random slices are drawn below kGame,
    // so the wheel can't stop at the game without a session.
    constexpr int kExtraSpins = 3, kGame = 7;
    Json prizes = Json::array(), ids = Json::array(), session = sessionFor(game, request);
    for (auto& prize : kPrizes)
        prizes.push_back(wire("279",
            {{"id", prizes.size() + 1}, {"programName", prize.name}, {"prizeType", prize.type},
                {"amount", prize.amount}}));

    // If the wheel wins another mini-game, it pays no coins.
    int spins = session.is_null() ? request.value("spins", 2) : 1, multiplier = request.value("multiplier", 2);
    Json wished = session.is_null() ? request.value("slices", Json::array()) : Json::array({kGame});
    double bets = 0;
    // Extra spins add 2 and use up the current one. If one of two spins hits them, the wheel turns
    // four times in total.
    for (int left = spins; left > 0; --left) {
        int slice = ids.size() < wished.size() ? int(wished[ids.size()]) : game.random(kGame);
        // From the third spin on, or after the wished slices if there are more, a random hit on
        // the extra spins moves to the next slice. This keeps the number of spins limited.
        if (slice == kExtraSpins && ids.size() >= std::max<size_t>(wished.size(), 2))
            ++slice;
        // The ids that are sent count from 1, unlike the slices.
        ids.push_back(slice + 1);
        if (slice == kExtraSpins)
            left += int(kPrizes[slice].amount);
        else
            bets += kPrizes[slice].amount;
    }
    // The multiplier applies to the sum: slices 0 and 1 give (100 + 5) * 2 = 210 bets.
    return paying(game, request, bets * multiplier,
        wire("271",
            {{"prizes", prizes}, {"initialSpins", spins}, {"winningPrizeIds", ids}, {"multiplier", multiplier},
                {"prizedMiniGameSessionDatas", listOf(session)}}));
}

// Only the winning symbol appears three times.
static Json scratchCard(Game& game, const Json& wishes, const char* typeId)
{
    static const Prize kSymbols[] = {{"gift", "MiniGame", 0}, {"seven", "Multiplier", 100}, {"gem", "Multiplier", 50},
        {"bell", "Multiplier", 25}, {"cherries", "Multiplier", 10}};
    constexpr size_t kCells = 9, kMatch = 3;
    Json session = sessionFor(game, wishes), definitions = Json::array(), order = Json::array();
    // The gift wins exactly when there is a session; otherwise one of the four symbols that pay
    // coins does.
    auto& winner = kSymbols[session.is_null() ? 1 + game.random(4) : 0];
    for (auto& symbol : kSymbols) {
        definitions.push_back(
            wire("291", {{"name", symbol.name}, {"symbolType", symbol.type}, {"amount", symbol.amount}}));
        // Each of the four losing symbols goes in twice, one short of a match. Comparing addresses
        // identifies the winner's entry in the table.
        if (&symbol != &winner)
            order.insert(order.end(), kMatch - 1, symbol.name);
    }
    shuffle(game, order);
    // Of the 8 shuffled losing symbols, 6 remain, which leaves room for the 3 winning ones on the
    // 9 cells.
    order.erase(order.begin() + kCells - kMatch, order.end());
    // The last winning symbol is among the last cells, when other symbols have almost won, too.
    for (size_t i = 1; i < kMatch; ++i)
        order.insert(order.begin() + game.random(5), winner.name);
    // The two symbols inserted above end up among the first six cells. This one goes to index 6 or
    // 7 of the 8 cells so far, so it is always the third match, with one or two cells after it.
    order.insert(order.begin() + 6 + game.random(2), winner.name);
    return paying(game, wishes, winner.amount,
        wire(typeId,
            {{"symbolDefinitions", definitions}, {"symbolsOrder", order}, {"cardSize", kCells},
                {"matchCountToWin", kMatch}, {"winningSymbol", winner.name}, {"value", winner.amount},
                {"prizedMiniGameSessionData", session}}));
}

MINI_GAME("ScratcherFirstMatch") { return scratchCard(game, request, "cegU"); }
MINI_GAME("ScratcherScratchAll") { return scratchCard(game, request, "ZQjb"); }

// The wish "picks" replaces the contents of the boxes. Each is a pair of a type and an amount.
MINI_GAME("PickAndWin")
{
    constexpr int kPicks = 3;
    Json session = sessionFor(game, request);
    Json picks = Json::parse(R"([["Win", 10], ["Win", 25], ["PlusPick", 2], ["MultiplierUp", 1], ["Win", 50],
        ["MiniGame", 1], ["Win", 15]])");
    shuffle(game, picks);
    // The terminator lands at index 2 to 7, so at least two boxes come before it. The lone
    // "MiniGame" box among the others can't reach the two symbols that win a game.
    picks.insert(picks.begin() + 2 + game.random(6), Json::array({"Terminator", 20}));
    // There is no multiplier here, because the client would seem to apply it to the other game's win, too.
    if (!session.is_null())
        picks = Json::parse(R"([["MiniGame", 1], ["MiniGame", 1], ["Win", 25], ["Win", 10], ["PlusPick", 2],
            ["MultiplierUp", 1], ["Terminator", 20], ["Win", 50]])");

    Json prizes = Json::array();
    double left = request.value("initialPicks", kPicks), bets = 0, multiplier = 1;
    for (auto& pick : request.value("picks", picks)) {
        std::string type = pick[0];
        double amount = pick[1];
        // Boxes that remain after the last pick are still listed, but they no longer change the
        // win.
        prizes.push_back(wire("AXVA", {{"prizeType", type}, {"amount", amount}}));
        if (left <= 0)
            continue;
        // The terminator pays its amount and ends the game. With 3 picks, the order PlusPick 2,
        // Win 50, MultiplierUp 1, Win 10, Terminator 20 leaves 4, 3, 2, 1 and 0 picks, and pays
        // (50 + 10 + 20) * 2 = 160 bets.
        left = type == "Terminator" ? 0 : left - 1 + (type == "PlusPick" ? amount : 0);
        bets += type == "Win" || type == "Terminator" ? amount : 0;
        // Collected separately and applied at the end, so a multiplier also raises wins that came
        // before it.
        multiplier += type == "MultiplierUp" ? amount : 0;
    }
    return paying(game, request, bets * multiplier,
        wire("270",
            {{"initialPicks", request.value("initialPicks", kPicks)}, {"pickPrizes", prizes},
                {"symbolCountToWinMiniGame", 2}, {"prizedMiniGameSessionData", session}}));
}

SCENE("prize-boxes", "A light chooses one of six prizes") { greetWithMiniGame(game, "InstantPayout"); }
SCENE("prize-wheel", "Two spins of the prize wheel") { greetWithMiniGame(game, "PrizeWheel"); }
SCENE("scratch-match", "A scratch card on which the player must find three equal symbols")
{
    greetWithMiniGame(game, "ScratcherFirstMatch");
}
SCENE("scratch-all", "A scratch card that can be uncovered at once") { greetWithMiniGame(game, "ScratcherScratchAll"); }
SCENE("pick-and-win", "Three picks among eight gift boxes") { greetWithMiniGame(game, "PickAndWin"); }

SCENE("game-in-game", "The player wins a scratch card at the wheel, and the game with the gift boxes on the card")
{
    // The wishes are nested like the games: the inner "prize" belongs to the scratch card and
    // makes the gift its winning symbol.
    greetWithMiniGame(
        game, "PrizeWheel", {{"prize", "ScratcherScratchAll"}, {"prizeWishes", {{"prize", "PickAndWin"}}}});
}

} // namespace sample
