// The fire jackpot that a machine has in its row, and shows with art of its own.

#include "sample/server/handlers/Economy.h"
#include "sample/server/slots/Deal.h"

namespace sample {

void awardFireReward(Deal& deal, const std::string& reward) { deal.memory["fireReward"] = reward; }

SHARE("roomLogin", "fire jackpot")
{
    if (!answer.contains("reelStripes"))
        return;
    auto& machine = game.machineOfRoom(request.at("roomId"));
    if (!machine.row.contains("fireJackpot"))
        return;
    Json rewards = Json::array();
    for (auto& [name, factor] : machine.row["fireJackpot"]["rewards"].items())
        rewards.push_back(wire("435", {{"id", rewards.size()}, {"programName", name}, {"betFactor", factor}}));
    answer["fireJackpots"].push_back(wire("432",
        {{"id", machine.roomId}, {"programName", machine.row["fireJackpot"]["programName"]}, {"rewards", rewards}}));
}

// As a rule the balance in the answer lacks the reward: the client adds it when it shows it.
SHARE("spin", "fire jackpot")
{
    if (game.player.value("contest", "") != "")
        return;
    auto& machine = game.machineOfRoom(request.at("roomId"));
    Json& room = game.player["rooms"][machine.key];
    if (!room["memory"].contains("fireReward"))
        return;
    std::string reward = room["memory"]["fireReward"];
    room["memory"].erase("fireReward");
    Json& spin = room["state"]["spinData"];
    double win = double(spin["totalBet"]) * double(machine.row.at("fireJackpot").at("rewards").at(reward));
    game.pay(win);
    if (machine.row["fireJackpot"].value("inBalance", false))
        answer["roomState"]["user"] = userOf(game);
    answer["roomState"]["spinData"]["winSoFar"] = spin["winSoFar"] = double(spin["winSoFar"]) + win;
    Json won = wire("426", {{"fireJackpotId", machine.roomId}, {"winAmount", win}, {"programName", reward}});
    answer["fireJackpotSpinData"] = wire("427", {{"winningRewards", Json::array({won})}});
}

} // namespace sample
