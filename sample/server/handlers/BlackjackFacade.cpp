// Blackjack with six decks. A blackjack pays 3 to 2, and insurance pays 2 to 1. The dealer checks for a blackjack
// before the players' turns, and stands on every 17. Players can double on any two cards and split a pair once. Split
// aces get one card each.

#include "sample/server/cards/CardTable.h"
#include "sample/server/handlers/Tables.h"

namespace sample {

// Plays blackjack on top of CardTable, with a new BlackjackDealer for each call and the lasting
// state in the table's data. After the bets, deal gives out the cards. An ace on the dealer's side
// opens the insurance phase, and otherwise peek follows at once. Peek either ends the game, if the
// dealer has a blackjack, or starts the turns. Each move ends in passTurn, which finds the next
// hand to play or calls complete, where the dealer draws and all seats are settled.
constexpr CardTable::Kind kBlackjack{
    "blackjack", "###BLACKJACK-PLAYER-NOT-IN-GAME###", 721, 6, "mRhs", "YgN8", "3P5A", "KsFL", "LKEs", "E3G1", "e4rV"};
// kCardTime is the time that the client takes to deal a card. kGrace is how long the dealer waits for the client's
// request to stand after the player's time is up.
constexpr double kCardTime = 300, kGrace = 2 * kSecond, kInsuranceTime = 10 * kSecond;

// An ace is worth 1 here. BlackjackTotal adds the other 10 where they fit.
static int worthOf(const Json& card) { return std::min(int(card["number"]), 10); }

// The total of a hand, with one ace counted as 11 if that doesn't exceed 21. An ace and a 6 make a
// soft 17. With another 10 the sum is already 17, so the ace stays at 1 and the hand is no longer
// soft.
struct BlackjackTotal {
    explicit BlackjackTotal(const Json& hand)
    {
        bool hasAce = false;
        for (const Json& card : hand["cards"]) {
            points += worthOf(card);
            hasAce |= card["number"] == 1;
        }
        isSoft = hasAce && points <= 11;
        points += isSoft ? 10 : 0;
    }
    int points = 0;
    bool isSoft;
};

static int pointsOf(const Json& hand) { return BlackjackTotal(hand).points; }
// A 21 of three or more cards isn't a blackjack.
static bool isNatural(const Json& hand) { return hand["cards"].size() == 2 && pointsOf(hand) == 21; }
static Json newHand()
{
    return wire("2m9I", {{"cards", Json::array()}, {"handState", "Playing"}, {"wasDoubled", false}});
}

// Returns the hand with which this seat can play, or null if there is none.
static Json* activeHandOf(Json& seat)
{
    // The first hand comes before the second, so after a split it is played to its end first.
    for (auto* key : {"hand1", "hand2"})
        if (seat.contains(key) && seat[key]["handState"] == "Playing")
            return &seat[key];
    return nullptr;
}

class BlackjackDealer : public CardTable {
public:
    enum Move { Hit, Stand, Double, Split };

    explicit BlackjackDealer(Game& game) : CardTable(game, kBlackjack) {}

    Json setBet(const Json& request)
    {
        bool isOn = attend(request) && is("PlacingBets");
        // Only the difference to the earlier bet is charged, and lowering the bet returns coins. A
        // bet of 0 is allowed and takes the seat out of the next deal.
        double bet = request.at("gameBet"), more = bet - double(ownSeat()["betAmount"]);
        if (bet < 0 || bet > maxBet())
            throw Refusal{"This bet is outside the limits of the table."};
        const char* status = !isOn   ? "RejectedBetsTimeOver"
            : !takeRevision(request) ? "RejectedOldActionRevision"
            : more > _game.balance() ? "RejectedInsufficientFunds"
                                     : nullptr;
        if (!status) {
            pay(ownSeat(), -more);
            ownSeat()["betAmount"] = bet;
            changed();
            // If the betting ends with this request, the cards are dealt right away and the answer
            // already shows them.
            if (advanceBetting(request.at("completeBets")))
                deal();
        }
        return answer("qWbF", request, {{"betStatus", status ? status : "Succeed"}});
    }

