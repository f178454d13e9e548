#pragma once

#include "sample/server/Game.h"

namespace sample {

// A row of machines.json, as the dealer needs it.
class Machine {
public:
    struct Symbol {
        std::string name;
        bool isWild, isScatter, isBlank;
        // Of the wins in which a wild stands.
        double multiplier;
        // By how many of it show: times the bet of one line.
        std::map<int, double> pays;
        // By how many of it show anywhere.
        std::map<int, int> freeSpins;
        // Whether one in view gives a respin, in which it stays.
        bool respins;
    };
    // By reel, then from the top: places in `symbols`.
    using Grid = std::vector<std::vector<int>>;

    static std::shared_ptr<const std::vector<Machine>> readAll(const std::filesystem::path& table);
    Machine(Json row, int roomId);

    // Refused when the machine has none of that name.
    int symbolNamed(const std::string& name) const;
    Json namesOf(const std::vector<int>& places) const;
    // As the pay table tells it: times the total bet.
    double payFactor(int symbol, int count) const;
    bool hasFreeSpins() const;

    Json row;
    int roomId;
    std::string key;
    int reels, rows;
    std::vector<Symbol> symbols;
    // For each line, its row on each reel.
    std::vector<std::vector<int>> lines;
    // By the name of the set: "MainGame", "FreeSpins" ...
    std::map<std::string, Grid> strips;

private:
    Grid mixStrips() const;
};

} // namespace sample
