// The features of those classic machines for which the client has a special feature task.

#include "sample/server/slots/Deal.h"

#include <set>

namespace sample {

static const Machine::Symbol& symbolAt(const Deal& deal, Cell cell)
{
    return deal.machine.symbols[size_t(deal.grid[size_t(cell.reel)][size_t(cell.line)])];
}

static std::vector<Cell> cellsWhere(const Deal& deal, const std::function<bool(const Machine::Symbol&)>& fits)
{
    std::vector<Cell> cells;
    for (int reel = 0; reel < deal.machine.reels; ++reel)
        for (int line = 0; line < deal.machine.rows; ++line)
            if (fits(symbolAt(deal, {reel, line})))
                cells.push_back({reel, line});
    return cells;
}

// If this feature is the wish, puts the symbols with these names on the reels, row by row. An empty name leaves a cell
// unchanged.
static void arrange(Deal& deal, const std::vector<std::string>& names)
{
    for (int cell = 0; deal.wish == "feature" && cell < int(names.size()); ++cell)
        if (!names[size_t(cell)].empty())
            deal.put({cell % deal.machine.reels, cell / deal.machine.reels}, names[size_t(cell)]);
}

template <class T> static T oneOf(Game& game, const std::vector<T>& all)
{
    return all[size_t(game.random(int(all.size())))];
}

// Each wild on the centre line adds sticks of dynamite, as many as its multiplier. When the rack is full, it gives a
// respin with a wild in the centre.
MACHINE_FEATURE("dynamite")
{
    constexpr int kFullRack = 5;
    if (deal.isFreeSpin)
        return;
    int before = deal.memory.value("sticks", 0), after = before;
    if (before >= kFullRack) {
        for (int line = 0; line < deal.machine.rows; ++line)
            deal.put({1, line}, line == 1 ? "W3" : "X");
        deal.memory["sticks"] = 0;
        return;
    }
    arrange(deal, {"X", "L1", "X", "W2", "L3", "W3", "X", "L2", "X"});
    std::vector<Cell> cells;
    for (auto cell : cellsWhere(deal, &Machine::Symbol::isWild))
        if (cell.line == 1) {
            cells.push_back(cell);
            after += int(symbolAt(deal, cell).multiplier);
        }
    if (cells.empty())
        return;
    deal.respin = after >= kFullRack;
    deal.memory["sticks"] = after;
    deal.addFeature("Dynamite", cells, {{"before", before}, {"after", after}, {"complete", deal.respin}});
    deal.roomState["properties"] = propertiesOf({{"DynamiteCollected", deal.respin ? 0 : after}});
}

// Deal::holdForRespins() has already kept the wilds in place. This feature tells the client which of them are new.
MACHINE_FEATURE("honeyWilds")
{
    if (deal.wish == "feature" && deal.spinCount == 1) {
        arrange(deal, {"X", "L3", "X", "W2", "X", "W3", "X", "L2", "X"});
        deal.memory["held"] = Json::array({{0, 1, deal.grid[0][1]}, {2, 1, deal.grid[2][1]}});
        deal.respin = true;
    }
    Json before = deal.spinCount > 1 ? deal.memory.value("stuck", Json::array()) : Json::array();
    std::vector<Cell> old, added, all = cellsWhere(deal, &Machine::Symbol::respins);
    deal.memory["stuck"] = Json::array();
    for (auto cell : all) {
        Json place{cell.reel, cell.line};
        (std::ranges::count(before, place) ? old : added).push_back(cell);
        deal.memory["stuck"].push_back(place);
    }
    if (!all.empty())
        deal.features.push_back(wire("138",
            {{"symbolLocations", cellsOf(all)}, {"oldStickWilds", cellsOf(old)}, {"newStickWilds", cellsOf(added)}}));
}

// While the reels turn for a respin, the client shows strips with many wilds. They have no influence on the result.
SHARE("roomLogin", "strips of sticky wilds")
{
    if (!answer.contains("reelStripes"))
        return;
    auto& machine = game.machineOfRoom(request.at("roomId"));
    if (!std::ranges::count(machine.row.value("features", Json::array()), "honeyWilds"))
        return;
    Json set = wire("127", {{"name", "Feature"}}), strip = Json::array();
    for (auto& symbol : machine.symbols)
        if (!symbol.isBlank)
            strip.insert(strip.end(), {symbol.name, "X"});
    for (int reel = 0; reel < machine.reels; ++reel)
        set["reel" + std::to_string(reel)] = strip;
    answer["reelStripes"].push_back(set);
}

MACHINE_FEATURE("mysterySymbols")
{
    arrange(deal, {"MYS", "X", "H3", "MYS", "MYS", "MYS", "X", "H1", "MYS"});
    auto isMystery = [](auto& symbol) { return symbol.name == "MYS"; };
    // Sometimes a mystery symbol fills its whole reel.
    for (auto cell : cellsWhere(deal, isMystery))
        if (deal.wish != "grid" && deal.wish != "feature" && game.happens(0.15))
            for (int line = 0; line < deal.machine.rows; ++line)
                deal.put({cell.reel, line}, "MYS");
    auto cells = cellsWhere(deal, isMystery);
    if (cells.empty())
        return;
    std::string name = deal.wish.empty() ? oneOf<std::string>(game, {"H1", "H2", "H2", "H3", "H3", "H3", "H3"})
        : deal.wish == "feature"         ? "H2"
                                         : oneOf<std::string>(game, {"H1", "H2", "H3"});
    for (auto [reel, line] : cells)
        deal.paid[size_t(reel)][size_t(line)] = deal.machine.symbolNamed(name);
    // In free spins, the client doesn't turn mystery symbols over. So it receives the symbols that they stand for.
    if (deal.isFreeSpin) {
        deal.grid = deal.paid;
        return;
    }
    deal.features.push_back(wire("123", {{"mysterySymbol", name}, {"symbolLocations", cellsOf(cells)}}));
}

// A symbol can be replaced by its twin, which pays the same. In a spin in which scatters pay, each twin doubles the
// win.
MACHINE_FEATURE("twinSymbols")
{
    arrange(deal, {"S1", "X", "L1", "X", "H1", "X", "H3", "S1", "X"});
    bool scattersPay = cellsWhere(deal, &Machine::Symbol::isScatter).size() >= 2;
    for (auto cell : cellsWhere(deal, [](auto& symbol) { return !symbol.pays.empty() && !symbol.isScatter; }))
        if (deal.brings(game, 0.15)) {
            deal.shownAs[{cell.reel, cell.line}] = symbolAt(deal, cell).name + "_T";
            deal.multiplier *= scattersPay ? 2 : 1;
        }
}

MACHINE_FEATURE("wildMultiplier")
{
    arrange(deal, {"X", "X", "H1", "L3", "W1", "L3", "L2", "X", "X"});
    if (deal.isFreeSpin || !symbolAt(deal, {1, 1}).isWild)
        return;
    deal.multiplier = deal.wish == "feature" ? 5 : oneOf<int>(game, {2, 2, 2, 3, 3, 5, 10});
    deal.features.push_back(wire("145", {{"multiplier", deal.multiplier}, {"symbolLocations", cellsOf({{1, 1}})}}));
}

// Sometimes a reel is filled with one symbol, often with that of the reel before it. If all reels show the same symbol,
// or some are full of H1 and the others of H2, the spin wins a reward of the fire jackpot instead of line wins. Only M1
// wins both.
MACHINE_FEATURE("fullReels")
{
    arrange(deal, std::vector<std::string>(9, "L3"));
    std::set<std::string> fillings;
    bool isFull = true;
    for (int reel = 0; reel < deal.machine.reels; ++reel) {
        if (deal.wish.empty() && game.happens(0.2)) {
            std::string name = symbolAt(deal, {reel > 0 && game.happens(0.4) ? reel - 1 : reel, 0}).name;
            for (int line = 0; line < deal.machine.rows; ++line)
                deal.put({reel, line}, name);
        }
        auto& column = deal.grid[size_t(reel)];
        isFull = isFull && std::ranges::count(column, column[0]) == deal.machine.rows;
        fillings.insert(symbolAt(deal, {reel, 0}).name);
    }
    bool isAskedFor = deal.wish.empty() || deal.wish == "feature" || deal.wish == "grid";
    if (!isFull || !isAskedFor || (fillings.size() > 1 && fillings != std::set<std::string>{"H1", "H2"}))
        return;
    if (!fillings.contains("M1"))
        deal.multiplier = 0;
    awardFireReward(game, deal, "VORI_DAVIVO_REWARD_" + (fillings.size() > 1 ? "H1_H2" : *fillings.begin()),
        cellsWhere(deal, [](auto&) { return true; }));
}

MACHINE_FEATURE("gifts") { arrange(deal, {"Gift", "L1", "M1", "H1", "Gift", "L2", "L3", "M2", "Gift"}); }

} // namespace sample
