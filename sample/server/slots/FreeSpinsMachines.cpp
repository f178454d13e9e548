// The features of machines with free spins.

#include "sample/server/slots/Deal.h"

#include <set>

namespace sample {

// Lists the cells reel by reel and from top to bottom, so the last one is on the rightmost reel
// that shows the symbol. The extra spins rely on this order. A name that the machine doesn't have
// throws a Refusal, even if the symbol would not have been on the grid.
static std::vector<Cell> cellsWith(const Deal& deal, const std::string& symbol)
{
    std::vector<Cell> cells;
    for (int reel = 0; reel < deal.machine.reels; ++reel)
        for (int line = 0; line < deal.machine.rows; ++line)
            if (deal.grid[size_t(reel)][size_t(line)] == deal.machine.symbolNamed(symbol))
                cells.push_back({reel, line});
    return cells;
}

static std::vector<Cell> block(Cell corner, int reels, int lines)
{
    std::vector<Cell> cells;
    for (int reel = 0; reel < reels; ++reel)
        for (int line = 0; line < lines; ++line)
            cells.push_back({corner.reel + reel, corner.line + line});
    return cells;
}

// Names one piece of a giant by its column and line within the giant, not by its place on the
// reels. The strips and the results must both use this form, so that they name the same pieces.
static std::string cellOfGiant(const Json& giant, int reel, int line)
{
    return giant[0].get<std::string>() + "." + std::to_string(reel) + "." + std::to_string(line);
}

// Adds symbols to the strips that are never part of a result, but can be seen while the reels turn. Giant symbols that
// cover several reels begin on the second reel.
SHARE("roomLogin", "strips of machines")
{
    if (!answer.contains("reelStripes"))
        return;
    auto& machine = game.machineOfRoom(request.at("roomId"));
    for (int reel = 0; reel < machine.reels; ++reel) {
        Json front = Json::array();
        for (auto& name : machine.row.value("alsoOnStrips", Json::array()))
            front.insert(front.end(), {name, "X"});
        for (auto& giant : machine.row.value("giants", Json::array())) {
            // A giant that covers one reel goes on every reel as column 0. A wider one starts on
            // reel 1, so reel 2 gets its column 1. If it is two reels wide, reel 3 would get
            // column 2, which doesn't exist, and is filled with L1, L2 and so on for as many lines
            // as the giant has.
            int column = giant[1] == 1 ? 0 : reel - 1;
            for (int line = 0; line < giant[2] && (giant[1] == 1 || (reel >= 1 && reel <= 3)); ++line)
                front.push_back(column < giant[1] ? cellOfGiant(giant, column, line) : "L" + std::to_string(line + 1));
        }
        // The extra symbols go before the first symbol of the strip in every set, so the order of
        // the existing symbols stays as it is.
        for (auto& set : answer["reelStripes"]) {
            Json& strip = set["reel" + std::to_string(reel)];
            strip.insert(strip.begin(), front.begin(), front.end());
        }
    }
}

// ---- Fish ----

MACHINE_FEATURE("floatingWilds")
{
    std::vector<Cell> cells;
    Json floating = Json::array();
    for (auto& before : deal.memory.value("floating", Json::array()))
        if (before[1] > 0)
            cells.push_back({before[0], int(before[1]) - 1});
    // A new wild enters on the bottom line of any reel but the first. It can't meet an older one,
    // because those have just moved up to at least one line above.
    if (deal.brings(game, deal.isFreeSpin ? 0.45 : 0.14))
        cells.push_back({1 + game.random(deal.machine.reels - 1), deal.machine.rows - 1});
    for (auto cell : cells) {
        deal.put(cell, "XW");
        floating.push_back({cell.reel, cell.line});
    }
    // The list is saved even if it is empty. Otherwise, the wilds that have just left would still
    // be in memory and move again in the next spin.
    deal.memory["floating"] = floating;
    if (!cells.empty())
        deal.addFeature("FloatingWilds", cells);
}

// Adds one to three spins when a free spin shows one or two B1 and the rightmost of them is on the
// last reel. Only that one is marked as the scatter. A wish switches the feature off, so that it
// can't change the result that was asked for.
MACHINE_FEATURE("extraSpins")
{
    auto scatters = cellsWith(deal, "B1");
    if (!deal.isFreeSpin || !deal.wish.empty() || scatters.empty() || scatters.size() > 2
        || scatters.back().reel != deal.machine.reels - 1)
        return;
    deal.scatters = {scatters.back()};
    deal.freeSpinsWon = 1 + game.random(3);
}

// ---- Buffalo ----

MACHINE_FEATURE("matrixZone")
{
    if (!deal.brings(game, deal.isFreeSpin ? 0.2 : 0.03))
        return;
    int lines = 2 + game.random(2);
    auto cells = block({1 + game.random(3), game.random(4 - lines)}, 2, lines);
    for (auto cell : cells)
        deal.put(cell, "W1");
    deal.addFeature("MatrixZone", cells);
}

// ---- Kites, Derby, Gladiator ----

MACHINE_FEATURE("giants")
{
    if (!deal.brings(game, deal.isFreeSpin ? 0.5 : 0.2))
        return;
    // Large symbols are rarer than small ones.
    Json giant;
    int reels, lines;
    // Draws again until a giant is accepted, with a chance of one divided by its number of cells.
    // A giant of 2 x 2 cells is kept once in 4 draws, one of 3 x 3 cells once in 9.
    do {
        auto& giants = deal.machine.row.at("giants");
        giant = giants[size_t(game.random(int(giants.size())))];
        reels = giant[1], lines = giant[2];
    } while (!game.happens(1. / (reels * lines)));
    // Keeps the giant on reels 1 to 3: with two reels it starts on reel 1 or 2, with three always
    // on reel 1. A giant must not be wider than three reels or higher than the machine's rows.
    Cell corner{1 + game.random(4 - reels), game.random(deal.machine.rows - lines + 1)};
    for (auto cell : block(corner, reels, lines)) {
        // The grid gets the symbol named by the first two characters of the giant's name, and only
        // the shown name tells which piece of the giant it is. So these two characters must be the
        // name of a symbol of the machine.
        deal.put(cell, giant[0].get<std::string>().substr(0, 2));
        deal.shownAs[{cell.reel, cell.line}] = cellOfGiant(giant, cell.reel - corner.reel, cell.line - corner.line);
    }
}

// ---- Derby ----

struct Racer {
    const char* symbol;
    // The free spins that this racer wins, and the factor for the wins during them. More spins go
    // with a smaller factor.
    int spins, multiplier;
};
constexpr Racer kRacers[] = {{"R1", 15, 1}, {"R2", 10, 2}, {"R3", 6, 3}};
// The first is the number of symbols a racer needs to win free spins, the second is the number of
// RR needed during free spins to win them again.
constexpr int kRaceLength = 20, kRetriggerLength = 24;

// A racer without a count is at 0, so an empty object gives the state before the first spin.
// During free spins the counts only contain RR, and all three racers are shown at the start.
static Json raceState(const Json& counts)
{
    Json racers = Json::array();
    for (auto [symbol, spins, multiplier] : kRacers)
        racers.push_back(wire("hoEx",
            {{"symbol", symbol}, {"freeSpinsCount", spins}, {"multiplier", multiplier},
                {"symbolCount", counts.value(symbol, 0)}}));
    return wire("oS5G", {{"racerTargetSymbolCount", kRaceLength}, {"derbyRacerDatas", racers}});
}

SHARE("roomLogin", "race")
{
    if (!answer.contains("reelStripes") || game.machineOfRoom(request.at("roomId")).key != "Derby")
        return;
    // A race that is already in the room's state is kept. Only a room without one gets a race in
    // which no racer has moved.
    if (!answer["roomState"].contains("derbyRacerDatas"))
        answer["roomState"].update(raceState(Json::object()));
    // Free spins only show the racer that has won, under the name RR.
    for (auto& set : answer["reelStripes"])
        for (auto& strip : set)
            for (auto& racer : kRacers)
                if (set["name"] == "FreeSpins" && strip.is_array())
                    std::replace(strip.begin(), strip.end(), Json(racer.symbol), Json("RR"));
}

// Moves a racer forward by the number of cells, and returns whether it has arrived at `length`. If free spins are the
// wish, it arrives at once; with any other wish, it never does.
static bool run(Deal& deal, Json& count, const std::vector<Cell>& cells, int length)
{
    // The count is null the first time a racer moves, because the caller's access by name has just
    // created it.
    int reached = (count.is_null() ? 0 : int(count)) + int(cells.size());
    bool arrives = deal.wish == "freeSpins" ? !cells.empty() : deal.wish.empty() && reached >= length;
    // The count stops one short of the goal if the racer may not arrive. With 18 symbols so far, 3
    // new ones and a length of 20, it arrives and starts again at 0, but under another wish it
    // waits at 19 for the next symbol.
    count = arrives ? 0 : std::min(reached, length - 1);
    if (arrives)
        deal.scatters = cells;
    return arrives;
}

MACHINE_FEATURE("race")
{
    Json& counts = deal.memory.emplace("counts", Json::object()).first.value();
    std::vector<Cell> all;
    // The cells of all racers are collected in any case, but as soon as one has won, the later
    // ones don't move. If two could arrive in the same spin, the first in kRacers wins.
    for (size_t number = 0; number < std::size(kRacers); ++number) {
        auto cells = cellsWith(deal, kRacers[number].symbol);
        all.insert(all.end(), cells.begin(), cells.end());
        if (!deal.isFreeSpin && deal.freeSpinsWon == 0
            && run(deal, counts[kRacers[number].symbol], cells, kRaceLength)) {
            // The winner must be remembered beyond this spin, because the free spins take their
            // multiplier and their number of retriggered spins from it.
            deal.memory["winner"] = number;
            deal.freeSpinsWon = kRacers[number].spins;
        }
    }
    // Replaces all counts, so that every racer starts again after a win. This must come before the
    // free spins count their RR below.
    if (deal.freeSpinsWon > 0)
        counts = {{"RR", 0}};
    auto& winner = kRacers[deal.memory.value("winner", 0)];
    // During free spins, the symbols of all three racers count together for the one that has won.
    if (deal.isFreeSpin) {
        deal.multiplier *= winner.multiplier;
        for (auto cell : all)
            deal.shownAs[{cell.reel, cell.line}] = "RR";
        if (run(deal, counts["RR"], all, kRetriggerLength))
            deal.freeSpinsWon = winner.spins;
    }
    // Comes after all changes of the counts, so that the answer already shows the race after a
    // reset.
    deal.roomState.update(raceState(counts));
    deal.freeSpinsData.update(wire("wGhM",
        {{"racerSymbol", winner.symbol}, {"multiplier", winner.multiplier}, {"racerSymbolCount", counts.value("RR", 0)},
            {"retriggerTargetSymbolCount", kRetriggerLength}, {"freeSpinsCount", winner.spins}}));
}

// ---- Crazy ----

static Json drawSides(Game& game)
{
    // Each entry is equally likely, so their numbers are the odds: 13 of 20 are blank, and 2 of 20
    // are Cat. Two Cats, which win free spins, come once in 100 draws on average.
    static const char* const strip[] = {"Blank", "Blank", "Blank", "Blank", "Blank", "Blank", "Blank", "Blank", "Blank",
        "Blank", "Blank", "Blank", "Blank", "x2", "x2", "x2", "x3", "Cat", "Cat", "Guarantee"};
    return {strip[game.random(std::size(strip))], strip[game.random(std::size(strip))]};
}

static void crazyRespin(Game& game, Deal& deal)
{
    // A kept reel means that a single Cat gave this respin: the first reel returns and the others
    // keep their new symbols. Without one, the respin is a guaranteed win.
    Json kept = deal.memory.value("keptReel", Json());
    if (!kept.is_null()) {
        deal.grid[0] = deal.paid[0] = kept.get<std::vector<int>>();
        return;
    }
    // Selects a symbol that three reels show at the same time. So valuable symbols are as rare as in other spins.
    auto stop = [&](int reel) {
        auto& strip = deal.machine.strips.at("MainGame")[size_t(reel)];
        return strip[size_t(game.random(int(strip.size())))];
    };
    int symbol;
    // Draws all three reels again until they agree. The strips of these reels need at least one
    // symbol in common, or this never ends.
    do
        symbol = stop(0);
    while (stop(1) != symbol || stop(2) != symbol);
    for (auto cell : block({0, 1}, deal.machine.reels, 1))
        deal.put(cell, deal.machine.symbols[size_t(symbol)].name);
    deal.addFeature("GuaranteedWinRespin_WinResult", {});
}

MACHINE_FEATURE("sideReels")
{
    Json& sides = deal.memory["sides"];
    // Only the first spin chooses the sides, and its respins keep them. Without a wish they are
    // the ones announced by the spin before, so they must be read before the next ones are drawn.
    if (deal.spinCount == 1) {
        sides = deal.wish.empty()      ? deal.memory.value("nextSides", Json{"Blank", "Blank"})
            : deal.wish == "freeSpins" ? Json{"Cat", "Cat"}
            : deal.wish == "feature"   ? Json{"x2", "Guarantee"}
            : deal.wish == "respin"    ? Json{"Cat", "Blank"}
                                       : Json{"Blank", "Blank"};
        deal.memory["nextSides"] = drawSides(game);
    }
    Json left = sides[0], right = sides[1], next = deal.memory["nextSides"];
    // Both sides count: x2 and x3 together multiply the wins by 6.
    for (auto& side : {left, right})
        deal.multiplier *= side == "x2" ? 2 : side == "x3" ? 3 : 1;
    deal.addFeature("SideReels", {}, {{"left", left}, {"right", right}});
    deal.roomState["properties"] =
        propertiesOf({{"left.reel.value_MainGame", next[0]}, {"right.reel.value_MainGame", next[1]},
            {"left.reel.value_FreeSpins", next[0]}, {"right.reel.value_FreeSpins", next[1]}});

    // A respin ends here, so it can't give another respin, and it reads the kept reel before a new
    // spin erases it.
    if (deal.spinCount > 1)
        return crazyRespin(game, deal);
    // Without this, a reel kept for an earlier Cat would also return in a respin that guarantees a
    // win.
    deal.memory.erase("keptReel");
    // The order decides mixed pairs: two Cats win free spins, but a Cat beside a Guarantee gives
    // the guaranteed win.
    if (left == "Cat" && right == "Cat") {
        deal.freeSpinsWon = 8;
    } else if (left == "Guarantee" || right == "Guarantee") {
        deal.respin = true;
        deal.addFeature("GuaranteedWinRespin", {});
    } else if (left == "Cat" || right == "Cat") {
        deal.respin = true;
        deal.memory["keptReel"] = deal.grid[0];
        deal.addFeature("CatSecondChance", block({0, 0}, 1, deal.machine.rows));
    }
}

// ---- DiamondStrikeDeluxe ----

// The names of these symbols contain the id of the room's jackpot, by which the client recognizes them.
MACHINE_FEATURE("strikes")
{
    if (deal.brings(game, deal.isFreeSpin ? 0.15 : 0.02))
        for (auto cell : block({2, 0}, 1, deal.machine.rows))
            deal.put(cell, "ZED_WILD");
    // Runs after the wilds were put on the reel, so that they are renamed too. In room 7, the
    // names become ZED_7_ and ZED_7_Wild.
    for (auto [symbol, ending] : {std::pair{"ZED", "_"}, {"ZED_WILD", "_Wild"}})
        for (auto cell : cellsWith(deal, symbol))
            deal.shownAs[{cell.reel, cell.line}] = "ZED_" + std::to_string(deal.machine.roomId) + ending;
}

// ---- Fire ----

MACHINE_FEATURE("fire")
{
    int burning = deal.wish == "freeSpins" ? 3 : deal.wish == "feature" ? 2 : 0;
    // Reels catch fire from the left, each with a chance of 1/4 and only if the one before burns,
    // so all three burn once in 64 spins. Free spins stop at two and can't win more unless they
    // are wished for.
    while (deal.wish.empty() && burning < (deal.isFreeSpin ? 2 : 3) && game.happens(0.25))
        ++burning;
    for (auto cell : block({0, 0}, burning, deal.machine.rows)) {
        auto& symbol = deal.machine.symbols[size_t(deal.grid[size_t(cell.reel)][size_t(cell.line)])];
        // A blank turns into FIRE on the grid, while an ordinary symbol only changes how it is
        // shown. Wilds and FIRE stay as they are.
        if (symbol.isBlank)
            deal.put(cell, "FIRE");
        else if (!symbol.isWild && symbol.name != "FIRE")
            deal.shownAs[{cell.reel, cell.line}] = symbol.name + "_F";
    }
    deal.multiplier *= deal.isFreeSpin ? 3 : 1;
    if (burning < 3)
        return;
    deal.scatters = block({0, 0}, burning, deal.machine.rows);
    deal.freeSpinsWon = 8;
}

// ---- Jungle3RM ----

MACHINE_FEATURE("jackpotLine")
{
    // The number of reels, from the left, that get JACKPOT on the middle line. With 0, the block
    // is empty and the reels stay as they fell.
    int lined = deal.wish == "freeSpins" || deal.brings(game, 0.012, "") ? 3 : deal.wish == "feature" ? 2 : 0;
    for (auto cell : block({0, 1}, lined, 1))
        deal.put(cell, "JACKPOT");
    auto cells = cellsWith(deal, "JACKPOT");
    // Also counts symbols that fell there by chance. Three on the middle line win free spins, and
    // those on other lines don't count for this.
    if (std::ranges::count(cells, 1, &Cell::line) == 3) {
        deal.scatters = block({0, 1}, 3, 1);
        deal.freeSpinsWon = 7;
    }
    if (!deal.isFreeSpin)
        return;
    // MINI is listed twice, so it comes in half of the draws. A MINOR with a total bet of 2,000
    // pays 50,000.
    const std::pair<const char*, double> levels[] = {{"MINI", 10}, {"MINI", 10}, {"MINOR", 25}, {"MEGA", 100}};
    auto [level, factor] = levels[game.random(std::size(levels))];
    std::set<int> reels;
    for (auto cell : cells) {
        deal.shownAs[{cell.reel, cell.line}] = std::string("JACKPOT_") + level;
        reels.insert(cell.reel);
    }
    // Unlike the free spins above, this prize needs the symbol on three different reels, on
    // whichever lines. Two on the same reel count once.
    if (reels.size() == 3)
        deal.payouts.push_back({-1, deal.machine.symbolNamed("JACKPOT"), cells, deal.totalBet * factor});
}

} // namespace sample
