// Video poker with a fair deck: Jacks or Better, with one hand and with ten hands, and Deuces Wild.

#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/Tables.h"

#include <numeric>

namespace sample {
namespace {

// Runs video poker games whose state is kept on the server between calls, one saved deal for each
// room. The same call first takes the bet and deals, then draws: drawRoundsLeft in the saved deal
// decides which step comes next. Each hand becomes a Shape, which is tested against the room's pay
// table from the top, and the first match is the win. Hands are rated after each step, but coins
// are paid only in drawAndPay.
const std::vector<std::string> kRanks{
    "Two", "Three", "Four", "Five", "Six", "Seven", "Eight", "Nine", "Ten", "Jack", "Queen", "King", "Ace"};
const std::vector<std::string> kSuits{"Diamonds", "Clubs", "Hearts", "Spades"};
// These ranks are positions in kRanks, so the two lists must change together.
constexpr int kTwo = 0, kTen = 8, kJack = 9, kAce = 12, kHandSize = 5;

// A card is its rank times four, plus its suit.
using Cards = std::vector<int>;
// Card 42 is rank 10 and suit 2, the Queen of Hearts.
int rankOf(int card) { return card / 4; }
int suitOf(int card) { return card % 4; }

// The winning hands from best to worst. Each pays this many times the bet on the hand.
using Pays = std::vector<std::pair<std::string, int>>;
// The order matters beyond the pay, because handOf stops at the first match and several tests in
// Shape::is also accept better hands.
const Pays kJacksPays{{"RoyalFlush", 800}, {"StraightFlush", 50}, {"FourOfAKind", 25}, {"FullHouse", 9}, {"Flush", 6},
    {"Straight", 4}, {"ThreeOfAKind", 3}, {"TwoPair", 2}, {"JacksOrBetter", 1}};
const Pays kDeucesPays{{"RoyalFlush", 800}, {"FourDeuces", 200}, {"WildRoyalFlush", 25}, {"FiveOfAKind", 15},
    {"StraightFlush", 9}, {"FourOfAKind", 4}, {"FullHouse", 4}, {"Flush", 3}, {"Straight", 2}, {"ThreeOfAKind", 1}};

struct PokerRoom {
    int id;
    const char *name, *title;
    int hands;
    bool areTwosWild;

    const Pays& pays() const { return areTwosWild ? kDeucesPays : kJacksPays; }
};
// The client names a room by its id, while the player's saved deals are stored under its name.
const PokerRoom kRooms[] = {{711, "Jacks", "Jacks or Better", 1, false}, {712, "Deuces", "Deuces Wild", 1, true},
    {713, "Jacks10", "Ten Hands", 10, false}};
const std::vector<double> kBets{500, 1000, 2500, 5000, 10'000, 25'000, 50'000, 100'000};

const PokerRoom& roomOf(const Json& request)
{
    for (auto& room : kRooms)
        if (request["roomId"] == room.id)
            return room;
    throw Refusal{"There is no such room."};
}

// ---- What a hand is worth ----

struct Shape {
    // Wild cards are only counted in wilds. The other three fields describe the remaining cards,
    // so a hand with two wilds has three ranks and three suits.
    int wilds = 0, counts[13] = {};
    std::vector<int> ranks, suits;