    Json insure(const Json& request)
    {
        // A seat has "hand1" only if it had a bet when the cards were dealt. Without a hand there
        // is nothing to insure.
        bool isOn = attend(request) && is("PlayingInsurance") && ownSeat().contains("hand1");
        // The conditions are tested in this order and the last one acts: takeInsurance charges the
        // price. It is reached only for a timely, current request that wants insurance, so nothing
        // is charged for a rejected one.
        const char* status = !isOn                                      ? "RejectedNotAValidMove"
            : !takeRevision(request)                                    ? "RejectedOldActionRevision"
            : request.at("wantsInsurance") && !takeInsurance(ownSeat()) ? "RejectedInsufficientFunds"
                                                                        : nullptr;
        if (!status) {
            // Both answers, yes and no, end the insurance phase.
            pause(kSecond);
            peek();
        }
        return answer("nUES", request, {{"status", status ? status : "Succeed"}});
    }

    Json move(const Json& request, Move move)
    {
        bool isOn = attend(request) && is("Playing") && present()["currentPlayerIdTurn"] == ownSeat()["userId"];
        const char* status = !isOn   ? "RejectedNotPlayerTurn"
            : !takeRevision(request) ? "RejectedOldActionRevision"
                                     : objection(ownSeat(), move);
        if (!status)
            play(ownSeat(), move);
        return answer("YO1W", request, {{"status", status ? status : "Succeed"}});
    }

private:
    void clearSeat(Json& seat) override
    {
        seat.update({{"betAmount", 0}, {"insuranceRequested", false}});
        // The hands must be removed and not just emptied, because other methods take their
        // presence as the sign that the seat plays, or that it was split.
        seat.erase("hand1");
        seat.erase("hand2");
    }

    void placeGuestsBet(Json& guest) override
    {
        guest["betAmount"] = randomBet();
        pay(guest, -double(guest["betAmount"]));
    }

    void addLike(const Json& from, const Json& to) override
    {
        present()["events"].push_back(wire("oWxP",
            {{"time", _game.now()}, {"name", "Like"}, {"data", {{"sourceUserId", from}, {"targetUserId", to}}}}));
    }

    void advance() override
    {
        if (advanceBetting(false))
            deal();
        else if (is("PlayingInsurance") && _game.now() >= present()["insuranceEndTime"])
            peek();
        else if (is("Playing") && (isOwn(*activeSeat()) ? isOutOfTime() : isDue()))
            playForActiveSeat();
    }

    void settleForLeaving() override
    {
        // Before the deal the bet is simply returned. Later it is at stake, so the game is played
        // to its end: the player's hands stand, and the guests choose their moves as usual.
        if (is("Pending") || is("PlacingBets"))
            return pay(ownSeat(), ownSeat()["betAmount"]);
        if (is("PlayingInsurance"))
            peek();
        while (is("Playing"))
            playForActiveSeat();
    }

    // ---- The deal ----

    void deal()
    {
        beginDeal();
        // Starts at 1 to count the dealer's own hand.
        int hands = 1;
        for (Json& seat : present()["players"])
            if (seat["betAmount"] > 0) {
                seat["hand1"] = newHand();
                hit(seat, seat["hand1"]);
                // If the second card makes 21, hit sets the hand to "Stand", so a blackjack never
                // gets a turn.
                hit(seat, seat["hand1"]);
                ++hands;
            }
        Json& dealer = present()["dealerHand"] = newHand();
        dealer["cards"].push_back(draw("dealer"));
        // The second card stays out of the dealer's visible hand until complete adds it.
        _table["hidden"]["holeCard"] = draw("dealer");
        // Gives the client time to deal two cards to each hand. With two seats and the dealer,
        // that is 2 * 3 * 300 + 600 = 2400.
        pause(2 * hands * kCardTime + 600);
        if (dealer["cards"][0]["number"] != 1)
            return peek();

        for (Json& seat : present()["players"])
            if (!isOwn(seat) && _game.happens(0.25))
                takeInsurance(seat);
        // The time counts from the end of the dealing. If the player has no hand, nobody needs to
        // be asked, so one second is enough.
        present()["insuranceEndTime"] =
            double(_table["due"]) + (ownSeat().contains("hand1") ? kInsuranceTime : kSecond);
        setStatus("PlayingInsurance");
    }

