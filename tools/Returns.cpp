// Plays the machines of the sample server's lobby, and prints which share of the bets comes back as wins.
//
//     tools/build returns && build/returns sample [SPINS] [MACHINE ...]

#include "sample/server/handlers/Economy.h"
#include "sample/server/slots/Machine.h"

#include <cstdio>
#include <future>

using sample::Game;
using sample::Json;

// Includes all respins, free spins and jackpots that the paid spins win.
static double shareThatReturns(const std::string& folder, const std::string& key, int paidSpins)
{
    constexpr double kBet = 1000, kBalance = 1e12;
    Game game(folder, 1, [] { return 1.6e12; });
    // The last level has no bonus that could be taken for a win.
    sample::setLevel(game, 2000);
    game.player["user"]["balance"] = kBalance;
    const Json request{{"roomId", game.machine(key).roomId}, {"totalBet", kBet}};
    auto isOver = [&](const Json& state) {
        auto needsRespin = [](const Json& holder) { return holder["spinData"]["respinRequired"] == true; };
        if (needsRespin(state))
            return false;
        return !state.contains("freeSpinsData")
            || (state["freeSpinsData"]["spinsRemaining"] == 0
                && !(state["freeSpinsData"].contains("spinData") && needsRespin(state["freeSpinsData"])));
    };
    for (int spin = 0; spin < paidSpins; ++spin)
        while (!isOver(game.call("roomFacade.performSpin", request)["roomState"])) {}
    return 1 + (game.balance() - kBalance) / (kBet * paidSpins);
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

    std::vector<std::future<double>> shares;
    for (auto& key : keys)
        shares.push_back(std::async(std::launch::async, shareThatReturns, folder, key, spins));
    for (size_t i = 0; i < keys.size(); ++i)
        std::printf("%-20s %.3f\n", keys[i].c_str(), shares[i].get());
}