    Shape(const Cards& cards, bool areTwosWild)
    {
        for (int card : cards)
            if (areTwosWild && rankOf(card) == kTwo) {
                wilds++;
            } else {
                counts[rankOf(card)]++;
                ranks.push_back(rankOf(card));
                suits.push_back(suitOf(card));
            }
        // isStraight and positionsOfWin take the lowest and highest rank from the ends of this
        // list.
        std::ranges::sort(ranks);
    }
    int most() const { return std::ranges::max(counts); }
    int kinds() const { return 13 - int(std::ranges::count(counts, 0)); }
    // Needs at least one card that isn't wild. A hand from one deck has one, since there are only
    // four twos.
    bool isFlush() const { return std::ranges::count(suits, suits[0]) == std::ssize(suits); }
    // Different ranks that span fewer than five places form a straight, as wilds fill the gaps. An
    // ace also counts as low if the next highest card is a Five or lower: Three, Five and Ace with
    // two wilds make Ace to Five. The size is checked before the second last rank is read, because
    // four wilds leave a single card.
    bool isStraight() const
    {
        bool hasLowAce = ranks.back() == kAce && ranks.size() > 1 && ranks.end()[-2] < kHandSize - 1;
        return most() == 1 && (ranks.back() - ranks.front() < kHandSize || hasLowAce);
    }
    // Many tests hold only once the better hands are ruled out. Four of a kind also has two kinds,
    // like a full house, and three of a kind has three, like two pairs. WildRoyalFlush doesn't ask
    // for a wild, because a natural royal flush is matched earlier. A payoff without an entry here
    // makes at() throw.
    bool is(const std::string& payoff) const
    {
        bool isRoyal = isFlush() && isStraight() && ranks.front() >= kTen;
        const std::map<std::string, bool> all{{"RoyalFlush", isRoyal && wilds == 0}, {"FourDeuces", wilds == 4},
            {"WildRoyalFlush", isRoyal}, {"FiveOfAKind", most() + wilds == 5},
            {"StraightFlush", isFlush() && isStraight()}, {"FourOfAKind", most() + wilds == 4},
            {"FullHouse", kinds() == 2}, {"Flush", isFlush()}, {"Straight", isStraight()},
            {"ThreeOfAKind", most() + wilds == 3}, {"TwoPair", kinds() == 3},
            {"JacksOrBetter", std::ranges::count(std::span(counts).subspan(kJack), 2) > 0}};
        return all.at(payoff);
    }
};

// Finds the cards that make up the win. Two wilds with King, Seven and Four are three of a kind:
// both wilds and the King are listed. Straights, flushes and full houses list all five cards.
Json positionsOfWin(const Cards& cards, const Shape& shape, const std::string& payoff)
{
    bool isOfAKind = payoff.ends_with("OfAKind") || payoff == "TwoPair" || payoff == "JacksOrBetter";
    // With wild cards, a single card can be the basis of three of a kind. Then the highest card counts.
    int single = shape.most() == 1 ? shape.ranks.back() : -1;
    Json positions = Json::array();
    for (int i = 0; i < kHandSize; ++i) {
        int rank = rankOf(cards[size_t(i)]), count = shape.counts[rank];
        // A count of 0 can only belong to a wild two, which is part of any win.
        if (count == 0 || (isOfAKind ? count > 1 || rank == single : payoff != "FourDeuces"))
            positions.push_back(i);
    }
    return positions;
}

// Rates the cards and adds winData only if they win. The bet is the total for the game, so each of
// ten hands plays for a tenth: a bet of 2500 pays 250 for a pair of Queens.
Json handOf(const PokerRoom& room, const Cards& cards, double bet)
{
    Json hand = wire("E2MK");
    for (int card : cards)
        hand["cards"].push_back(
            wire("wTzY", {{"rank", kRanks[size_t(rankOf(card))]}, {"suit", kSuits[size_t(suitOf(card))]}}));
    Shape shape(cards, room.areTwosWild);
    for (auto& [payoff, multiplier] : room.pays())
        if (shape.is(payoff)) {
            hand["winData"] = wire("X8pA",
                {{"payoff", payoff}, {"winAmount", multiplier * bet / room.hands},
                    {"cardIndices", positionsOfWin(cards, shape, payoff)}});
            break;
        }
    return hand;
}

// ---- Dealing ----

// Draws five cards that aren't in `gone`.
Cards draw(Game& game, const Cards& gone)
{
    Cards deck(52), drawn;
    std::iota(deck.begin(), deck.end(), 0);
    std::erase_if(deck, [&](int card) { return std::ranges::count(gone, card) > 0; });
    while (drawn.size() < kHandSize) {
        auto taken = deck.begin() + game.random(int(deck.size()));
        drawn.push_back(*taken);
        // Taking the card out of the deck keeps it from being drawn twice.
        deck.erase(taken);
    }
    return drawn;
}

// The reverse of what handOf writes: Queen and Hearts become 4 * 10 + 2 = 42. It also reads hands
// sent by the client, so unknown names and a wrong number of cards are refused.
Cards cardsOf(const Json& hand)
{
    auto find = [](const std::vector<std::string>& names, const Json& name) {
        auto found = std::ranges::find(names, name.get<std::string>());
        if (found == names.end())
            throw Refusal{"There is no such card."};
        return int(found - names.begin());
    };
    Cards cards;
    for (auto& card : hand.at("cards"))
        cards.push_back(4 * find(kRanks, card.at("rank")) + find(kSuits, card.at("suit")));
    if (cards.size() != kHandSize)
        throw Refusal{"A hand has five cards."};
    return cards;
}

Json dealData(Json hands, int drawsLeft, double bet)
{
    return wire("a1Ms", {{"hands", hands}, {"drawRoundsLeft", drawsLeft}, {"totalBets", bet}});
}

Json deal(Game& game, const PokerRoom& room, const Json& request)
{
    double bet = request["totalBet"];
    // The bet is checked before anything is charged or scored.
    if (std::ranges::count(kBets, bet) == 0)
        throw Refusal{"This room doesn't accept this bet."};
    game.charge(bet);
    addScore(game, std::ceil(bet / 10) * xpFactor(game));
    // A hand chosen by the client is used only if the player is marked as a test player; otherwise
    // the cards are random.
    bool isHooked = request.contains("hookedHand") && game.player["testPlayer"] == true;
    Cards cards = isHooked ? cardsOf(request["hookedHand"]) : draw(game, {});
    return dealData(Json::array({handOf(room, cards, bet)}), game.player["videoPoker"].value("draws", 1), bet);
}

// Replaces the cards that aren't held, in a game with several draws. Before the last draw, there is only one hand.
Json drawAgain(Game& game, const PokerRoom& room, const Json& dealt, const Json& held)
{
    const Cards before = cardsOf(dealt["hands"][0]);
    // Draws five new cards and then puts the held ones back in their places. The whole old hand is
    // left out of the deck, so a discarded card can't return in this draw. A position outside the
    // hand makes at() throw.
    Cards cards = draw(game, before);
    for (size_t position : held)
        cards.at(position) = before.at(position);
    return dealData(
        Json::array({handOf(room, cards, dealt["totalBets"])}), int(dealt["drawRoundsLeft"]) - 1, dealt["totalBets"]);
}

// Performs the last draw. Each hand has its own deck, without the five cards that were dealt first.
Json drawAndPay(Game& game, const PokerRoom& room, const Json& dealt, const Json& held)
{
    double bet = dealt["totalBets"];
    const Cards first = cardsOf(dealt["hands"][0]);
    Json hands = Json::array();
    for (int i = 0; i < room.hands; ++i) {
        Cards cards = draw(game, first);
        for (size_t position : held)
            cards.at(position) = first.at(position);
        hands.push_back(handOf(room, cards, bet));
        // A losing hand has no winData, so the default of 0 is paid.
        game.pay(hands.back().value("/winData/winAmount"_json_pointer, 0.));
    }
    return dealData(hands, 0, bet);
}

} // namespace

SHARE("tableRooms", "video poker")
{
    for (auto& room : kRooms)
        answer.push_back(tableRoom("6ary", room.id, room.name, room.title, "VideoPoker"));
}

// Each room remembers its latest game. "draws" is the number of draws in a game, if it isn't 1.
SHARE("newPlayer", "video poker")
{
    // With no draws left, the first call of videoPokerFacade.deal starts a new game.
    for (auto& room : kRooms)
        answer["videoPoker"][room.name] = dealData(Json::array(), 0, 0);
}

CALL("videoPokerFacade.loginToRoom")
{
    auto& room = roomOf(request);
    Json payTable = Json::array();
    for (auto& [payoff, multiplier] : room.pays())
        payTable.push_back(wire("BpM5", {{"payoff", payoff}, {"multiplier", multiplier}}));
    // Sends the saved deal too, so a game that still waits for its draw can go on after a new
    // login.
    return wire("Lkcm",
        {{"requestTime", request["time"]}, {"dealData", game.player["videoPoker"][room.name]},
            {"resultHandCount", room.hands}, {"betAmounts", kBets}, {"payTableEntries", payTable},
            {"user", userOf(game)}});
}

PAYING_CALL("videoPokerFacade.deal")
{
    auto& room = roomOf(request);
    // The cards and the bet of a draw come from this saved deal; the request only says which
    // positions are held. The new state is stored after the step succeeds, so a refusal leaves the
    // saved deal as it was.
    const Json before = game.player["videoPoker"][room.name];
    Json now = before["drawRoundsLeft"] == 0 ? deal(game, room, request)
        : before["drawRoundsLeft"] == 1      ? drawAndPay(game, room, before, request["heldCardIndices"])
                                             : drawAgain(game, room, before, request["heldCardIndices"]);
    game.player["videoPoker"][room.name] = now;
    return wire("ekfW", {{"dealData", now}, {"user", userOf(game)}});
}

SCENE("poker-draws", "In each video poker room, a good hand waits for the draw")
{
    auto card = [](int rank, int suit) { return 4 * rank + suit; };
    // Two Queens, a Jack, an Ace and a Two: a paying pair in the Jacks rooms, and three of a kind
    // where the Two is wild. One draw is left, so the next call draws without charging a bet.
    const Cards pairOfQueens{card(10, 2), card(kJack, 2), card(10, 3), card(kAce, 2), card(kTwo, 1)};
    for (auto& room : kRooms)
        game.player["videoPoker"][room.name] = dealData(Json::array({handOf(room, pairOfQueens, 2500)}), 1, 2500);
}

} // namespace sample
