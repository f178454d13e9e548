// Baccarat with eight decks and the usual rules for the third card.

#include "sample/server/cards/CardTable.h"
#include "sample/server/handlers/Tables.h"

namespace sample {

// Plays baccarat on top of CardTable. Each call creates a BaccaratDealer for the game and runs one
// request through it, so whatever must last is kept in the table's data and not in the object.
// While the status is "PlacingBets", setBets replaces the player's bets. When advanceBetting
// reports that the betting is over, deal draws both hands, and complete finds the winning groups
// and settles every seat in the same step.
constexpr CardTable::Kind kBaccarat{
    "baccarat", "###BACCARAT-PLAYER-NOT-IN-GAME###", 722, 8, "bbXt", "25QC", "C1UZ", "koeW", "T9zj", "sn3q", "1b7c"};

// What a winning bet of 100 coins pays back.
static const std::map<std::string, double> kPays{
    {"Player", 200}, {"Banker", 195}, {"Tie", 900}, {"PlayerPair", 1200}, {"BankerPair", 1200}};

// Tens and face cards count 10, which the remainder turns into 0. A king and a 3 make 13, so 3
// points.
static int baccaratPoints(const Json& cards)
{
    int points = 0;
    for (const Json& card : cards)
        points += std::min(int(card["number"]), 10);
    return points % 10;
}

// `third` is the value of the Player's third card, or -1 if the Player has stood.
static bool doesBankerDraw(int points, int third)
{
    if (third < 0)
        return points <= 5;
    // For 4 to 6 points, the lowest third card on which the Banker draws is 2 * points - 6: 2 to 7
    // with 4 points, 4 to 7 with 5, and 6 or 7 with 6. With 7 points the Banker always stands.
    return points <= 2 || (points == 3 && third != 8)
        || (points <= 6 && points >= 4 && third >= 2 * points - 6 && third <= 7);
}

static double totalOf(const Json& bets)
{
    double total = 0;
    for (const Json& bet : bets)
        total += double(bet["betAmount"]);
    return total;
}

static Json betOn(const Json& group, double amount)
{
    return wire("ns1J", {{"betGroup", group}, {"betAmount", amount}, {"winAmount", 0}});
}

class BaccaratDealer : public CardTable {
public:
    explicit BaccaratDealer(Game& game) : CardTable(game, kBaccarat) {}

    Json setBets(const Json& request)
    {
        bool isOn = attend(request) && is("PlacingBets");
        Json bets = Json::array();
        // The whole list is checked before the seat's bets or the balance change, so a refused
        // request leaves both as they were. Amounts of zero or less are refused too.
        for (const Json& bet : request.at("bets")) {
            if (!kPays.contains(bet.at("betGroup")) || !(bet.at("betAmount") > 0))
                throw Refusal{"There is no such bet."};
            bets.push_back(betOn(bet["betGroup"], bet["betAmount"]));
        }
        if (totalOf(bets) > maxBet())
            throw Refusal{"These bets are above the limit of the table."};
        // The request holds the complete new list of bets, so only the difference is charged.
        // Going from 300 to 500 coins costs 200, and going back to 300 returns 200, because "more"
        // is then negative.
        double more = totalOf(bets) - totalOf(ownSeat()["bets"]);
        const char* status = !isOn   ? "RejectedBetsTimeOver"
            : !takeRevision(request) ? "RejectedOldBetRevision"
            : more > _game.balance() ? "RejectedInsufficientFunds"
                                     : nullptr;
        if (!status) {
            pay(ownSeat(), -more);
            ownSeat()["bets"] = bets;
            changed();
        }
        return answer("JzFJ", request, {{"betStatus", status ? status : "Succeed"}});
    }

private:
    void clearSeat(Json& seat) override { seat["bets"] = Json::array(); }
    // The cards are dealt and settled in one step, so there is never a half-played hand to finish
    // here, and the bets simply go back.
    void settleForLeaving() override { pay(ownSeat(), totalOf(ownSeat()["bets"])); }

    void placeGuestsBet(Json& guest) override
    {
        const char* sideBets[] = {"Tie", "PlayerPair", "BankerPair"};
        guest["bets"].push_back(betOn(_game.happens(0.55) ? "Banker" : "Player", randomBet()));
        // The smaller of two random bets keeps the side bets mostly below the main ones.
        if (_game.happens(0.4))
            guest["bets"].push_back(betOn(sideBets[_game.random(3)], std::min(randomBet(), randomBet())));
        pay(guest, -totalOf(guest["bets"]));
    }

    void addLike(const Json& from, const Json& to) override
    {
        present()["likes"].push_back(wire("Nz9f", {{"sourceUserId", from}, {"targetUserId", to}}));
    }

    void advance() override
    {
        if (advanceBetting(false))
            deal();
    }

