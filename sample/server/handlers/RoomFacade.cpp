// Slot rooms: the login to a room, and the spins.

#include "sample/server/handlers/Economy.h"
#include "sample/server/slots/Deal.h"

#include <regex>

namespace sample {

// The bets can be divided by the usual numbers of paylines.
std::vector<double> betList(double least)
{
    std::vector<double> bets;
    for (double power = least; power <= least * 1e6; power *= 10)
        for (double step : {1, 2, 5})
            bets.push_back(power * step);
    return bets;
}

SHARE("newPlayer", "0 slots")
{
    // The state of each room and the data of its features, by the machine's key.
    answer["rooms"] = Json::object();
    // What the player has won with spins.
    answer["wins"] = {{"total", 110'000}, {"biggest", 9000}};
    // The results of the next spins on any machine: each is a wish (see Deal::fulfils()), or the names of the symbols
    // row by row: "H1,H1,H1\nL1,L2,L3\n..."
    answer["prepared"] = Json::array();
    // The next spin on any machine gives these respins and free spins in addition to its own.
    answer["giftOfRespins"] = answer["giftOfFreeSpins"] = 0;
}

SHARE("login", "2 bets")
{
    answer["defaultTotalBetList"] = betList();
    answer["vipTotalBetList"] = betList(10000);
    answer["totalBetDefinition"] = wire("368", {{"factorOfBalance", 0}});
}

// Finds out whether a room login or a spin belongs to a contest, and stores the contest's name in
// game.player["contest"]. Features with contests use two kinds of SHARE. "contestOf" sets answer["contest"] to a name
// such as "tournament 7", or refuses the spin. "contestSpin" runs after each spin and respin of a contest. Contests
// have a room state of their own. Their spins have a bet of 100, but cost and pay no coins.
static void findContest(Game& game, const Json& request, bool isSpin)
{
    Json contest = game.share("contestOf", {{"contest", ""}, {"isSpin", isSpin}}, request)["contest"];
    if (contest != "" && contest != game.player.value("lastContest", "")) {
        game.player["rooms"].erase("contest");
        game.player["lastContest"] = contest;
    }
    game.player["contest"] = contest;
}

bool isInContest(const Game& game) { return game.player.value("contest", "") != ""; }

static Json& roomOf(Game& game, const Machine& machine)
{
    Json& room = game.player["rooms"][isInContest(game) ? "contest" : machine.key];
    if (room.is_null())
        room = {{"state", machine.row.value("roomState", wire("95"))}, {"memory", Json::object()}};
    return room;
}

static Json stateOf(Game& game, const Machine& machine)
{
    Json state = roomOf(game, machine)["state"];
    state.update({{"user", userOf(game)}, {"roomId", machine.roomId}});
    return state;
}

static Json spinProperties(const Machine& machine, const char* name, double pace)
{
    auto delays = [&](double each) {
        std::vector<int> list(size_t(machine.reels), int(each * pace));
        list[0] = 0;
        return list;
    };
    auto change = [&](const char* name, double speed, double seconds, const char* ease, std::vector<double> values) {
        return wire("aUou",
            {{"name", name}, {"targetSpeed", speed}, {"duration", seconds * pace}, {"easeMethod", ease},
                {"easeParams", values}});
    };
    Json properties = wire("133",
        {{"name", name}, {"spinStartDuration", 0.26 * pace}, {"spinStartEase", "BackEaseIn"}, {"spinMaxSpeed", 44},
            {"spinBlurAtSpeed", 22}, {"spinBlurY", 14}, {"minimalSpinTime", int(800 * pace)},
            {"delaysAfterReelStart", delays(50)}, {"regularStopDelays", delays(160)}, {"quickStopDelays", delays(0)},
            {"anticipationStopDelays", std::vector(size_t(machine.reels), int(1400 * pace))},
            {"spinSpeedChangers",
                {change("Stop_Default", 0, 0.28, "BackEaseOut", {1.6}),
                    change("Anticipation_Default", 60, 0.4, "SineEaseOut", {})}}});
    properties.update(machine.row.value("spinProperties", Json::object()));
    return properties;
}

static Json payTable(const Machine& machine)
{
    Json symbols = Json::array();
    for (int place = 0; place < int(machine.symbols.size()); ++place) {
        auto& symbol = machine.symbols[size_t(place)];
        Json entry = wire("307", {{"symbolName", symbol.name}});
        for (auto& [count, pay] : symbol.pays)
            entry["payFactor" + std::to_string(count) + "Appearances"] = machine.payFactor(place, count);
        if (!symbol.pays.empty())
            symbols.push_back(entry);
    }
    return wire("306", {{"name", "Default"}, {"symbols", symbols}});
}

static Json betLines(const Machine& machine)
{
    Json lines = Json::array();
    for (auto& line : machine.lines) {
        std::vector<Cell> cells;
        for (int row : line)
            cells.push_back({int(cells.size()), row});
        lines.push_back(wire("108", {{"betLineSequence", lines.size()}, {"symbolLocations", cellsOf(cells)}}));
    }
    return wire("OvT1", {{"name", "Default"}, {"betLines", lines}});
}

// Returns buttons for test players. Each fills the whole grid with one of the machine's first symbols.
static Json demoHooks(const Machine& machine)
{
    Json hooks = Json::array();
    for (auto& symbol : machine.symbols) {
        std::string rows;
        for (int cell = 1; cell <= machine.reels * machine.rows; ++cell)
            rows += symbol.name + (cell % machine.reels ? "," : "\n");
        rows.pop_back();
        if (hooks.size() < 4)
            hooks.push_back(
                wire("RiTR", {{"name", "All " + symbol.name}, {"ordering", hooks.size()}, {"content", rows}}));
    }
    return hooks;
}

CALL("roomFacade.loginToRoom")
{
    auto& machine = game.machineOfRoom(request.at("roomId"));
    findContest(game, request, false);
    Json login = wire("130",
        {{"requestTime", request.value("time", 0.)}, {"roomState", stateOf(game, machine)},
            {"spinMethod", "ClassicSpin"}, {"maxBetByLevel", true}, {"winScales", wire("146")},
            {"spinPropertiesList", {spinProperties(machine, "Default", 1), spinProperties(machine, "Fast", 0.45)}}});
    login["payTables"].push_back(payTable(machine));
    login["betLineGroups"].push_back(betLines(machine));
    login["reelsSnapshotSizes"].push_back(
        wire("f2z8", {{"name", "Default"}, {"reelCount", machine.reels}, {"lineCount", machine.rows}}));
    for (auto& [name, strips] : machine.strips) {
        Json set = wire("127", {{"name", name}});
        for (size_t reel = 0; reel < strips.size(); ++reel)
            set["reel" + std::to_string(reel)] = machine.namesOf(strips[reel]);
        login["reelStripes"].push_back(set);
    }
    for (auto [scale, below] : kWinScales)
        login["winScales"][std::string("winScale") + scale] = below;
    if (game.player["testPlayer"])
        login["slotMachineDemoHooks"] = demoHooks(machine);
    login.update(machine.row.value("roomLogin", Json::object()));
    return game.share("roomLogin", login, request);
}

Machine::Grid gridOf(const Machine& machine, const std::string& rows)
{
    static const std::regex name("[^,\\s]+");
    Machine::Grid grid{size_t(machine.reels)};
    int cells = 0;
    for (std::sregex_iterator at(rows.begin(), rows.end(), name), end; at != end; ++at)
        grid[size_t(cells++ % machine.reels)].push_back(machine.symbolNamed(at->str()));
    if (cells != machine.reels * machine.rows)
        throw Refusal{"The prepared result does not fill the reels of " + machine.key + "."};
    return grid;
}

static Deal dealNext(Game& game, Deal blank, const Json& request)
{
    Json& prepared = game.player["prepared"];
    if (Json hook = request.value("demoHook", Json()); !hook.is_null()) {
        if (!game.player["testPlayer"])
            throw Refusal{"Only test players may prepare a result."};
        prepared = hook.at("snapshots").get<std::vector<std::string>>();
    }
    if (prepared.empty())
        return Deal::draw(game, blank);

    std::string next = prepared[0];
    prepared.erase(0);
    // A scene can't know which machine the player will choose, and some have no free spins. Neither have contests.
    if (next == "freeSpins" && (isInContest(game) || !blank.machine.hasFreeSpins()))
        next = "win";
    if (next.find(',') == std::string::npos)
        return Deal::draw(game, blank, next);
    blank.grid = gridOf(blank.machine, next);
    blank.wish = "grid";
    blank.settle(game);
    return blank;
}

// Free spins don't exist in contests. So this tries until a result has none, and no symbols that promise them.
static Deal dealForContest(Game& game, const Deal& blank, const Json& request)
{
    const Json prepared = game.player["prepared"];
    for (int tries = 1;; ++tries) {
        game.player["prepared"] = prepared;
        Deal deal = dealNext(game, blank, request);
        if ((deal.freeSpinsWon == 0 && deal.scatters.empty()) || tries == 100)
            return deal;
    }
}

static bool needsRespin(const Json& holder) { return holder.value("/spinData/respinRequired"_json_pointer, false); }

static bool hasFreeSpins(const Json& state)
{
    return state.contains("freeSpinsData")
        && (state["freeSpinsData"]["spinsRemaining"] > 0 || needsRespin(state["freeSpinsData"]));
}

// Performs the spin that comes next: a paid spin, a respin or a free spin.
static void spin(Game& game, const Machine& machine, const Json& request)
{
    Json& room = roomOf(game, machine);
    Json& state = room["state"];
    bool isFree = !needsRespin(state) && hasFreeSpins(state);
    bool isRespin = needsRespin(isFree ? state["freeSpinsData"] : state);
    bool isContest = isInContest(game);
    double bet = isContest ? 100 : double(isFree || isRespin ? state["spinData"]["totalBet"] : request.at("totalBet"));
    bool isDue = !isFree && !isRespin && !isContest;
    if (isDue && !(bet > 0))
        throw Refusal{"The bet must be more than 0."};
    // Features learn of the bet here, and can refuse it. An edition in which players bet something other than coins
    // charges it, and returns the value of the bet in coins.
    Json stake = game.share("stake", {{"bet", bet}, {"isDue", isDue}, {"coins", bet}, {"isInCoins", true}}, request);
    if (isDue) {
        if (stake["isInCoins"]) {
            game.charge(bet);
            addScore(game, std::ceil(bet / 10) * xpFactor(game));
        }
        game.player["user"]["lifetimeSpins"] = double(game.player["user"]["lifetimeSpins"]) + 1;
        state.erase("freeSpinsData");
    }

    Json& holder = isFree ? state["freeSpinsData"] : state;
    Json before = isRespin ? holder["spinData"] : Json{{"spinCount", 0}, {"winSoFar", 0}};
    Deal blank{machine, stake["coins"], isFree, int(before["spinCount"]) + 1, room["memory"]};
    Deal deal = isContest ? dealForContest(game, blank, request) : dealNext(game, blank, request);
    if (int gifts = game.player.value("giftOfRespins", 0); gifts > 0 && deal.freeSpinsWon == 0) {
        game.player["giftOfRespins"] = gifts - 1;
        deal.respin = true;
    }
    Json result = deal.result();
    if (isContest) {
        deal.freeSpinsWon = 0;
        result = game.share("contestSpin",
            {{"contest", game.player["contest"]}, {"win", deal.win()}, {"isRespin", isRespin},
                {"respinFollows", deal.respin}, {"spinResult", result}})["spinResult"];
    } else {
        game.pay(deal.win());
        Json& wins = game.player["wins"];
        wins = {
            {"total", double(wins["total"]) + deal.win()}, {"biggest", std::max(double(wins["biggest"]), deal.win())}};
    }
    room["memory"] = deal.memory;
    holder["spinData"] = wire("61",
        {{"totalBet", bet}, {"winSoFar", double(before["winSoFar"]) + deal.win()}, {"spinCount", deal.spinCount},
            {"spinResult", result}, {"respinRequired", deal.respin}});
    state.update(deal.roomState);

    // These free spins are a gift. No symbol on the reels has won them.
    if (!deal.respin && !isContest) {
        deal.freeSpinsWon += game.player.value("giftOfFreeSpins", 0);
        game.player["giftOfFreeSpins"] = 0;
    }
    if (!state.contains("freeSpinsData") && deal.freeSpinsWon == 0)
        return;
    Json& free = state["freeSpinsData"];
    if (free.is_null())
        free = wire("55", {{"winSoFar", 0}, {"spinsRemaining", 0}, {"totalSpinsPlayed", 0}});
    int played = isFree && !isRespin;
    free["spinsRemaining"] = int(free["spinsRemaining"]) - played + deal.freeSpinsWon;
    free["totalSpinsPlayed"] = int(free["totalSpinsPlayed"]) + played;
    // After the last respin of a free spin, its win is added to the sum of the free spins and to the win of the paid
    // spin.
    if (isFree && !deal.respin)
        for (Json* sum : {&free["winSoFar"], &state["spinData"]["winSoFar"]})
            *sum = double(*sum) + double(free["spinData"]["winSoFar"]);
    free.update(deal.freeSpinsData);
}

PAYING_CALL("roomFacade.performSpin")
{
    auto& machine = game.machineOfRoom(request.at("roomId"));
    findContest(game, request, true);
    spin(game, machine, request);
    return game.share("spin", wire("315", {{"roomState", stateOf(game, machine)}}), request);
}

// Performs a spin and all its respins in one call.
PAYING_CALL("roomFacade.performFullSpin")
{
    auto& machine = game.machineOfRoom(request.at("roomId"));
    findContest(game, request, true);
    spin(game, machine, request);
    Json state = stateOf(game, machine), response = wire("315", {{"roomState", state}});
    while (needsRespin(state) || needsRespin(state.value("freeSpinsData", Json::object()))) {
        spin(game, machine, Json::object());
        response["roomStates"].push_back(state = stateOf(game, machine));
    }
    return game.share("spin", response, request);
}

SCENE("win", "The next spin wins") { game.player["prepared"] = Json::array({"Medium"}); }

SCENE("big-win", "The next spin is a big win") { game.player["prepared"] = Json::array({"Big"}); }

SCENE("machine-feature", "The next spin shows the machine's special feature")
{
    game.player["prepared"] = Json::array({"feature"});
}

SCENE("all-wins", "The next spin loses, and those after it win more and more, up to an epic win")
{
    game.player["prepared"] = Json::array({"loss"});
    for (auto [scale, below] : kWinScales)
        game.player["prepared"].push_back(scale);
}

SCENE("gift-of-free-spins", "The next spin brings five free spins, on any machine")
{
    game.player["giftOfFreeSpins"] = 5;
}

SCENE("free-spins", "On a machine with free spins, the next spin wins some, and the third of them wins more")
{
    game.player["prepared"] = {"freeSpins", "win", "loss", "freeSpins"};
}

} // namespace sample
