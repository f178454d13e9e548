// A roulette table with a zero and a double zero, which is represented by the number 37. Guests play at the same table.
//
// A bet group is one of kOutsideBets, or the numbers that a chip covers, in ascending order: "17", "17-20",
// "0-1-2-3-37". A win includes the bet. For tests, game.player["roulette"]["prepared"] contains the next winning
// numbers.

#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/Guests.h"
#include "sample/server/handlers/Tables.h"

#include <set>

namespace sample {
namespace {

// Runs a roulette game whose state lives in game.player["roulette"], with Table as a short-lived
// view of it. No timer runs: seatedAt() checks the player's seat and calls advance(), which
// compares the clock with the stored times, places the guests' bets that are due, and spins when
// betting ends. A game is Pending first if a new guest has just arrived, then Playing, then
// Completed. takeBets() moves coins between the balance and the bets, spin() pays the wins, and
// ackGame starts the next game.
constexpr int kRoomId = 701, kSeats = 6, kDoubleZero = 37, kHistory = 12, kMostIdleGames = 5;
constexpr double kBettingTime = 25 * kSecond, kGuestsTime = 8 * kSecond, kChangeOfGuests = 1.5 * kSecond;

struct Level {
    const char* name;
    // In ascending order, with at least four chips, because placeDueBets() picks one of the first
    // four for a guest.
    std::vector<double> chips;
    double limit;
};
const std::vector<Level> kLevels{{"Parlor", {100, 500, 1000, 5000, 10'000}, 100'000},
    {"Salon", {1000, 5000, 10'000, 50'000, 100'000}, 1'000'000},
    {"High Limit", {25'000, 100'000, 250'000, 500'000, 1'000'000}, 20'000'000}};

// ---- Bets ----

using Numbers = std::set<int>;

// Red numbers are odd from 1 to 10 and from 19 to 28, and even in the rest of 1 to 36: 19 is red,
// 17 is not. For 0 this returns false, which doesn't make 0 black.
bool isRed(int n) { return n % 2 == (n <= 10 || (n >= 19 && n <= 28) ? 1 : 0); }

// betGroups() runs these tests only for 1 to 36. Even and Low would accept 0, and Odd and High
// would accept 37, but both zeros must lose the outside bets.
const std::pair<const char*, bool (*)(int)> kOutsideBets[] = {{"Red", isRed},
    {"Black", [](int n) { return !isRed(n); }}, {"Odd", [](int n) { return n % 2 == 1; }},
    {"Even", [](int n) { return n % 2 == 0; }}, {"Low", [](int n) { return n <= 18; }},
    {"High", [](int n) { return n > 18; }}, {"Dozen1", [](int n) { return n <= 12; }},
    {"Dozen2", [](int n) { return n > 12 && n <= 24; }}, {"Dozen3", [](int n) { return n > 24; }},
    {"Column1", [](int n) { return n % 3 == 1; }}, {"Column2", [](int n) { return n % 3 == 2; }},
    {"Column3", [](int n) { return n % 3 == 0; }}};

const std::map<std::string, Numbers>& betGroups()
{
    static const auto groups = [] {
        std::vector<Numbers> inside{{0}, {kDoubleZero}, {0, kDoubleZero}, {0, 1}, {0, 2}, {2, kDoubleZero},
            {3, kDoubleZero}, {0, 1, 2}, {0, 2, kDoubleZero}, {2, 3, kDoubleZero}, {0, 1, 2, 3, kDoubleZero}};
        std::map<std::string, Numbers> all;
        for (int n = 1; n <= 36; ++n) {
            // The cloth has rows of three. 17 has a neighbour and a row after it but doesn't begin
            // a row, so it gives "17", "17-18", "17-20" and "17-18-20-21".
            bool beginsRow = n % 3 == 1, hasNext = n % 3 != 0, hasRowAfter = n <= 33;
            for (auto [isOnCloth, numbers] :
                {std::pair{true, Numbers{n}}, {hasNext, {n, n + 1}}, {hasRowAfter, {n, n + 3}},
                    {beginsRow, {n, n + 1, n + 2}}, {hasNext && hasRowAfter, {n, n + 1, n + 3, n + 4}},
                    {beginsRow && hasRowAfter, {n, n + 1, n + 2, n + 3, n + 4, n + 5}}})
                if (isOnCloth)
                    inside.push_back(numbers);
            for (auto [name, covers] : kOutsideBets)
                if (covers(n))
                    all[name].insert(n);
        }
        for (auto& numbers : inside) {
            std::string name;
            // A set is sorted, so the name has its numbers in ascending order. checkedBets() finds
            // a group only under exactly this name.
            for (int n : numbers)
                name += (name.empty() ? "" : "-") + std::to_string(n);
            all[name] = numbers;
        }
        return all;
    }();
    return groups;
}

Json betOf(const std::string& group, double amount)
{
    return wire("300022", {{"betGroup", group}, {"betAmount", amount}, {"winAmount", 0}});
}

double sumOf(const Json& bets, const char* key = "betAmount")
{
    double sum = 0;
    for (auto& bet : bets)
        sum += double(bet[key]);
    return sum;
}

// Sets what each bet wins with this number, and returns the sum.
double settle(Json& bets, int number)
{
    for (auto& bet : bets) {
        auto& numbers = betGroups().at(bet["betGroup"]);
        // The division is between integers: a single number returns 36 times the bet, a pair 18
        // times, a dozen 3 times, and the five numbers "0-1-2-3-37" 7 times instead of 7.2.
        bet["winAmount"] = numbers.contains(number) ? double(bet["betAmount"]) * double(36 / numbers.size()) : 0;
    }
    return sumOf(bets, "winAmount");
}

// ---- The table ----

class Table {
public:
    // Binds a reference, so changes made through a Table, or a copy of it, go straight into the
    // player's data.
    explicit Table(Game& game) : _game(game), _state(game.player["roulette"]) {}

    // Returns the table, after bringing it up to date. Throws a Refusal if the player doesn't sit at the table, or
    // didn't when the request's game was played.
    static Table seatedAt(Game& game, const Json& request)
    {
        Table table(game);
        if (!table.hasSeen(request))
            throw Refusal{"You are not at this table.", "###ROULETTE-PLAYER-NOT-IN-GAME###"};
        table.advance();
        return table;
    }

    // Returns whether the player sits at the table, and already did when the request's game was played.
    bool hasSeen(const Json& request)
    {
        // Game numbers keep rising when the player changes tables. If the player sat down at game
        // 12, a late request for game 11 belongs to the table before, and this returns false.
        return _state["isSeated"] == true && request.at("gameId") >= _state["firstGameId"];
    }

    Json& operator[](const char* key) { return _state[key]; }
    const Level& level() { return kLevels.at(size_t(_state["level"]) - 1); }
    bool is(const char* status, const Json& request)
    {
        return _state["status"] == status && _state["gameId"] == request["gameId"];
    }

    void sitDown(int levelId)
    {
        standUp();
        _state.update({{"isSeated", true}, {"level", levelId}, {"seat", _game.random(kSeats)}, {"idleGames", 0},
            {"guests", Json::array()}, {"history", Json::array()}});
        while (_state["history"].size() < kHistory)
            _state["history"].push_back(_game.random(38));
        // Guests arrive by chance, so this repeats until there is at least one. The player's seat
        // must be set by now, because changeGuests() reads it.
        while (_state["guests"].empty())
            changeGuests();
        beginGame(0);
        _state["firstGameId"] = _state["gameId"];
    }

    // Leaves the table. Bets are returned if the number hasn't been decided yet.
    void standUp()
    {
        // In a completed game spin() has already settled the bets, so returning them would pay
        // twice.
        if (_state["isSeated"] == true && _state["status"] != "Completed")
            _game.pay(sumOf(_state["bets"]));
        _state["isSeated"] = false;
    }

    void nextGame()
    {
        // Must come before beginGame(), which empties the bets. After the fifth game in a row
        // without a bet the player stands up, yet a new game still begins, and its snapshot shows
        // only the guests.
        _state["idleGames"] = _state["bets"].empty() ? int(_state["idleGames"]) + 1 : 0;
        if (_state["idleGames"] >= kMostIdleGames)
            standUp();
        beginGame(changeGuests() ? kChangeOfGuests : 0);
    }

    // Can take several steps at once: after a long pause, one call may start a pending game, place
    // all the guests' bets and spin. It never begins the next game, which is left to nextGame().
    void advance()
    {
        double now = _game.now();
        if (_state["status"] == "Pending" && now >= _state["start"])
            _state["status"] = "Playing";
        bool areAllDone = _state["isDone"] == true;
        // The operator &= calls placeDueBets() for every guest, while && would skip the others
        // after the first who isn't done.
        for (auto& guest : _state["guests"])
            areAllDone &= placeDueBets(guest);
        if (_state["status"] == "Playing" && (areAllDone || now >= lastTimeToBet()))
            spin();
    }

    Json snapshot()
    {
        Json players = Json::array();
        if (_state["isSeated"] == true) {
            players.push_back(wire("300025", playerAtSeat(_game, _state["seat"])));
            players.back()["bets"] = _state["bets"];
        }
        // A copy, so that hiding the plans from the client doesn't delete them from the table.
        for (Json guest : _state["guests"]) {
            guest.erase("plans");
            players.push_back(wire("300025", guest));
        }
        return wire("300024",
            {{"gameId", _state["gameId"]}, {"roomId", kRoomId}, {"gameStatus", _state["status"]},
                {"winningNumber", _state["number"]}, {"players", players}, {"betRevision", _state["revision"]},
                {"lastTimeToBet", lastTimeToBet()}, {"durationMillis", kBettingTime}, {"likes", _state["likes"]}});
    }

    Json login()
    {
        return wire("300021",
            {{"gameId", _state["gameId"]}, {"betLevelId", _state["level"]}, {"betAmounts", level().chips},
                {"maxTotalBetInGame", level().limit}, {"gameData", snapshot()}, {"betRevision", _state["revision"]},
                {"previousWinningNumbers", _state["history"]}, {"user", userOf(_game)}});
    }

private:
    double lastTimeToBet() { return double(_state["start"]) + kBettingTime; }

    // Returns whether a new guest has arrived.
    bool changeGuests()
    {
        Json seated = _state["guests"];
        // The player joins the list for a moment so that the seat counts as taken. The entry must
        // stay last, because the last one is removed again below.
        seated.push_back(playerAtSeat(_game, _state["seat"]));
        auto coming = letGuestsComeAndGo(_game, seated, kSeats, 4 * level().chips.back());
        seated.erase(seated.size() - 1);
        for (int seat : coming)
            seated.push_back(newGuest(_game, seated, seat, level().chips.back()));
        _state["guests"] = seated;
        return !coming.empty();
    }

    void beginGame(double delay)
    {
        double start = _game.now() + delay;
        // The number is 0 until the spin, and 0 is also a real result, so only the status tells
        // whether it counts. The revision is left alone, since it keeps counting from game to
        // game.
        _state.update({{"gameId", int(_state["gameId"]) + 1}, {"status", delay > 0 ? "Pending" : "Playing"},
            {"start", start}, {"number", 0}, {"isDone", false}, {"bets", Json::array()}, {"likes", Json::array()}});
        for (auto& guest : _state["guests"]) {
            guest["bets"] = Json::array();
            guest["plans"] = Json::object();
            for (int count = 1 + _game.random(4); count > 0; --count) {
                std::string group = _game.happens(0.4)
                    ? kOutsideBets[_game.random(int(std::size(kOutsideBets)))].first
                    : std::next(betGroups().begin(), _game.random(int(betGroups().size())))->first;
                // The delay is below 8 seconds, so each plan is due well before betting ends after
                // 25. A group drawn twice just gets a new time, so a guest may place fewer bets
                // than were drawn.
                guest["plans"][group] = start + _game.random(int(kGuestsTime));
            }
        }
    }

    // Returns whether the guest has placed all bets.
    bool placeDueBets(Json& guest)
    {
        // Loops over a copy of the plans, because placed bets are erased from the original on the
        // way.
        for (auto& [group, time] : guest["plans"].get<std::map<std::string, double>>())
            if (time <= _game.now()) {
                double chip = level().chips[size_t(_game.random(4))];
                guest["bets"].push_back(betOf(group, chip));
                guest["balance"] = double(guest["balance"]) - chip;
                guest["plans"].erase(group);
            }
        return guest["plans"].empty();
    }

    void spin()
    {
        int number = _game.random(38);
        if (Json& prepared = _state["prepared"]; !prepared.empty()) {
            number = prepared[0];
            prepared.erase(0);
        }
        _state.update({{"status", "Completed"}, {"number", number}});
        _state["history"].erase(0);
        _state["history"].push_back(number);
        _game.pay(settle(_state["bets"], number));
        // The score depends on what was bet, not on what was won: bets of 1500 give 150 times the
        // factor.
        addScore(_game, std::ceil(sumOf(_state["bets"]) / 10) * xpFactor(_game));
        for (auto& guest : _state["guests"])
            guest["balance"] = double(guest["balance"]) + settle(guest["bets"], number);
    }

    Game& _game;
    Json& _state;
};

Json checkedBets(const Json& asked, double limit)
{
    Json bets = Json::array();
    std::set<std::string> seen;
    for (auto& bet : asked) {
        std::string group = bet.at("betGroup");
        // insert() reports false for a group already seen, so the same group can't appear twice in
        // one request.
        if (!betGroups().contains(group) || !seen.insert(group).second || !(bet.at("betAmount") > 0))
            throw Refusal{"There is no such bet as " + bet.dump() + "."};
        bets.push_back(betOf(group, bet["betAmount"]));
    }
    if (sumOf(bets) > limit)
        throw Refusal{"These bets are above the limit of the table."};
    return bets;
}

const char* takeBets(Game& game, Table& table, const Json& request)
{
    // A later update of the bets has already arrived.
    if (request["betRevision"] <= table["revision"])
        return "Succeed";
    table["revision"] = request["betRevision"];
    if (!table.is("Playing", request) || table["isDone"] == true)
        return "RejectedBetsTimeOver";
    Json bets = checkedBets(request["bets"], table.level().limit);
    // The request holds the complete bets, so only the difference moves: going from 500 to 800
    // costs 300, and going from 500 to 200 gives 300 back.
    double more = sumOf(bets) - sumOf(table["bets"]);
    table["isDone"] = request.contains("completeBetReason");
    if (more > game.balance())
        return "RejectedInsufficientFunds";
    game.pay(-more);
    table["bets"] = bets;
    return "Succeed";
}

} // namespace

SHARE("tableRooms", "roulette")
{
    Json levels = Json::array();
    for (auto& level : kLevels)
        levels.push_back(wire("400001",
            {{"id", levels.size() + 1}, {"displayName", level.name}, {"betAmounts", level.chips},
                {"maxTotalBetInGame", level.limit}}));
    answer.push_back(tableRoom("400000", kRoomId, "Atlantic", "Roulette", "Roulette", {{"betLevels", levels}}));
}

SHARE("newPlayer", "roulette")
{
    answer["roulette"] = {
        {"isSeated", false}, {"level", 1}, {"gameId", 0}, {"revision", 0}, {"prepared", Json::array()}};
}

// A player who closed the game at the table leaves it at the next login.
SHARE("login", "0 roulette") { Table(game).standUp(); }

PAYING_CALL("rouletteFacade.loginToRoom")
{
    Table table(game);
    table.sitDown(table["level"]);
    Json login = table.login();
    login["requestTime"] = request["time"];
    return login;
}

PAYING_CALL("rouletteFacade.changeBetLevel")
{
    // seatedAt() brings the table up to date first, so bets whose time is over are settled.
    // sitDown() then returns only bets that are still open.
    Table table = Table::seatedAt(game, request);
    if (request["betLevelId"] < 1 || request["betLevelId"] > kLevels.size())
        throw Refusal{"There is no such table."};
    table.sitDown(request["betLevelId"]);
    return table.login();
}

PAYING_CALL("rouletteFacade.leaveGame")
{
    // A repeated request may arrive after the player has sat down at another table.
    if (Table table(game); table.hasSeen(request))
        table.standUp();
    return nullptr;
}

PAYING_CALL("rouletteFacade.pollGameData")
{
    return wire("300031", {{"gameData", Table::seatedAt(game, request).snapshot()}});
}

PAYING_CALL("rouletteFacade.updatePlayerBets")
{
    // If the deadline has passed, the wheel spins here, before the update is looked at, so
    // takeBets() can no longer change the bets of that game.
    Table table = Table::seatedAt(game, request);
    const char* status = takeBets(game, table, request);
    // If this update ended the player's betting and the guests are done too, the wheel spins now,
    // and the answer already holds the winning number.
    table.advance();
    return wire("300027", {{"betStatus", status}, {"gameData", table.snapshot()}});
}

// The next game only begins after this call.
PAYING_CALL("rouletteFacade.ackGame")
{
    Table table = Table::seatedAt(game, request);
    // The first call gives the table a new game number, so a repeated request doesn't skip a game.
    if (table.is("Completed", request))
        table.nextGame();
    return wire("300033", {{"gameData", table.snapshot()}});
}

PAYING_CALL("rouletteFacade.sendLike")
{
    Table table = Table::seatedAt(game, request);
    const Json &player = game.player["user"]["id"], &guest = request["userId"];
    table["likes"].push_back(wire("ENWE", {{"sourceUserId", player}, {"targetUserId", guest}}));
    if (game.happens(0.6))
        table["likes"].push_back(wire("ENWE", {{"sourceUserId", guest}, {"targetUserId", player}}));
    return wire("300031", {{"gameData", table.snapshot()}});
}

PAYING_CALL("rouletteFacade.hurryUpGame")
{
    // Makes the guests' remaining bets due now. They are placed by advance() in a later request,
    // and the wheel still waits for the player to finish or for the deadline.
    if (Table table = Table::seatedAt(game, request["object"]); table.is("Playing", request["object"]))
        for (auto& guest : table["guests"])
            for (auto& time : guest["plans"])
                time = game.now();
    return wire("42", {{"object", Json::object()}});
}

PAYING_CALL("rouletteFacade.overrideWinningNumber")
{
    const Json& number = request["object"]["winningNumber"];
    if (game.player["testPlayer"] == false || number < 0 || number > kDoubleZero)
        throw Refusal{"Only test players can set the winning number, and only to a number on the wheel."};
    game.player["roulette"]["prepared"] = Json::array({number});
    return nullptr;
}

SCENE("roulette-seventeen", "At the roulette table, the ball falls on 17 three times, then on both zeros")
{
    // Each spin takes one number from the front, so after five games the results are random again.
    game.player["roulette"]["prepared"] = {17, 17, 17, 0, kDoubleZero};
}

} // namespace sample