    void deal()
    {
        beginDeal();
        Json& prepared = _table["hidden"]["prepared"];
        // If the prepared hands are the same, the game must be a tie. So the Banker also gets the same third card.
        bool isTieWanted =
            prepared.contains("player") && prepared["player"].size() == 2 && prepared["player"] == prepared["banker"];
        Json player, banker;
        for (int round = 0; round < 2; ++round) {
            player.push_back(draw("player"));
            banker.push_back(draw("banker"));
        }
        // With 8 or 9 points in either hand, nobody draws a third card.
        if (baccaratPoints(player) < 8 && baccaratPoints(banker) < 8) {
            int third = -1;
            if (baccaratPoints(player) <= 5) {
                player.push_back(draw("player"));
                // A hand of one card gives the card's value, so a ten or a face card counts as 0.
                // If the Player stands, "third" stays -1, and doesBankerDraw uses its simple rule.
                third = baccaratPoints(Json::array({player[2]}));
                if (isTieWanted)
                    prepared["banker"].push_back(player[2]["number"]);
            }
            if (doesBankerDraw(baccaratPoints(banker), third))
                banker.push_back(draw("banker"));
        }
        complete(player, banker);
    }

    void complete(const Json& player, const Json& banker)
    {
        int lead = baccaratPoints(player) - baccaratPoints(banker);
        // The main result must stay first in this list: settle reads won[0] to recognize a tie,
        // and it becomes "winner". Pairs are only appended.
        std::vector<std::string> won{lead > 0 ? "Player" : lead < 0 ? "Banker" : "Tie"};
        std::string names = won[0];
        for (auto [group, cards] : {std::pair{"PlayerPair", &player}, {"BankerPair", &banker}})
            if ((*cards)[0]["number"] == (*cards)[1]["number"])
                names += "," + won.emplace_back(group);
        // The results are emptied here, before settle adds those of each seat.
        present().update(
            {{"playerHand", wire("JNZO", {{"cards", player}})}, {"bankerHand", wire("JNZO", {{"cards", banker}})},
                {"winner", won[0]}, {"winningBetGroups", names}, {"results", Json::array()}});
        for (Json& seat : present()["players"])
            settle(seat, won);
        setStatus("Completed");
    }

    void settle(Json& seat, const std::vector<std::string>& won)
    {
        for (Json& bet : seat["bets"]) {
            std::string group = bet["betGroup"];
            // In a tie, bets on Player and Banker are neither won nor lost, and are returned.
            bool wins = std::ranges::count(won, group),
                 comesBack = won[0] == "Tie" && (group == "Player" || group == "Banker");
            // The amounts in kPays include the bet itself. Fractions are rounded down: 150 coins
            // on the Banker give 150 * 195 / 100 = 292.5, so 292.
            double win = std::floor(double(bet["betAmount"]) * (wins ? kPays.at(group) : comesBack ? 100 : 0) / 100);
            bet["winAmount"] = win;
            seat["winAmount"] = double(seat["winAmount"]) + win;
            pay(seat, win);
            present()["results"].push_back(wire("cQqL",
                {{"playerId", seat["userId"]}, {"betGroup", group}, {"winAmount", win},
                    {"resultType",
                        wins            ? "Win"
                            : comesBack ? "Tie"
                                        : "Lose"}}));
        }
        reward(seat, totalOf(seat["bets"]));
        // The balance and the score are filled in last, because they are final only after all bets
        // of the seat are paid and the reward is given.
        for (Json& result : present()["results"])
            if (result["playerId"] == seat["userId"])
                result.update({{"balance", balanceOf(seat)}, {"xpScore", seat["user"].value("score", 0.)}});
    }
};

SHARE("newPlayer", "baccarat") { answer["baccarat"] = newCardPlayer(); }
// If the player closed the game at the table, the seat is given up at the next login.
SHARE("login", "0 baccarat") { BaccaratDealer(game).leave(); }

SHARE("tableRooms", "2 baccarat")
{
    answer.push_back(tableRoom(
        "yW8H", kBaccarat.roomId, "Macau", "Baccarat", "Baccarat", {{"betLevels", CardTable::betLevels(kBaccarat)}}));
}

// A login may leave out the level and then passes 0, while changing the level requires one.
PAYING_CALL("baccaratFacade.loginToRoom") { return BaccaratDealer(game).login(request.value("betLevelId", 0.)); }
PAYING_CALL("baccaratFacade.changeBetLevel") { return BaccaratDealer(game).login(request.at("betLevelId")); }
PAYING_CALL("baccaratFacade.requestGameData") { return BaccaratDealer(game).poll(request); }
PAYING_CALL("baccaratFacade.requestSetBet") { return BaccaratDealer(game).setBets(request); }
PAYING_CALL("baccaratFacade.sendLike") { return BaccaratDealer(game).like(request); }
PAYING_CALL("baccaratFacade.ackGame") { return BaccaratDealer(game).ack(request); }

PAYING_CALL("baccaratFacade.leaveGame") { return BaccaratDealer(game).leaveGame(request); }

PAYING_CALL("baccaratFacade.prepareCards")
{
    BaccaratDealer dealer(game);
    dealer.prepare("player", request.at("object").at("playerCards"));
    dealer.prepare("banker", request.at("object").at("bankerCards"));
    return nullptr;
}

// A developer's client sends the log of the table. It can be read at the server's address /asked.
CALL("localDevLoggingFacade.appendLog") { return nullptr; }

SCENE("baccarat", "In the first game of baccarat, on the casino's page, the Player wins with a pair and a third card")
{
    // The Player has 2 + 2 = 4 points and draws the 5, which makes 9. The Banker has 3 points and
    // draws too, because the third card isn't an 8, and ends with 7.
    game.player["baccarat"]["prepared"] = {{"player", {2, 2, 5}}, {"banker", {13, 3, 4}}};
}

} // namespace sample