    bool takeInsurance(Json& seat)
    {
        // Insurance costs half the bet, on top of it.
        double price = double(seat["betAmount"]) / 2;
        if (price > balanceOf(seat))
            return false;
        pay(seat, -price);
        seat["insuranceRequested"] = true;
        return true;
    }

    void peek()
    {
        // This must be a copy. With a reference, the check would reveal the hole card to the
        // client, and complete would add it a second time.
        Json dealer = present()["dealerHand"];
        dealer["cards"].push_back(_table["hidden"]["holeCard"]);
        if (isNatural(dealer))
            return complete();
        setStatus("Playing");
        passTurn();
    }

    // ---- Moves ----

    Json* activeSeat()
    {
        for (Json& seat : present()["players"])
            if (activeHandOf(seat))
                return &seat;
        return nullptr;
    }

    bool isOutOfTime() { return _game.now() >= double(present()["playerActionEndTime"]) + kGrace; }

    void passTurn()
    {
        Json* seat = activeSeat();
        if (!seat)
            return complete();
        present()["currentPlayerIdTurn"] = (*seat)["userId"];
        // The time for a move starts when the client has finished showing the last cards, not
        // while it still deals them.
        present()["playerActionEndTime"] = std::max(_game.now(), double(_table["due"])) + kMoveTime;
        changed();
    }

    // Returns why the move isn't allowed, or null if it is.
    const char* objection(const Json& seat, Move move) const
    {
        if (move == Hit || move == Stand)
            return nullptr;
        const Json& cards = seat["hand1"]["cards"];
        // Doubling and splitting are possible only on the first two cards and not after a split. A
        // split needs equal numbers, so a king and a queen can't be split, though both are worth
        // 10.
        if (seat.contains("hand2") || cards.size() != 2 || (move == Split && cards[0]["number"] != cards[1]["number"]))
            return "RejectedNotAValidMove";
        // Both moves cost a second full bet.
        return seat["betAmount"] > balanceOf(seat) ? "RejectedInsufficientFunds" : nullptr;
    }

    void hit(const Json& seat, Json& hand, bool isLast = false)
    {
        // Only the player's own seat draws under the name "player", so cards prepared for the
        // player don't go to guests.
        hand["cards"].push_back(draw(isOwn(seat) ? "player" : ""));
        int points = pointsOf(hand);
        // A hand with 21 points stands by itself. "isLast" ends a hand that gets just one more
        // card, after doubling or splitting aces.
        hand["handState"] = points > 21 ? "Busted" : points == 21 || isLast ? "Stand" : "Playing";
    }

    void play(Json& seat, Move move)
    {
        Json& hand = *activeHandOf(seat);
        // The caller must have made sure with objection that the seat can pay this.
        if (move == Double || move == Split)
            pay(seat, -double(seat["betAmount"]));
        if (move == Stand) {
            hand["handState"] = "Stand";
        } else if (move == Split) {
            Json& second = seat["hand2"] = newHand();
            second["cards"].push_back(hand["cards"][1]);
            // The second card has moved to the new hand, so each hand starts with one card and
            // gets another below. For aces that card is the last.
            hand["cards"].erase(1);
            for (Json* half : {&hand, &second})
                hit(seat, *half, hand["cards"][0]["number"] == 1);
        } else {
            hand["wasDoubled"] = move == Double;
            hit(seat, hand, move == Double);
        }
        pause(move == Split ? 1800 : move == Stand ? 600 : 900);
        // If this hand, or the other one of a split, can still be played, the turn stays with the
        // seat and its time starts again.
        passTurn();
    }

