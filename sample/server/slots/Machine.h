#pragma once

#include "sample/server/Game.h"

namespace sample {

// A slot machine, as described by its row in machines.json.
class Machine {
public:
    struct Symbol {
        std::string name;
        bool isWild, isScatter, isBlank;
        // A wild multiplies the wins that contain it by this factor.
        double multiplier;
        // The payout in line bets, by the number of these symbols.
        std::map<int, double> pays;
        // The number of free spins, by the number of these symbols anywhere on the reels.
        std::map<int, int> freeSpins;
        // Whether this symbol gives a respin, during which it stays where it is.
        bool respins;
    };
    // The symbols of each reel from top to bottom, as indexes of `symbols`.
    using Grid = std::vector<std::vector<int>>;

    static std::shared_ptr<const std::vector<Machine>> readAll(const std::filesystem::path& table);
    Machine(Json row, int roomId);

    // Returns the index of the symbol. Throws a Refusal if the machine has no symbol with this name.
    int symbolNamed(const std::string& name) const;
    Json namesOf(const std::vector<int>& places) const;
    // Returns the payout for this number of symbols, as a multiple of the total bet.
    double payFactor(int symbol, int count) const;
    bool hasFreeSpins() const;

    Json row;
    int roomId;
    std::string key;
    int reels, rows;
    std::vector<Symbol> symbols;
    // The row of each payline on each reel.
    std::vector<std::vector<int>> lines;
    // The reel strips by the name of their set, such as "MainGame" or "FreeSpins".
    std::map<std::string, Grid> strips;

private:
    Grid mixStrips() const;
};

} // namespace sample
