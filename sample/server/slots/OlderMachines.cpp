// The features of a few older machines: respins for wilds, and bonus games.

#include "sample/server/handlers/Economy.h"
#include "sample/server/slots/Deal.h"

#include <numeric>

namespace sample {

// Two or more wilds stay in place for a respin.
MACHINE_FEATURE("stickyWilds")
{
    Json wilds = Json::array();
    if (deal.spinCount > 1)
        for (auto& cell : deal.memory.value("wilds", Json::array()))
            deal.put({cell[0], cell[1]}, "W1");
    if (deal.wish == "feature")
        for (int reel : {1, 3})
            deal.put({reel, game.random(deal.machine.rows)}, "W1");
    for (size_t reel = 0; reel < deal.grid.size(); ++reel)
        for (size_t line = 0; line < deal.grid[reel].size(); ++line)
            if (deal.machine.symbols[size_t(deal.grid[reel][line])].isWild)
                wilds.push_back({reel, line});
    deal.memory["wilds"] = wilds;
    deal.respin = deal.spinCount == 1 && wilds.size() >= 2
        && (deal.wish.empty() || deal.wish == "feature" || deal.wish == "respin");
}

// ---- Jacks or better. Cards are numbers from 1: hearts, diamonds, clubs and spades, each from two to ace ----

constexpr int kRounds = 3;

// Replaces the cards that aren't held with cards that aren't in the hand.
static void draw(Game& game, std::vector<int>& cards, const std::vector<int>& held)
{
    std::vector<int> deck(52);
    std::iota(deck.begin(), deck.end(), 1);
    std::erase_if(deck, [&](int card) { return std::ranges::count(cards, card) > 0; });
    cards.resize(5);
    for (int place = 0; place < 5; ++place) {
        if (std::ranges::count(held, place) > 0)
            continue;
        auto next = deck.begin() + game.random(int(deck.size()));
        cards[size_t(place)] = *next;
        deck.erase(next);
    }
}

static Json newHand(Game& game)
{
    std::vector<int> cards;
    draw(game, cards, {});
    return wire("199", {{"cardsIds", cards}, {"finished", false}, {"winAmount", 0}});
}

static void judge(Json& hand, double roundBet)
{
    std::vector<int> cards = hand["cardsIds"], places;
    std::map<int, int> ranks;
    bool isFlush = true;
    for (int card : cards) {
        ++ranks[(card - 1) % 13];
        isFlush = isFlush && (card - 1) / 13 == (cards[0] - 1) / 13;
    }
    int most = 0, lowest = ranks.begin()->first;
    for (auto [rank, count] : ranks)
        most = std::max(most, count);
    bool isWheel = ranks.size() == 5 && ranks.contains(12) && std::prev(ranks.end(), 2)->first == 3;
    bool isStraight = ranks.size() == 5 && (ranks.rbegin()->first - lowest == 4 || isWheel);
    for (int place = 0; place < 5; ++place)
        if (isFlush || isStraight || ranks[(cards[size_t(place)] - 1) % 13] > 1)
            places.push_back(place);
    bool isHighPair = ranks.size() == 4 && (cards[size_t(places[0])] - 1) % 13 >= 9;
    const std::tuple<bool, const char*, double> hands[] = {{isFlush && isStraight && lowest == 8, "RoyalFlush", 8},
        {isFlush && isStraight, "StraightFlush", 1.6}, {most == 4, "Quads", 0.6},
        {ranks.size() == 2, "FullHouse", 0.32}, {isFlush, "Flush", 0.2}, {isStraight, "Straight", 0.16},
        {most == 3, "Trips", 0.12}, {ranks.size() == 3, "TwoPair", 0.08}, {isHighPair, "JacksOrBetter", 0.04}};
    hand["finished"] = true;
    for (auto [holds, name, factor] : hands)
        if (holds)
            return hand.update(
                {{"winningType", name}, {"winningLocations", places}, {"winAmount", std::round(roundBet * factor)}});
}

static bool triggersBonusGame(Game& game, Deal& deal)
{
    bool hasScatter = std::ranges::any_of(
        deal.grid, [&](auto& reel) { return std::ranges::count(reel, deal.machine.symbolNamed("B1")) > 0; });
    deal.rulesOutFeature = hasScatter;
    if (deal.isFreeSpin || isInContest(game) || hasScatter || !deal.brings(game, 0.04))
        return false;
    std::vector<Cell> cells{{0, 1}, {2, 1}, {4, 1}};
    for (auto cell : cells)
        deal.put(cell, "H1");
    deal.features.push_back(wire("110", {{"betLineNumber", -1}, {"symbolLocations", cellsOf(cells)}}));
    return true;
}

MACHINE_FEATURE("pokerBonus")
{
    // Free spins are played before a bonus game that was won with them, so they must not remove it.
    if (!deal.isFreeSpin)
        deal.roomState = wire("102", {{"bonusGame", nullptr}, {"doubleOrNothingGame", nullptr}});
    if (!triggersBonusGame(game, deal))
        return;
    deal.roomState["bonusGame"] = wire("198",
        {{"roundsLeft", kRounds - 1}, {"roundBet", 100 * deal.totalBet}, {"currentHand", newHand(game)},
            {"winAmount", 0}});
    deal.roomState["doubleOrNothingGame"] = wire("192", {{"id", 1 + game.random(1 << 30)}, {"status", "Init"}});
}

static Json& gameIn(Game& game, const Json& request, const char* key)
{
    Json& found = game.player["rooms"][game.machineOfRoom(request.at("roomId")).key]["state"][key];
    if (found.is_null())
        throw Refusal{"No such game is being played."};
    return found;
}

// Refuses a paid spin while a bonus game is waiting, because the spin would replace that game.
SHARE("stake", "bonus games")
{
    if (!answer["isDue"])
        return;
    const Json& state = game.player["rooms"][game.machineOfRoom(request.at("roomId")).key]["state"];
    for (auto* key : {"bonusGame", "luckyBoxGame"})
        if (state.contains(key) && !state[key].is_null())
            throw Refusal{"A bonus game must be played before the next spin."};
}

// Adds the win of a bonus game to that of the spin that has won the game. This must wait until the game ends: a client
// that is restarted in the middle of the game adds all its wins itself.
static void addToSpin(Game& game, const Json& request, double win)
{
    Json& sum = gameIn(game, request, "spinData")["winSoFar"];
    sum = double(sum) + win;
}

PAYING_CALL("jacksOrBetterFacade.deal")
{
    Json& poker = gameIn(game, request, "bonusGame");
    Json& hand = poker["currentHand"];
    if (hand["finished"]) {
        poker["previousHand"] = std::exchange(hand, newHand(game));
        poker["roundsLeft"] = int(poker["roundsLeft"]) - 1;
    } else {
        std::vector<int> cards = hand["cardsIds"];
        draw(game, cards, request.at("heldCards"));
        hand["cardsIds"] = cards;
        judge(hand, poker["roundBet"]);
        game.pay(hand["winAmount"]);
        poker["winAmount"] = double(poker["winAmount"]) + double(hand["winAmount"]);
    }
    Json response = wire("197", {{"game", poker}, {"basicUser", userOf(game)}});
    if (poker["roundsLeft"] == 0 && hand["finished"]) {
        gameIn(game, request, "doubleOrNothingGame")["totalWinAmount"] = poker["winAmount"];
        addToSpin(game, request, poker["winAmount"]);
        poker = nullptr;
    }
    return response;
}

// ---- Lucky boxes: on each level, the player opens one of five boxes, until one is empty ----

constexpr int kBoxLevels = 3, kBoxes = 5;

SCENE("lucky-box", "A script gives NYC2 a game of lucky boxes, and the next spin there wins it")
{
    game.player["modules"]["application"].push_back("lucky-box");
    game.player["luckyBox"] = {{"emptyFromLevel", 0}};
    game.player["prepared"] = Json::array({"feature"});
}

MACHINE_FEATURE("luckyBox")
{
    if (!game.player.contains("luckyBox"))
        return;
    if (!deal.isFreeSpin)
        deal.roomState = wire("92", {{"luckyBoxGame", nullptr}});
    if (triggersBonusGame(game, deal))
        deal.roomState["luckyBoxGame"] =
            wire("202", {{"currentLevelNumber", 1}, {"winAmount", 0}, {"gameOver", false}, {"levels", Json::array()}});
}

PAYING_CALL("luckyBoxFacade.chooseBox")
{
    Json& boxes = gameIn(game, request, "luckyBoxGame");
    int level = boxes["currentLevelNumber"], number = request.at("boxNo");
    if (number < 0 || number >= kBoxes)
        throw Refusal{"There is no such box."};
    // Journeys can set the first level on which boxes are empty. Otherwise, each level has one more empty box than the
    // level before it.
    int emptyFrom = game.player["luckyBox"]["emptyFromLevel"];
    bool isEmpty = emptyFrom ? level >= emptyFrom : game.random(kBoxes) < level - 1;
    double win = isEmpty ? 0 : double(gameIn(game, request, "spinData")["totalBet"]) * level * (5 + game.random(6));
    game.pay(win);
    Json box = wire("201", {{"boxNumber", number}, {"winAmount", win}});
    boxes["levels"].push_back(wire("203", {{"levelNumber", level}, {"chosenBoxes", Json::array({box})}}));
    bool isOver = isEmpty || level == kBoxLevels;
    boxes.update({{"winAmount", double(boxes["winAmount"]) + win}, {"gameOver", isOver},
        {"currentLevelNumber", level + !isOver}});
    Json response = wire("204", {{"luckyBoxGame", boxes}, {"user", userOf(game)}});
    if (isOver) {
        addToSpin(game, request, boxes["winAmount"]);
        boxes = nullptr;
    }
    return response;
}

// ---- Double or nothing ----

static Json& gambleOf(Game& game, const Json& request)
{
    Json& gamble = gameIn(game, request, "doubleOrNothingGame");
    if (gamble["id"] != request.at("gameId") || gamble.value("totalWinAmount", 0.) <= 0
        || gamble["status"] == "UserEnded")
        throw Refusal{"This game is over."};
    return gamble;
}

PAYING_CALL("doubleOrNothingFacade.gamble")
{
    Json& gamble = gambleOf(game, request);
    double stake = gamble["totalWinAmount"];
    int card = 1 + game.random(52);
    bool wins = (card <= 26) == request.at("userChoseOptionA");
    game.pay(wins ? stake : -stake);
    addToSpin(game, request, wins ? stake : -stake);
    gamble.update(
        {{"playingCard", card}, {"totalWinAmount", wins ? 2 * stake : 0}, {"status", wins ? "Playing" : "UserBusted"}});
    return wire("193", {{"game", gamble}, {"basicUser", userOf(game)}});
}

CALL("doubleOrNothingFacade.endGame")
{
    Json& gamble = gambleOf(game, request);
    gamble["status"] = "UserEnded";
    return wire("193", {{"game", gamble}, {"basicUser", userOf(game)}});
}

} // namespace sample
