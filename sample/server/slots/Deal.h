#pragma once

#include "sample/server/slots/Machine.h"

namespace sample {

// The win, as a multiple of the total bet, from which on the next scale begins.
constexpr std::pair<const char*, double> kWinScales[] = {
    {"Low", 2}, {"Medium", 5}, {"MediumPlus", 10}, {"Big", 20}, {"Mega", 50}, {"Super", 100}, {"Epic", 1e9}};

// Whether the spin, or the room login, is one of a contest, which awards no coins: neither jackpots nor bonus games.
bool isInContest(const Game& game);

struct Cell {
    int reel, line;
};
Json cellsOf(const std::vector<Cell>& cells);
Json propertiesOf(const Json& values);
// Reads rows of symbol names: "H1,H1,H1\nL1,L2,L3\n..."
Machine::Grid gridOf(const Machine& machine, const std::string& rows);

// One spin of one machine, from the grid to what it pays. Many may be tried before one is taken, so a deal changes
// nothing but itself.
struct Deal {
    struct Payout {
        // -1 for scatters.
        int line;
        int symbol;
        std::vector<Cell> cells;
        double win;
    };

    const Machine& machine;
    double totalBet;
    bool isFreeSpin;
    // 1 for a spin, counting up with its respins.
    int spinCount;
    // What the machine's features keep from spin to spin.
    Json memory;

    // As the reels stop, and as it is paid: a feature may make cells wild that don't look it.
    Machine::Grid grid, paid;
    // By reel and line: cells that are sent under another name than that of their symbol.
    std::map<std::pair<int, int>, std::string> shownAs;
    // What it is to be; "" when that is left to chance, and "grid" for a grid that was given.
    std::string wish;
    double multiplier = 1;
    bool respin = false;
    // Whether the machine's feature can't come with these symbols, even if it is the wish.
    bool rulesOutFeature = false;
    // Of the result, beside those that the dealer makes.
    Json features = Json::array();
    // Laid over the room state, and over its free-spins data; "$" changes their type.
    Json roomState = Json::object(), freeSpinsData = Json::object();

    std::vector<Payout> payouts;
    std::vector<Cell> scatters;
    int freeSpinsWon = 0;

    // Deals the grid that is given: lets the machine's features act, and finds what is won.
    void settle(Game& game);
    // For a machine's feature: whether it comes, by chance or because that is the wish.
    bool brings(Game& game, double likelihood, const char* wished = "feature") const;
    void put(Cell cell, const std::string& symbol);
    // One that its name tells apart.
    void addFeature(const std::string& name, const std::vector<Cell>& cells, const Json& properties = Json::object());
    double win() const;
    // Whether it wins nothing at all: no coins, spins or jackpot.
    bool isLoss() const;
    Json result() const;

    // "loss", "win", the name of a win scale, "freeSpins", "nearMiss" (one scatter is lacking), "respin",
    // "fullLine" (one on all reels), or "feature" (what that machine alone does). An unknown wish is an error.
    bool fulfils(const std::string& wish) const;
    // Stops the reels by chance. With a wish, again and again until it is fulfilled; refused when it can't be.
    static Deal draw(Game& game, const Deal& blank, const std::string& wish = "");

private:
    void holdForRespins();
    void payLines();
    void payScatters();
};

// What some machines do beyond lines and scatters; their rows name it under "features". It acts on `deal` after the
// reels have stopped, and before anything is paid.
#define MACHINE_FEATURE(name) MACHINE_FEATURE_IN(name, __LINE__)
#define MACHINE_FEATURE_IN(...) MACHINE_FEATURE_AT(__VA_ARGS__)
#define MACHINE_FEATURE_AT(name, line)                                                                                 \
    static void feature##line(Game&, Deal&);                                                                           \
    static const bool joining##line = joinMachineFeature(name, feature##line);                                         \
    static void feature##line([[maybe_unused]] Game& game, Deal& deal)
bool joinMachineFeature(const std::string& name, void (*act)(Game&, Deal&));

// One of those of the row's "fireJackpot". It is no part of the result's win, except in a contest: there it is a win of
// these cells.
void awardFireReward(const Game& game, Deal& deal, const std::string& reward, const std::vector<Cell>& cells);

} // namespace sample