    // Chooses a guest's move, roughly by the basic strategy for blackjack.
    Move choiceOf(Json& seat)
    {
        const Json& hand = *activeHandOf(seat);
        BlackjackTotal total(hand);
        int upCard = worthOf(present()["dealerHand"]["cards"][0]), first = worthOf(hand["cards"][0]);
        bool isDealerWeak = upCard >= 2 && upCard <= 6;
        // Aces and eights are always split if possible. Other pairs are split only against a weak
        // card, except fives, which make a good 10 to double, and tens, which already make 20.
        if (!objection(seat, Split) && (first == 1 || first == 8 || (isDealerWeak && first != 5 && first != 10)))
            return Split;
        // Doubles with 10 or 11 points only if the dealer's card is worth less: 10 against a 9,
        // but not against a 10. An ace counts as 1 here and must be ruled out separately.
        if (!objection(seat, Double) && (total.points == 10 || total.points == 11) && upCard > 1
            && upCard < total.points)
            return Double;
        // A soft hand can't bust with one card, so it hits up to 17. A hard hand stands from 12
        // against a weak card and otherwise from 17.
        return total.points < (total.isSoft ? 18 : isDealerWeak ? 12 : 17) ? Hit : Stand;
    }

    void playForActiveSeat()
    {
        Json& seat = *activeSeat();
        // The player's own seat gets here only when its time is up or the player leaves, so it
        // stands.
        play(seat, isOwn(seat) ? Stand : choiceOf(seat));
    }

    // ---- The end ----

    void complete()
    {
        Json& dealer = present()["dealerHand"];
        dealer["cards"].push_back(_table["hidden"]["holeCard"]);
        bool isContested = false;
        for (Json& seat : present()["players"])
            for (auto* key : {"hand1", "hand2"})
                isContested |= seat.contains(key) && pointsOf(seat[key]) <= 21 && !hasBlackjack(seat);
        while (isContested && pointsOf(dealer) < 17)
            dealer["cards"].push_back(draw("dealer"));
        dealer["handState"] = pointsOf(dealer) > 21 ? "Busted" : "Stand";

        present().update({{"results", Json::array()}, {"currentPlayerIdTurn", 0}});
        for (Json& seat : present()["players"])
            settle(seat, dealer);
        setStatus("Completed");
    }

    // After a split, an ace with a ten is an ordinary 21 and doesn't pay 3 to 2.
    static bool hasBlackjack(const Json& seat) { return !seat.contains("hand2") && isNatural(seat["hand1"]); }

    // Returns what is paid back for each coin of the bet.
    static double oddsOf(const Json& seat, const Json& hand, const Json& dealer)
    {
        int own = pointsOf(hand), dealers = pointsOf(dealer);
        // The odds include the bet: 2.5 returns 250 for a bet of 100. Two blackjacks are a tie.
        if (hasBlackjack(seat))
            return isNatural(dealer) ? 1 : 2.5;
        // This comes before the comparison of totals, so a busted hand loses even if the dealer
        // busts too, and a blackjack of the dealer beats a 21 of three cards.
        if (own > 21 || isNatural(dealer))
            return 0;
        return dealers > 21 || own > dealers ? 2 : own == dealers ? 1 : 0;
    }

