#pragma once

#include "sample/server/slots/Machine.h"

namespace sample {

// Each kind of win, with the multiple of the total bet at which it ends and the next kind begins.
constexpr std::pair<const char*, double> kWinScales[] = {
    {"Low", 2}, {"Medium", 5}, {"MediumPlus", 10}, {"Big", 20}, {"Mega", 50}, {"Super", 100}, {"Epic", 1e9}};

// Returns whether the current spin or room login belongs to a contest. Contests award no coins, so they have neither
// jackpots nor bonus games.
bool isInContest(const Game& game);

struct Cell {
    int reel, line;
};
Json cellsOf(const std::vector<Cell>& cells);
Json propertiesOf(const Json& values);
// Converts names of symbols, row by row, to a grid: "H1,H1,H1\nL1,L2,L3\n..."
Machine::Grid gridOf(const Machine& machine, const std::string& rows);

// A possible result of a spin: the symbols on the reels, and what they pay. Many deals may be tried before one is
// accepted, so a deal never changes anything but itself.
struct Deal {
    struct Payout {
        // The number of the payline, or -1 for scatters.
        int line;
        int symbol;
        std::vector<Cell> cells;
        double win;
    };

    const Machine& machine;
    double totalBet;
    bool isFreeSpin;
    // 1 for a spin, 2 for its first respin, and so on.
    int spinCount;
    // Data that the machine's features keep from one spin to the next.
    Json memory;

    // The symbols that the reels show, and those that count for the wins. A feature may let a cell count as another
    // symbol than the one it shows.
    Machine::Grid grid, paid;
    // Cells for which the client receives another name than that of their symbol, by reel and line.
    std::map<std::pair<int, int>, std::string> shownAs;
    // The desired result, see fulfils(). It is empty if the result is random, and "grid" if the grid was given.
    std::string wish;
    double multiplier = 1;
    bool respin = false;
    // Whether the feature of this machine can't happen with these symbols, even if it is the wish.
    bool rulesOutFeature = false;
    // What the machine's features add to the "spinResultFeatures" of the result.
    Json features = Json::array();
    // These fields replace those of the room state and of its free spins. "$" replaces the type of the record.
    Json roomState = Json::object(), freeSpinsData = Json::object();

    std::vector<Payout> payouts;
    std::vector<Cell> scatters;
    int freeSpinsWon = 0;

    // Applies the machine's features to `grid`, and determines the wins.
    void settle(Game& game);
    // A machine's feature calls this to ask whether it happens. Without a wish, the answer is random.
    bool brings(Game& game, double likelihood, const char* wished = "feature") const;
    void put(Cell cell, const std::string& symbol);
    // Adds an entry to `features`. The client recognizes it by its name.
    void addFeature(const std::string& name, const std::vector<Cell>& cells, const Json& properties = Json::object());
    double win() const;
    Json result() const;

    // Returns whether the result is the desired one. An unknown wish throws an exception. These are the wishes:
    //
    //   "loss", "win", or the name of a kind of win from kWinScales
    //   "freeSpins", "respin"
    //   "nearMiss"  one scatter is missing for free spins
    //   "fullLine"  a win with a symbol on each reel
    //   "feature"   the special feature of this machine happens
    bool fulfils(const std::string& wish) const;
    // Returns a random result. With a wish, tries until it is fulfilled, or throws a Refusal if that never happens.
    // `blank` contains what is known before the spin, such as the bet.
    static Deal draw(Game& game, const Deal& blank, const std::string& wish = "");

private:
    void holdForRespins();
    void payLines();
    void payScatters();
};

// Defines a feature that some machines have in addition to lines and scatters. It is used by machines whose row in
// machines.json lists its name under "features". The code changes `deal`, after the reels have stopped and before wins
// are paid.
#define MACHINE_FEATURE(name) MACHINE_FEATURE_IN(name, __LINE__)
#define MACHINE_FEATURE_IN(...) MACHINE_FEATURE_AT(__VA_ARGS__)
#define MACHINE_FEATURE_AT(name, line)                                                                                 \
    static void feature##line(Game&, Deal&);                                                                           \
    static const bool joining##line = joinMachineFeature(name, feature##line);                                         \
    static void feature##line([[maybe_unused]] Game& game, Deal& deal)
bool joinMachineFeature(const std::string& name, void (*act)(Game&, Deal&));

// Awards one of the rewards under "fireJackpot" in the machine's row. It is paid in addition to the spin's win. Only in
// a contest, it is part of that win, as a win of these cells.
void awardFireReward(const Game& game, Deal& deal, const std::string& reward, const std::vector<Cell>& cells);

} // namespace sample
