// Plays the machines of the sample server's lobby. For each, it prints the share of the bets that comes back as wins,
// the share of the paid spins that win anything, the share of those that win at least 20 bets, and the greatest win in
// bets.
//
//     tools/build returns && build/returns sample [SPINS] [MACHINE ...]

#include "sample/server/handlers/Economy.h"
#include "sample/server/slots/Machine.h"

#include <cstdio>
#include <future>

using sample::Game;
using sample::Json;

struct Winnings {
    // Wins are measured in multiples of the total bet.
    double sum = 0, greatest = 0;
    int spinsThatWin = 0, greatWins = 0;
};

// The win of a paid spin includes its respins, free spins and jackpots.
static Winnings play(const std::string& folder, const std::string& key, int paidSpins)
{
    constexpr double kBet = 1000, kGreatWin = 20;
    Game game(folder, 1, [] { return 1.6e12; });
    // The last level has no bonus that could be taken for a win.
    sample::setLevel(game, 2000);
    game.player["user"]["balance"] = 1e12;
    const Json request{{"roomId", game.machine(key).roomId}, {"totalBet", kBet}};
    auto isOver = [&](const Json& state) {
        auto needsRespin = [](const Json& holder) { return holder["spinData"]["respinRequired"] == true; };
        if (needsRespin(state))
            return false;
        return !state.contains("freeSpinsData")
            || (state["freeSpinsData"]["spinsRemaining"] == 0
                && !(state["freeSpinsData"].contains("spinData") && needsRespin(state["freeSpinsData"])));
    };
    Winnings winnings;
    for (int spin = 0; spin < paidSpins; ++spin) {
        double before = game.balance() - kBet;
        while (!isOver(game.call("roomFacade.performSpin", request)["roomState"])) {}
        double win = (game.balance() - before) / kBet;
        winnings.sum += win;
        winnings.greatest = std::max(winnings.greatest, win);
        winnings.spinsThatWin += win > 0;
        winnings.greatWins += win >= kGreatWin;
    }
    return winnings;
}

int main(int count, char** arguments)
{
    if (count < 2) {
        std::fprintf(stderr, "usage: returns FOLDER [SPINS] [MACHINE ...]\n");
        return 2;
    }
    std::string folder = arguments[1];
    int spins = count > 2 ? std::atoi(arguments[2]) : 100'000;
    std::vector<std::string> keys(arguments + std::min(count, 3), arguments + count);
    auto machines = sample::Machine::readAll(std::filesystem::path(folder) / "machines.json");
    if (keys.empty())
        for (auto& machine : *machines)
            if (machine.row.value("inLobby", true))
                keys.push_back(machine.key);

    std::vector<std::future<Winnings>> all;
    for (auto& key : keys)
        all.push_back(std::async(std::launch::async, play, folder, key, spins));
    std::printf("%-20s %8s %8s %8s %8s\n", "", "returns", "wins", "20 bets", "greatest");
    for (size_t i = 0; i < keys.size(); ++i)
        try {
            auto [sum, greatest, spinsThatWin, greatWins] = all[i].get();
            std::printf("%-20s %8.3f %7.1f%% %7.2f%% %8.0f\n", keys[i].c_str(), sum / spins,
                100. * spinsThatWin / spins, 100. * greatWins / spins, greatest);
        } catch (const sample::Refusal& refusal) {
            std::printf("%-20s %s\n", keys[i].c_str(), refusal.message.c_str());
        }
}
