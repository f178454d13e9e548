/*
 * Lets jackpots add symbols, features and wins to the answer of a spin that has already been
 * built, and runs a jackpot that grows with the clock. A SpinAnswer edits the answer's JSON in
 * place and finds out once whether the spin is free, which decides where all its methods read and
 * write. Wins must reach the player, the stored room and each state in the answer, or their sums
 * would differ. The clock jackpot is one field of the player, null until a scene fills it, and
 * login, call and poll all read it from there.
 */
#include "sample/server/slots/Jackpots.h"

#include "sample/server/handlers/Friends.h"
#include "sample/server/handlers/Scheduled.h"

namespace sample {

Json slotRoomIds(const Game& game)
{
    Json ids = Json::array();
    for (auto& machine : game.machines())
        ids.push_back(machine.roomId);
    return ids;
}

// Keeps references into the answer, so the answer must live longer than this object and its room
// state must not be replaced meanwhile.
SpinAnswer::SpinAnswer(Game& game, Json& answer)
    : _game(game), _answer(answer), _state(answer["roomState"]),
      _isFree(_state.contains("/freeSpinsData/spinData"_json_pointer))
{
}

// The same choice applies to each state passed in, because the respins of a free spin are free as
// well.
Json& SpinAnswer::spinData(Json& state) const { return (_isFree ? state["freeSpinsData"] : state)["spinData"]; }

bool SpinAnswer::isNewSpin() const { return !isInContest(_game) && spinData(_state)["spinCount"] == 1; }

double SpinAnswer::totalBet() const { return spinData(_state)["totalBet"]; }

std::vector<Cell> SpinAnswer::takeFreeCells(int count)
{
    auto& machine = _game.machineOfRoom(_state["roomId"]);
    Json& result = spinData(_state)["spinResult"];
    // A name that isn't among the machine's symbols, such as one that is only shown, is not plain.
    // Blanks are plain and can be covered.
    auto isPlain = [&](const std::string& name) {
        return std::ranges::any_of(machine.symbols, [&](auto& symbol) {
            return symbol.name == name && !symbol.isWild && !symbol.isScatter && !symbol.respins;
        });
    };
    // Features without locations take no cells.
    auto isTaken = [&](Cell cell) {
        for (auto& feature : result["spinResultFeatures"])
            for (auto& taken : feature.value("symbolLocations", Json::array()))
                if (taken["reel"] == cell.reel && taken["line"] == cell.line)
                    return true;
        return false;
    };
    std::vector<Cell> free, taken;
    for (int reel = 0; reel < machine.reels; ++reel)
        for (int line = 0; line < machine.rows; ++line)
            if (isPlain(result["resultReels"][size_t(reel)][size_t(line)]) && !isTaken({reel, line}))
                free.push_back({reel, line});
    // A drawn cell leaves the list, so none is returned twice. If the free cells run out, fewer
    // than `count` are returned.
    while (std::ssize(taken) < count && !free.empty()) {
        auto drawn = free.begin() + _game.random(int(free.size()));
        taken.push_back(*drawn);
        free.erase(drawn);
    }
    return taken;
}

void SpinAnswer::putSymbol(Cell cell, const std::string& name)
{
    spinData(_state)["spinResult"]["resultReels"][size_t(cell.reel)][size_t(cell.line)] = name;
}

void SpinAnswer::addFeature(Json feature) { spinData(_state)["spinResult"]["spinResultFeatures"].push_back(feature); }

void SpinAnswer::payBeside(double coins)
{
    _game.pay(coins);
    auto add = [&](Json& data) { data["winSoFar"] = double(data["winSoFar"]) + coins; };
    auto all = states();
    // The player's stored state is a separate copy of the one in the answer. Without this, the win
    // would be missing from the sums with which the next spin starts.
    all.push_back(&_game.player["rooms"][_game.machineOfRoom(_state["roomId"]).key]["state"]);
    for (Json* state : all) {
        add(spinData(*state));
        // The win of a free spin is added to the sums only after its last respin.
        if (_isFree && !spinData(*state)["respinRequired"]) {
            add((*state)["freeSpinsData"]);
            add((*state)["spinData"]);
        }
    }
}

void SpinAnswer::addToBalance(double coins)
{
    for (Json* state : states()) {
        Json& balance = (*state)["user"]["balance"];
        balance = double(balance) + coins;
    }
}

// The pointers lead into the answer and are valid only until a state is added to it or removed.
std::vector<Json*> SpinAnswer::states() const
{
    std::vector<Json*> all{&_state};
    if (_answer.contains("roomStates"))
        for (Json& respin : _answer["roomStates"])
            all.push_back(&respin);
    return all;
}

SCENE("all-jackpots", "Fire, rara and lingo jackpots run in all slot rooms")
{
    for (auto* scene : {"fire-jackpots", "rara-jackpot", "lingo-jackpot"})
        game.enterScene(scene);
}

// ---- The jackpot that grows every second ----

SHARE("newPlayer", "clock jackpot") { answer["clockJackpot"] = nullptr; }

SHARE("login", "clock jackpot")
{
    if (!game.player["clockJackpot"].is_null())
        answer["timeProgressiveJackpots"].push_back(game.player["clockJackpot"]);
}

// Returns null if the player has no clock jackpot or if it has another program name.
CALL("timeProgressiveJackpotFacade.requestJackpotData")
{
    const Json& jackpot = game.player["clockJackpot"];
    return !jackpot.is_null() && jackpot["programName"] == request.at("object").at("programName") ? jackpot : Json();
}

POLL("6y2k")
{
    Json jackpots = Json::array();
    // Names without a jackpot are left out, so the list can be shorter than the request.
    for (auto& name : request.at("programNames"))
        if (Json found =
                game.call("timeProgressiveJackpotFacade.requestJackpotData", {{"object", {{"programName", name}}}});
            !found.is_null())
            jackpots.push_back(found);
    return wire("2cnl", {{"jackpots", jackpots}});
}

SCENE("clock-jackpot", "A jackpot in the lobby grows with the clock")
{
    // The start lies one hour in the past, so the jackpot has already grown when it appears: 3,600
    // seconds at 0.002 add 7.2 to the seed of 20.
    game.player["clockJackpot"] = wire("LLys",
        {{"id", 941}, {"programName", "CLOCK"}, {"startTime", game.now() - kHour}, {"seed", 20},
            {"incrementPerSecond", 0.002}, {"lastWinPlayer", personOf(game, kFirstPerson)},
            {"lastWinTime", game.now() - kHour}, {"lastWinAmount", 4'200'000}});
    game.player["lobby"]["scheduled"].push_back(scheduled("406", 2941, "LobbyDynamicAsset", "jackpots/clock"));
}

} // namespace sample
