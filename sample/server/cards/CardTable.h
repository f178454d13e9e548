#pragma once

#include "sample/server/Game.h"

namespace sample {

// What blackjack and baccarat tables have in common: the seats, the simulated guests, the shoe, the bet levels, and the
// steps from one game to the next.
//
// A CardTable object is created for each call, and brings the game up to date. Between two calls, everything is kept in
// game.player[kind.key]:
//
//   "table"     the table. Its "game" is sent to the client, so what players must not see is stored beside it
//   "prepared"  for tests: lists of card numbers by the name of a hand, which gets these cards in the next game
class CardTable {
public:
    struct Kind {
        const char *key, *removalCode;
        int roomId, decks;
        // The type ids of the records for the client.
        const char *login, *poll, *ack, *game, *player, *card, *betLevel;
    };

    CardTable(Game& game, const Kind& kind);
    virtual ~CardTable() = default;
    static Json betLevels(const Kind& kind);

    // Gives the player a seat at a new table. Level 0 stands for the level that was played last.
    Json login(double levelId);
    Json poll(const Json& request);
    Json like(const Json& request);
    // Starts the next game, after the client has shown the result of the last one.
    Json ack(const Json& request);
    // Leaves the table. A late request that still belongs to the table before this one is ignored.
    Json leaveGame(const Json& request);
    // Leaves the table. The bet is returned if the cards haven't been dealt yet; otherwise, the hand is played to its
    // end.
    void leave();
    // Determines the cards that a hand gets in the next game. Only test players may do this.
    void prepare(const char* hand, const Json& numbers);

protected:
    static constexpr double kBettingTime = 15 * kSecond, kMoveTime = 15 * kSecond;

    // Carries out all steps of the game that are due by now.
    virtual void advance() = 0;
    virtual void settleForLeaving() = 0;
    virtual void addLike(const Json& from, const Json& to) = 0;
    // Removes the bets and cards of the last game from a seat.
    virtual void clearSeat(Json& seat) = 0;
    virtual void placeGuestsBet(Json& guest) = 0;

    // Must be called first for each request: brings the game up to date. Returns false if the request is about an
    // earlier game. Throws a Refusal if the player has no seat.
    bool attend(const Json& request);
    // Returns false if the request is outdated, because a later one has already been carried out.
    bool takeRevision(const Json& request);
    Json answer(const char* typeId, const Json& request, Json fields = Json::object());

    // Starts the betting when its time has come, and lets the guests bet. Returns true when the betting is over.
    bool advanceBetting(bool isPlayerDone);
    bool is(const char* status) const { return _table["game"]["gameStatus"] == status; }
    void setStatus(const char* status);
    void changed();
    bool isDue() const { return _game.now() >= _table["due"]; }
    void pause(double milliseconds) { _table["due"] = _game.now() + milliseconds; }

    Json& present() { return _table["game"]; }
    Json& ownSeat();
    bool isOwn(const Json& seat) const { return seat["userId"] == _game.player["user"]["id"]; }
    double balanceOf(const Json& seat) const;
    void pay(Json& seat, double coins);
    // Gives the player experience points for a game with this bet.
    void reward(Json& seat, double stake);
    double maxBet() const;
    double randomBet();

    // Begins to deal. If prepare() was called since the last deal, draw() returns the prepared cards during this game.
    void beginDeal();
    Json draw(const std::string& hand = "");

    Game& _game;
    Json& _table;

private:
    Json snapshot();
    void beginGame();
    void shuffle();

    const Kind& _kind;
    Json& _kept;
};

// Returns what game.player[kind.key] contains for a new player.
Json newCardPlayer();

} // namespace sample
