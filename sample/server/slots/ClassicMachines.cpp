// The features of classic machines with special stops, multiplying wilds and nudges.

#include "sample/server/handlers/Economy.h"
#include "sample/server/slots/Deal.h"

namespace sample {

SCENE("classic-features", "Every machine is open, and the next three spins show the machine's special feature")
{
    setLevel(game, 80, 0);
    game.player["user"]["balance"] = 50'000'000;
    game.player["prepared"] = {"feature", "feature", "feature"};
}

static const std::string& nameAt(const Deal& deal, Cell cell)
{
    return deal.machine.symbols[size_t(deal.grid[size_t(cell.reel)][size_t(cell.line)])].name;
}

// Puts symbols on the centre line. If the machine has blanks, the cells above and below become blank.
static void putOnCentreLine(Deal& deal, const std::vector<std::string>& names)
{
    for (int reel = 0; reel < int(names.size()); ++reel) {
        if (deal.machine.symbols.back().isBlank)
            for (int line : {0, 2})
                deal.put({reel, line}, "X");
        deal.put({reel, 1}, names[size_t(reel)]);
    }
}

// Selects a random wild. Wilds with a high multiplier are rare.
static std::string anyWild(Game& game, const Machine& machine)
{
    for (;;)
        if (auto& symbol = machine.symbols[size_t(game.random(int(machine.symbols.size())))];
            symbol.isWild && game.happens(1 / symbol.multiplier))
            return symbol.name;
}

MACHINE_FEATURE("multiplyingWilds")
{
    if (deal.brings(game, 0.012))
        putOnCentreLine(deal, {"L2", anyWild(game, deal.machine), "L2"});
}

// Sometimes only the first two reels show a wild, to raise the player's hopes.
MACHINE_FEATURE("wildsInLine")
{
    if (deal.brings(game, 0.0002))
        putOnCentreLine(deal, {"W20", "W20", "W20"});
    else if (deal.wish.empty() && game.happens(0.03))
        putOnCentreLine(deal, {"W20", "W20", "X"});
}

// A wild stops above the centre line and is then nudged onto it. The client receives the reel as it was before the
// nudge.
MACHINE_FEATURE("nudges")
{
    if (deal.isFreeSpin || !deal.brings(game, 0.12))
        return;
    if (deal.wish == "feature")
        putOnCentreLine(deal, {"L1", "L1", "L1"});
    int reel = game.random(deal.machine.reels);
    std::string wild = anyWild(game, deal.machine);
    const std::string column[] = {"X", wild, "X", "L" + std::to_string(1 + game.random(3))};
    for (int line = 0; line < deal.machine.rows; ++line) {
        deal.put({reel, line}, column[line]);
        deal.shownAs[{reel, line}] = column[line + 1];
    }
    deal.addFeature("Nudge", {{reel, 0}}, {{"reel" + std::to_string(reel), column[0]}});
}

MACHINE_FEATURE("chilis")
{
    static const char* rewards[] = {"MINI", "MINOR", "MAJOR", "GRAND"};
    if (deal.brings(game, 0.01)) {
        putOnCentreLine(deal, {"CHILI", "CHILI", "CHILI"});
        for (int reel = 0; reel < deal.machine.reels; ++reel)
            deal.put({reel, 2 * game.random(2)}, "CHILI");
        for (int more = 0; more < 3 && game.happens(0.3); ++more)
            deal.put({more, nameAt(deal, {more, 0}) == "CHILI" ? 2 : 0}, "CHILI");
    }
    std::vector<Cell> chilis;
    for (int reel = 0; reel < deal.machine.reels; ++reel)
        for (int line = 0; line < deal.machine.rows; ++line)
            if (nameAt(deal, {reel, line}) == "CHILI")
                chilis.push_back({reel, line});
    if (chilis.size() >= 6)
        awardFireReward(game, deal, rewards[chilis.size() - 6], chilis);
}

MACHINE_FEATURE("thunderJackpot")
{
    const std::vector<Cell> centre{{0, 1}, {1, 1}, {2, 1}};
    if (deal.brings(game, 0.001))
        putOnCentreLine(deal, {"JACKPOT", "JACKPOT", "JACKPOT"});
    if (std::ranges::all_of(centre, [&](Cell cell) { return nameAt(deal, cell) == "JACKPOT"; }))
        deal.addFeature("JackpotWon", centre);
}

// If there is a chest on each reel, the last one determines the prize.
MACHINE_FEATURE("vault")
{
    if (deal.brings(game, 0.005))
        putOnCentreLine(deal, {"S1", "S1", "S1_MAJOR"});
    std::vector<Cell> chests;
    for (int reel = 0; reel < deal.machine.reels; ++reel)
        for (int line = 0; line < deal.machine.rows; ++line)
            if (int(chests.size()) == reel && nameAt(deal, {reel, line}).starts_with("S1"))
                chests.push_back({reel, line});
    if (int(chests.size()) < deal.machine.reels)
        return;
    int last = deal.machine.symbolNamed(nameAt(deal, chests.back()));
    if (double prize = deal.machine.row["symbols"][size_t(last)].value("prize", 0.); prize > 0)
        deal.payouts.push_back({-1, last, chests, deal.totalBet * prize});
}

MACHINE_FEATURE("gems")
{
    static const char* colours[] = {"Red", "Green", "Blue"};
    if (deal.brings(game, 0.002))
        putOnCentreLine(deal, {"GEM", "GEM", "GEM"});
    deal.roomState["properties"] = propertiesOf({{"NextGemColor", colours[game.random(3)]}});
}

} // namespace sample
