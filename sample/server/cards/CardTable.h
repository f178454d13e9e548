#pragma once

#include "sample/server/Game.h"

namespace sample {

// What the dealers of blackjack and baccarat do alike: seats, guests, the shoe, bet levels, and the way from one game
// to the next. A table lives in game.player under its key, and goes on when it is asked: one is made for each call.
//
// A game is kept as it goes over the wire; what the players must not see lies beside it. "prepared" under the key has,
// by the name of a hand, the numbers that it is dealt in the next game.
class CardTable {
public:
    struct Kind {
        const char *key, *removalCode;
        int roomId, decks;
        // Type ids.
        const char *login, *poll, *ack, *game, *player, *card, *betLevel;
    };

    CardTable(Game& game, const Kind& kind);
    virtual ~CardTable() = default;
    static Json betLevels(const Kind& kind);

    // A level of 0 is the one that was played last.
    Json login(double levelId);
    Json poll(const Json& request);
    Json like(const Json& request);
    Json ack(const Json& request);
    // One that comes late, when the player has sat down anew, changes nothing.
    Json leaveGame(const Json& request);
    // Stakes come back while bets are taken; a hand in play is played out.
    void leave();
    // For test players only.
    void prepare(const char* hand, const Json& numbers);

protected:
    static constexpr double kBettingTime = 15 * kSecond, kMoveTime = 15 * kSecond;

    // Takes the steps whose time has come.
    virtual void advance() = 0;
    virtual void settleForLeaving() = 0;
    virtual void addLike(const Json& from, const Json& to) = 0;
    // Gives a seat the keys of a new game.
    virtual void clearSeat(Json& seat) = 0;
    virtual void placeGuestsBet(Json& guest) = 0;

    // Refused when the player has no seat. Answers whether the request is about the game that is on.
    bool attend(const Json& request);
    // False for one that a later request has overtaken.
    bool takeRevision(const Json& request);
    Json answer(const char* typeId, const Json& request, Json fields = Json::object());

    // Opens the betting when its time has come, and lets the guests bet. Answers whether it is over.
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
    // For a game that was played with so many coins.
    void reward(Json& seat, double stake);
    double maxBet() const;
    double someBet();

    // Takes the prepared numbers for this game.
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

// The share of a new player.
Json newCardPlayer();

} // namespace sample
