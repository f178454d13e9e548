// Double up: the player bets the last win on the colour of a card.

#include "sample/server/slots/Machine.h"

namespace sample {

// "outcomes" determines the next bets; true is a win.
SHARE("newPlayer", "double-up") { answer["doubleUp"] = {{"enabled", true}, {"outcomes", Json::array()}}; }

SHARE("login", "double-up") { answer["totalBetDefinition"]["doubleUpEnabled"] = game.player["doubleUp"]["enabled"]; }

PAYING_CALL("doubleUpFacade.playRound")
{
    Json& state = game.player["rooms"][game.machineOfRoom(request.at("roomId")).key]["state"];
    double stake = state.value("/spinData/winSoFar"_json_pointer, 0.);
    if (stake <= 0 || state.value("/freeSpinsData/spinsRemaining"_json_pointer, 0) > 0)
        throw Refusal{"There is no win to double."};

    Json& outcomes = game.player["doubleUp"]["outcomes"];
    // A draw of 0 stands for a red card, and the player wins if the bet names the drawn colour.
    // Prepared outcomes ignore the bet.
    bool wins = outcomes.empty() ? (game.random(2) == 0) == request.at("redCardBet") : bool(outcomes[0]);
    if (!outcomes.empty())
        outcomes.erase(0);
    // The stake is taken back before the result is paid, so a stake of 500 changes the balance by
    // +500 or -500.
    game.charge(stake);
    double win = wins ? 2 * stake : 0;
    game.pay(win);
    state.erase("freeSpinsData");
    // The result becomes the next stake, so 500 can grow to 1,000 and then 2,000. After a loss it
    // is 0, and the check above refuses another round.
    state["spinData"]["winSoFar"] = win;
    return wire("195", {{"win", wins}, {"winSoFar", win}, {"userBalance", game.balance()}});
}

SCENE("double-up", "The next spin wins. The player can double this win twice, and then loses it")
{
    game.enterScene("win");
    game.player["doubleUp"]["outcomes"] = {true, true, false};
}

} // namespace sample
