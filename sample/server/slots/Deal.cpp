/*
 * Spins are drawn by trial. draw() copies a blank deal, fills its grid from the reel strips, lets
 * settle() work out the wins, and repeats until fulfils() accepts the outcome. settle() depends on
 * its order: held symbols return first, then the grid is copied to `paid`, then the machine's
 * features change either grid, and only then are lines and scatters paid. Features are found by
 * name in one registry, which fills up while the program starts. result() turns the accepted deal
 * into the record for the client.
 */
#include "sample/server/slots/Deal.h"

namespace sample {

// Spins 1 to 3 of a series can grant a respin, so the spin with spinCount 4 is the last one.
constexpr int kMostRespins = 3, kMostTries = 30000;

static std::map<std::string, void (*)(Game&, Deal&)>& machineFeatures()
{
    // A local static is created on first use. Features of other source files register during
    // static initialization, whose order between files is not fixed, so a global map might not
    // exist yet.
    static std::map<std::string, void (*)(Game&, Deal&)> all;
    return all;
}

// The return value only lets MACHINE_FEATURE call this from the initializer of a static constant.
// A duplicate name then throws before main() and ends the program.
bool joinMachineFeature(const std::string& name, void (*act)(Game&, Deal&))
{
    if (!machineFeatures().emplace(name, act).second)
        throw std::logic_error("two machine features are called " + name);
    return true;
}

Json cellsOf(const std::vector<Cell>& cells)
{
    Json list = Json::array();
    for (auto [reel, line] : cells)
        list.push_back(wire("141", {{"reel", reel}, {"line", line}}));
    return list;
}

Json propertiesOf(const Json& values)
{
    Json list = Json::array();
    // Strings stay as they are, while other values become their JSON text: 4 is sent as "4" and
    // true as "true".
    for (auto& [key, value] : values.items())
        list.push_back(wire("74", {{"key", key}, {"value", value.is_string() ? value : Json(value.dump())}}));
    return list;
}

void Deal::settle(Game& game)
{
    holdForRespins();
    // The copy comes after the held symbols are back, so that they count for wins, and before the
    // features, which may change `paid` alone.
    paid = grid;
    for (auto& name : machine.row.value("features", std::vector<std::string>())) {
        // Without this check, operator[] would insert a null function pointer and the call would
        // crash.
        if (!machineFeatures().contains(name))
            throw std::invalid_argument("no machine feature is called " + name);
        machineFeatures()[name](game, *this);
    }
    payLines();
    payScatters();
    // The client starts free spins at once when it receives them, so they can't be won together with a respin.
    respin = respin && (isFreeSpin || freeSpinsWon == 0);
}

void Deal::holdForRespins()
{
    // Machines without such symbols keep `respin` and the memory untouched here, which leaves both
    // to their features.
    if (std::ranges::none_of(machine.symbols, &Machine::Symbol::respins))
        return;
    // The first spin of a series ignores what an earlier series has left in memory.
    Json before = spinCount > 1 ? memory.value("held", Json::array()) : Json::array(), held = Json::array();
    // Each entry is [reel, line, symbol index] and overwrites what the reel has just drawn there.
    for (auto& cell : before)
        grid[cell[0]][cell[1]] = cell[2];
    // The scan finds the restored symbols again, so the new list contains the old cells as well as
    // the added ones.
    for (size_t reel = 0; reel < grid.size(); ++reel)
        for (size_t line = 0; line < grid[reel].size(); ++line)
            if (machine.symbols[size_t(grid[reel][line])].respins)
                held.push_back({reel, line, grid[reel][line]});
    // Only an additional symbol earns another respin: going from two held cells to three does,
    // staying at three doesn't.
    respin = held.size() > before.size() && spinCount <= kMostRespins;
    memory["held"] = held;
}

// Pays the best win of each line, counted from the left.
void Deal::payLines()
{
    for (int number = 0; number < int(machine.lines.size()); ++number) {
        auto& line = machine.lines[size_t(number)];
        // Lines read `paid`, not `grid`, so a cell counts as the symbol that a feature has given
        // it.
        auto at = [&](int reel) { return paid[size_t(reel)][size_t(line[size_t(reel)])]; };
        Payout best{number, 0, {}, 0};
        // Wilds alone pay like the best symbol, unless they have a higher payout of their own.
        for (int symbol = 0; symbol < int(machine.symbols.size()); ++symbol) {
            if (machine.symbols[size_t(symbol)].isScatter)
                continue;
            Payout payout{number, symbol, {}, 0};
            double factor = multiplier;
            bool isThere = false;
            for (int reel = 0; reel < machine.reels; ++reel) {
                auto& there = machine.symbols[size_t(at(reel))];
                if (at(reel) != symbol && !there.isWild)
                    break;
                // The symbol's own cells count once even if it is a wild with a multiplier. Only
                // wilds that stand in for it multiply the win.
                factor *= at(reel) == symbol ? 1 : there.multiplier;
                isThere = isThere || at(reel) == symbol;
                payout.cells.push_back({reel, line[size_t(reel)]});
                double payFactor = machine.payFactor(symbol, reel + 1);
                // So far the run consists only of other wilds. The loop goes on instead of ending,
                // because the symbol itself may follow on the next reel.
                if (!isThere
                    && (machine.symbols[size_t(symbol)].isWild || machine.payFactor(at(0), reel + 1) > payFactor))
                    continue;
                // Rounding comes before the multipliers: a bet of 25 with factor 0.5 gives 13, and
                // a doubling wild makes it 26, not 25.
                payout.win = std::round(totalBet * payFactor) * factor;
                // Every length of the run is compared, and a tie keeps the earlier symbol and the
                // shorter run.
                if (payout.win > best.win)
                    best = payout;
            }
        }
        if (best.win > 0)
            payouts.push_back(std::move(best));
    }
}

void Deal::payScatters()
{
    for (int place = 0; place < int(machine.symbols.size()); ++place) {
        auto& symbol = machine.symbols[size_t(place)];
        if (!symbol.isScatter)
            continue;
        std::vector<Cell> cells;
        // Scatters are counted in `grid`, anywhere on the reels, so a change to `paid` alone
        // doesn't affect them.
        for (int reel = 0; reel < machine.reels; ++reel)
            for (int line = 0; line < machine.rows; ++line)
                if (grid[size_t(reel)][size_t(line)] == place)
                    cells.push_back({reel, line});
        int count = int(cells.size());
        if (double win = std::round(totalBet * machine.payFactor(place, count)) * multiplier; win > 0)
            payouts.push_back({-1, place, cells, win});
        if (symbol.freeSpins.empty() || freeSpinsWon > 0)
            continue;
        // The cells are kept even if they are too few for free spins, since the wish "nearMiss"
        // looks at them.
        scatters = cells;
        // Takes the highest threshold that the count reaches. With {3: 10, 4: 15}, five scatters
        // give 15 free spins and two give none.
        if (auto above = symbol.freeSpins.upper_bound(count); above != symbol.freeSpins.begin())
            freeSpinsWon = std::prev(above)->second;
    }
}

bool Deal::brings(Game& game, double likelihood, const char* wished) const
{
    // Under a wish, chance plays no part: the feature happens exactly if its own wish was made, so
    // a wished "loss" keeps it away.
    return wish.empty() ? game.happens(likelihood) : wish == wished;
}

void Deal::put(Cell cell, const std::string& symbol)
{
    size_t reel = size_t(cell.reel), line = size_t(cell.line);
    // Writing both grids keeps the shown and the paid symbol equal. A cell outside the grid
    // throws.
    grid.at(reel).at(line) = paid.at(reel).at(line) = machine.symbolNamed(symbol);
}

void Deal::addFeature(const std::string& name, const std::vector<Cell>& cells, const Json& properties)
{
    features.push_back(
        wire("LaUX", {{"name", name}, {"symbolLocations", cellsOf(cells)}, {"properties", propertiesOf(properties)}}));
}

double Deal::win() const
{
    double sum = 0;
    for (auto& payout : payouts)
        sum += payout.win;
    return sum;
}

Json Deal::result() const
{
    Json all = Json::array(), reels = Json::array();
    for (auto& payout : payouts)
        all.push_back(wire("124",
            {{"betLineNumber", payout.line}, {"winAmount", payout.win}, {"symbolLocations", cellsOf(payout.cells)},
                {"payingSymbol", machine.symbols[size_t(payout.symbol)].name}}));
    // Free spins won during free spins extend the running series, otherwise they start a new one.
    if (freeSpinsWon > 0 && isFreeSpin)
        all.push_back(wire("114", {{"addition", freeSpinsWon}, {"symbolLocations", cellsOf(scatters)}}));
    else if (freeSpinsWon > 0)
        all.push_back(wire(
            "115", {{"betLineNumber", -1}, {"freeSpinsCount", freeSpinsWon}, {"symbolLocations", cellsOf(scatters)}}));
    all.insert(all.end(), features.begin(), features.end());
    for (auto& reel : grid)
        reels.push_back(machine.namesOf(reel));
    // Replaces names in the answer only. The wins above were computed from the real symbols.
    for (auto& [cell, name] : shownAs)
        reels[size_t(cell.first)][size_t(cell.second)] = name;
    return wire(
        "135", {{"resultReels", reels}, {"winAmount", win()}, {"spinResultFeatures", all}, {"totalBet", totalBet}});
}

bool Deal::fulfils(const std::string& wish) const
{
    if (wish == "freeSpins")
        return freeSpinsWon > 0;
    if (wish == "feature")
        return !rulesOutFeature;
    if (wish == "respin")
        return respin;
    bool isPlain = freeSpinsWon == 0 && !respin;
    // One comparison serves both wishes: "loss" needs an empty list of payouts, "win" a filled
    // one.
    if (wish == "loss" || wish == "win")
        return isPlain && payouts.empty() == (wish == "loss");
    // The cells were gathered reel by reel, so the last one is the rightmost. On five reels,
    // scatters on reels 0 and 2 qualify, but 1 and 4 don't, as no reel is left to hope for.
    if (wish == "nearMiss")
        return isPlain && scatters.size() == 2 && scatters.back().reel < machine.reels - 1;
    if (wish == "fullLine")
        return isPlain
            && std::ranges::any_of(payouts, [&](auto& payout) { return int(payout.cells.size()) == machine.reels; });
    double ratio = win() / totalBet, from = 0;
    // Each kind begins where the previous one ends: "Medium" accepts from 2 up to, but not
    // including, 5 times the bet.
    for (auto [scale, below] : kWinScales) {
        if (wish == scale)
            return isPlain && ratio > 0 && ratio >= from && ratio < below;
        from = below;
    }
    throw std::invalid_argument("unknown wish " + wish);
}

// Tries some random stops of a reel. Returns the symbols at the stop that shows the most wilds and symbols of this
// kind.
static std::vector<int> stopOf(Game& game, const Machine& machine, const std::vector<int>& strip, int symbol, int stops)
{
    std::vector<int> best, window(size_t(machine.rows));
    for (int most = -1; stops > 0; --stops) {
        size_t stop = size_t(game.random(int(strip.size())));
        int worth = 0;
        for (int& cell : window) {
            // The window wraps around from the end of the strip to its start.
            cell = strip[stop++ % strip.size()];
            worth += cell == symbol || machine.symbols[size_t(cell)].isWild;
        }
        // Starting at -1 makes the first stop count even if it is worth nothing. With a single
        // stop, the result is therefore purely random.
        if (worth > most)
            most = worth, best = window;
    }
    return best;
}

Deal Deal::draw(Game& game, const Deal& blank, const std::string& wish)
{
    auto& machine = blank.machine;
    for (int tries = 0; tries < kMostTries; ++tries) {
        // Each try starts from a fresh copy, so memory and payouts of a rejected deal don't leak
        // into the next.
        Deal deal = blank;
        deal.wish = wish;
        // If the wish isn't fulfilled for a long time, one random symbol appears more and more often.
        int favoured = game.random(int(machine.symbols.size())),
            stops = 1 + game.random(wish.empty() ? 1 : std::min(1 + tries / 8, 40));
        // The upper limit of stops per reel grows by one every 8 tries: 1 for the first 8, 11 at
        // try 80, and 40 from try 312 on.
        for (auto& strip : machine.strips.at(blank.isFreeSpin ? "FreeSpins" : "MainGame"))
            deal.grid.push_back(stopOf(game, machine, strip, favoured, stops));
        deal.settle(game);
        // Symbols that earlier spins have left on the reels may make the wish impossible. Then any result is accepted.
        bool givesUp = (blank.spinCount > 1 || !blank.memory.empty()) && tries + 1 == kMostTries;
        if (wish.empty() || deal.fulfils(wish) || givesUp)
            return deal;
    }
    throw Refusal{"The machine " + machine.key + " can't deal \"" + wish + "\"."};
}

// Doubles the wins of free spins.
MACHINE_FEATURE("freeSpinsMultiplier")
{
    // Multiplying instead of assigning keeps the factors that other features have set.
    deal.multiplier *= deal.isFreeSpin ? 2 : 1;
    deal.freeSpinsData.update(wire("Vme0", {{"winMultiplier", 2}}));
}

} // namespace sample
