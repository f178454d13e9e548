/*
 * Runs what happens at a card table whatever the rules of the game: taking seats, letting guests
 * bet, dealing from the shoe and moving on to the next game. No timer is involved. A request about
 * a running game goes through attend(), which calls the derived class's advance(), and steps
 * become due by comparing the clock with times stored in the table. login() builds the table that
 * the other steps rely on, and ack() turns a completed game into the next one through beginGame().
 */
#include "sample/server/cards/CardTable.h"

#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/Guests.h"

namespace sample {

// Seats are numbered from 0 to 4, so the player sits in the middle.
constexpr int kSeats = 5, kOwnSeat = 2;
// Players lose their seat after this many games without a bet, or after this time without a request.
constexpr int kIdleGames = 5;
constexpr double kLongestSilence = 5 * kMinute;
constexpr double kShufflingTime = 2.5 * kSecond, kScoreOfCoin = 0.1;

constexpr const char* kLevelNames[] = {"Rookie", "Regular", "High Roller", "Legend"};
// Both are multiples of the least bet of a level. At level 1 that is 100, so the chips are worth
// 100 to 2000, and 10000 is the most for one game.
constexpr double kChips[] = {1, 2, 5, 10, 20}, kChipsAtMost = 100;
constexpr const char* kSuits[] = {"Spade", "Club", "Heart", "Diamond"};

static double leastBetAt(int level) { return 10 * std::pow(10, level); }

static Json chipsAt(int level)
{
    Json amounts;
    for (double chip : kChips)
        amounts.push_back(chip * leastBetAt(level));
    return amounts;
}

Json newCardPlayer() { return {{"level", 1}, {"games", 0}, {"prepared", Json::object()}, {"table", nullptr}}; }

// The table and the kept data are references into the player's JSON, so changes outlast this
// object. The kind is a reference too and must live at least as long.
CardTable::CardTable(Game& game, const Kind& kind)
    : _game(game), _table(game.player[kind.key]["table"]), _kind(kind), _kept(game.player[kind.key])
{
}

Json CardTable::betLevels(const Kind& kind)
{
    Json levels;
    for (int level = 1; auto* name : kLevelNames) {
        levels.push_back(wire(kind.betLevel,
            {{"id", level}, {"displayName", name}, {"betAmounts", chipsAt(level)},
                {"maxTotalBetInGame", kChipsAtMost * leastBetAt(level)}}));
        ++level;
    }
    return levels;
}

// ---- Coming and going ----

Json CardTable::login(double levelId)
{
    if (levelId < 0 || levelId > double(std::size(kLevelNames)))
        throw Refusal{"There is no such bet level."};
    // This must come before the level changes, because an unfinished game is settled here and
    // maxBet() reads the level from the kept data.
    leave();
    if (levelId >= 1)
        _kept["level"] = int(levelId);

    Json seated = Json::array({playerAtSeat(_game, kOwnSeat)});
    // If the seat drawn as free is the player's own, four guests sit down, otherwise three.
    for (int seat = 0, free = _game.random(kSeats); seat < kSeats; ++seat)
        if (seat != kOwnSeat && seat != free)
            seated.push_back(newGuest(_game, seated, seat, maxBet()));
    _table = {{"game", {{"players", seated}}}, {"idleGames", 0}, {"heardAt", _game.now()}, {"previous", nullptr}};
    shuffle();
    beginGame();
    _table["firstGameId"] = present()["gameId"];
    return wire(_kind.login,
        {{"betAmounts", chipsAt(_kept["level"])}, {"playerActionMaxDuration", kMoveTime}, {"gameData", snapshot()},
            {"user", userOf(_game)}, {"betLevelId", _kept["level"]}});
}

Json CardTable::leaveGame(const Json& request)
{
    if (!_table.is_null() && request.at("gameId") >= _table["firstGameId"])
        leave();
    return nullptr;
}

void CardTable::leave()
{
    // The test for null must come first, since is() looks into the table. That also makes a second
    // call harmless.
    if (!_table.is_null() && !is("Completed"))
        settleForLeaving();
    _table = nullptr;
}

bool CardTable::attend(const Json& request)
{
    if (_table.is_null() || _game.now() - double(_table["heardAt"]) > kLongestSilence)
        throw Refusal{"You have no seat at this table.", _kind.removalCode};
    if (request.at("gameId") < _table["firstGameId"])
        throw Refusal{"You have no seat in this game.", _kind.removalCode};
    _table["heardAt"] = _game.now();
    // A guest who was liked returns the like at the player's next request, because like() sets
    // this only after its own call of attend().
    if (auto admirer = _table.find("admirer"); admirer != _table.end()) {
        addLike(*admirer, ownSeat()["userId"]);
        _table.erase(admirer);
        changed();
    }
    advance();
    // Compared after advance(), so the result refers to the game as it stands now.
    return request.at("gameId") == present()["gameId"];
}

// ---- Answers to remote calls ----

Json CardTable::snapshot()
{
    ownSeat().update(playerAtSeat(_game, kOwnSeat));
    return present();
}

Json CardTable::answer(const char* typeId, const Json& request, Json fields)
{
    // ack() keeps the final state of the game it ends. A late request about that game gets this
    // state instead of the cards of the new one.
    const Json& previous = _table["previous"];
    fields["gameData"] = !previous.is_null() && previous["gameId"] == request.at("gameId") ? previous : snapshot();
    return wire(typeId, fields);
}

Json CardTable::poll(const Json& request)
{
    attend(request);
    return answer(_kind.poll, request);
}

Json CardTable::like(const Json& request)
{
    attend(request);
    for (Json& seat : present()["players"])
        if (!isOwn(seat) && seat["userId"] == request.at("userId")) {
            addLike(ownSeat()["userId"], seat["userId"]);
            _table["admirer"] = seat["userId"];
            changed();
        }
    return answer(_kind.poll, request);
}

Json CardTable::ack(const Json& request)
{
    // A repeated request carries the old game's id, so attend() returns false and no second game
    // is started.
    if (attend(request) && is("Completed")) {
        _table["previous"] = snapshot();
        _table["idleGames"] = int(_table["idleGames"]) + 1;
        Json& seated = present()["players"];
        for (int seat : letGuestsComeAndGo(_game, seated, kSeats, maxBet()))
            seated.push_back(newGuest(_game, seated, seat, maxBet()));
        beginGame();
    }
    Json game = snapshot();
    // A bet sets the count to 0 in reward(), and the end of that game makes it 1. Five more games
    // without a bet bring it to 6, and the player is removed, first from the copy for the client
    // and then from the table.
    if (_table["idleGames"] > kIdleGames) {
        game["players"].get_ref<Json::array_t&>().erase(
            std::ranges::find_if(game["players"].get_ref<Json::array_t&>(), [&](auto& seat) { return isOwn(seat); }));
        leave();
    }
    return wire(_kind.ack, {{"gameData", game}});
}

bool CardTable::takeRevision(const Json& request)
{
    Json& last = ownSeat()["actionRevision"];
    if (request.at("actionRevision") <= last)
        return false;
    last = request["actionRevision"];
    return true;
}

void CardTable::prepare(const char* hand, const Json& numbers)
{
    if (!_game.player["testPlayer"])
        throw Refusal{"Only test players may prepare cards."};
    if (!std::ranges::all_of(numbers.get<std::vector<int>>(), [](int number) { return number >= 1 && number <= 13; }))
        throw Refusal{"There is no such card."};
    _kept["prepared"][hand] = numbers;
}

// ---- A game ----

void CardTable::beginGame()
{
    // A copy, because the whole game is replaced below. The revision of each seat is carried over,
    // so that takeRevision() still rejects requests from earlier games.
    Json seated = present()["players"];
    std::sort(seated.begin(), seated.end(), [](auto& a, auto& b) { return a["seatNumber"] < b["seatNumber"]; });
    for (Json& seat : seated) {
        seat.update(wire(_kind.player, {{"winAmount", 0}, {"actionRevision", seat.value("actionRevision", 0)}}));
        clearSeat(seat);
    }
    _kept["games"] = int(_kept["games"]) + 1;
    present() = wire(_kind.game,
        {{"gameId", _kept["games"]}, {"roomId", _kind.roomId}, {"version", 1}, {"gameStatus", "Pending"},
            {"players", seated}});
    _table["hidden"] = Json::object();
    _table["nextToBet"] = 0;

    // Shuffle when only a quarter of the cards is left.
    bool isShoeUsedUp = int(_table["shoe"].get_ref<std::string&>().size()) < _kind.decks * 13;
    if (isShoeUsedUp)
        shuffle();
    pause(isShoeUsedUp ? kShufflingTime : 0);
    advanceBetting(false);
}

bool CardTable::advanceBetting(bool isPlayerDone)
{
    if (is("Pending") && isDue()) {
        setStatus("PlacingBets");
        present()["placingBetsEndTime"] = _game.now() + kBettingTime;
        pause(500);
    }
    if (!is("PlacingBets"))
        return false;
    bool isOver = isPlayerDone || _game.now() >= present()["placingBetsEndTime"];
    Json& seated = present()["players"];
    // Each bet sets a new pause, so normally one guest bets per call. Once the betting is over,
    // the pauses are ignored and all remaining guests bet at once.
    for (size_t next; (next = _table["nextToBet"]) < seated.size() && (isOver || isDue());) {
        _table["nextToBet"] = next + 1;
        if (isOwn(seated[next]))
            continue;
        placeGuestsBet(seated[next]);
        changed();
        pause(400 + _game.random(1200));
    }
    return isOver;
}

void CardTable::setStatus(const char* status)
{
    present()["gameStatus"] = status;
    changed();
}

void CardTable::changed() { present()["version"] = int(present()["version"]) + 1; }

// ---- Coins ----

Json& CardTable::ownSeat()
{
    Json& seated = present()["players"];
    return *std::find_if(seated.begin(), seated.end(), [&](auto& seat) { return isOwn(seat); });
}

double CardTable::balanceOf(const Json& seat) const { return isOwn(seat) ? _game.balance() : double(seat["balance"]); }

void CardTable::pay(Json& seat, double coins)
{
    if (isOwn(seat))
        _game.pay(coins);
    else
        seat["user"]["balance"] = seat["balance"] = balanceOf(seat) + coins;
}

void CardTable::reward(Json& seat, double stake)
{
    if (!isOwn(seat) || stake == 0)
        return;
    _table["idleGames"] = 0;
    // Fractions are dropped: a stake of 255 at a factor of 1 gives 25 points.
    addScore(_game, std::floor(stake * kScoreOfCoin * xpFactor(_game)));
    seat.update(playerAtSeat(_game, kOwnSeat));
}

double CardTable::maxBet() const { return kChipsAtMost * leastBetAt(_kept["level"]); }

double CardTable::randomBet()
{
    return kChips[_game.random(int(std::size(kChips)))] * (1 + _game.random(2)) * leastBetAt(_kept["level"]);
}

// ---- The shoe: a text with one character for each card ----

void CardTable::shuffle()
{
    // Each new card changes places with a random one so far, possibly itself, which mixes the shoe
    // in a single pass. The 52 characters from '0' on are all printable, so the text can be stored
    // as JSON.
    std::string shoe;
    for (int i = 0; i < 52 * _kind.decks; ++i) {
        shoe += char('0' + i % 52);
        std::swap(shoe.back(), shoe[size_t(_game.random(i + 1))]);
    }
    _table["shoe"] = shoe;
}

// Moves the prepared cards into the current game and empties the kept list, so a later prepare()
// affects the next deal.
void CardTable::beginDeal() { _table["hidden"]["prepared"] = std::exchange(_kept["prepared"], Json::object()); }

Json CardTable::draw(const std::string& hand)
{
    if (_table["shoe"].get_ref<std::string&>().empty())
        shuffle();
    // Taken only now, because shuffle() replaces the text.
    auto& shoe = _table["shoe"].get_ref<std::string&>();
    // Card 30, for example, has the number 30 % 13 + 1 = 5 and the suit 30 / 13 = 2, a heart.
    int card = shoe.back() - '0', number = card % 13 + 1;
    shoe.pop_back();
    // A prepared card replaces just the number. The suit still comes from the shoe, which loses a
    // card either way, and once the list is empty, the shoe decides again.
    if (Json& prepared = _table["hidden"]["prepared"]; prepared.contains(hand) && !prepared[hand].empty()) {
        number = prepared[hand][0];
        prepared[hand].erase(0);
    }
    return wire(_kind.card, {{"number", number}, {"suit", kSuits[card / 13]}});
}

} // namespace sample