    void settle(Json& seat, const Json& dealer)
    {
        double bet = seat["betAmount"], stakes = seat["insuranceRequested"] ? bet / 2 : 0;
        // Insurance returns its price and twice as much. With a bet of 100 and insurance of 50, a
        // blackjack of the dealer pays 150, which makes up for the lost bet.
        double win = isNatural(dealer) ? 3 * stakes : 0;
        Json results;
        for (auto* key : {"hand1", "hand2"}) {
            if (!seat.contains(key))
                continue;
            Json& hand = seat[key];
            // A doubled hand has twice the bet at stake. After a split, each hand has the full
            // bet.
            double stake = hand["wasDoubled"] ? 2 * bet : bet, odds = oddsOf(seat, hand, dealer);
            bool isBusted = pointsOf(hand) > 21;
            hand.update({{"handState", isBusted ? "Busted" : "Stand"}, {"winAmount", stake * odds}});
            results.push_back(wire("Fzpd",
                {{"seatNumber", seat["seatNumber"]}, {"hand", results.size()}, {"winAmount", stake * odds},
                    {"resultType",
                        isBusted        ? "Busted"
                            : odds > 1  ? "Win"
                            : odds == 1 ? "Tie"
                                        : "Lose"}}));
            stakes += stake;
            win += stake * odds;
        }
        seat["winAmount"] = win;
        pay(seat, win);
        // The stakes include the insurance and all bets of the seat. For a seat that didn't play
        // they are 0.
        reward(seat, stakes);
        // The results wait until now, so that they show the balance and the score after the
        // payment and the reward.
        for (Json& result : results) {
            result.update({{"balance", balanceOf(seat)}, {"xpScore", seat["user"].value("score", 0.)}});
            present()["results"].push_back(result);
        }
    }
};

SHARE("newPlayer", "blackjack") { answer["blackjack"] = newCardPlayer(); }
// If the player closed the game at the table, the seat is given up at the next login.
SHARE("login", "0 blackjack") { BlackjackDealer(game).leave(); }

SHARE("tableRooms", "1 blackjack")
{
    answer.push_back(tableRoom("jeC7", kBlackjack.roomId, "Nevada", "Blackjack", "Blackjack",
        {{"betLevels", CardTable::betLevels(kBlackjack)}}));
}

// A login may leave out the level and then passes 0, while changing the level requires one.
PAYING_CALL("blackjackFacade.loginToRoom") { return BlackjackDealer(game).login(request.value("betLevelId", 0.)); }
PAYING_CALL("blackjackFacade.changeBetLevel") { return BlackjackDealer(game).login(request.at("betLevelId")); }
PAYING_CALL("blackjackFacade.requestGameData") { return BlackjackDealer(game).poll(request); }
PAYING_CALL("blackjackFacade.setGameBetAmount") { return BlackjackDealer(game).setBet(request); }
PAYING_CALL("blackjackFacade.replyInsurance") { return BlackjackDealer(game).insure(request); }
PAYING_CALL("blackjackFacade.requestHit") { return BlackjackDealer(game).move(request, BlackjackDealer::Hit); }
PAYING_CALL("blackjackFacade.requestStand") { return BlackjackDealer(game).move(request, BlackjackDealer::Stand); }
PAYING_CALL("blackjackFacade.requestDoubleHit") { return BlackjackDealer(game).move(request, BlackjackDealer::Double); }
PAYING_CALL("blackjackFacade.requestSplit") { return BlackjackDealer(game).move(request, BlackjackDealer::Split); }
PAYING_CALL("blackjackFacade.sendLike") { return BlackjackDealer(game).like(request); }
PAYING_CALL("blackjackFacade.ackGame") { return BlackjackDealer(game).ack(request); }

PAYING_CALL("blackjackFacade.leaveGame") { return BlackjackDealer(game).leaveGame(request); }

PAYING_CALL("blackjackFacade.prepareCards")
{
    const Json& wish = request.at("object");
    // The target 0 means the dealer, and any other value means the player.
    BlackjackDealer(game).prepare(wish.at("target") == 0 ? "dealer" : "player", wish.at("cards"));
    return nullptr;
}

SCENE("blackjack", "The first hand of blackjack, on the casino's page, is a pair of eights against an ace")
{
    // The ace brings up the insurance, and the 6 behind it makes a soft 17, on which the dealer
    // stands. After a split, the eights get the 3 and a 10, which makes 11 and 18. A hit on the
    // first hand then gives 21, so both hands win.
    game.player["blackjack"]["prepared"] = {{"player", {8, 8, 3, 10, 10}}, {"dealer", {1, 6}}};
}

} // namespace sample
