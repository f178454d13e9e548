#pragma once

#include "v00/ui/cards/CardTableViews.h"

// The hands, bets and players on the blackjack table. Functions that return a bool show the next step of the game, and
// return false if no step was left.

class BlackjackGameData;
class BlackjackGamePlayerData;
class BlackjackPlayerHand;
class BlackjackPlayerResult;
class ChipStack;
class TableSeatView;

// A hand of the dealer or of a player. Its child "outcome" has the labels "#None", "#Blackjack" and one for each result
// type, such as "#Win".
class BlackjackHandView : public CardHandView {
    CLASS()
public:
    explicit BlackjackHandView(Ref<RaraClip> mainClip = nullptr);
    void sweep(bool animate) override;

    // Deals the next card of `hand`. Returns false if all of its cards are on the table already.
    bool dealNext(Ref<BlackjackPlayerHand> hand, bool animate);
    // Shows the result of the hand. Null hides it.
    void showOutcome(Text label);
    // Shows the final score instead of both possible ones, such as "17" instead of "7/17".
    void setDone();

protected:
    Ref<RaraClip> createFace(Ref<TableCard> card) override;
    Text scoreText() override;

private:
    Text _outcome;
    bool _isDone = false;
};

// The dealer's hand, in the clip "dealer". The second card lies face down until the game is completed.
class BlackjackDealerView : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    // Deals the dealer's first card face up if `round` is 0, or the second one face down if it is 1. Returns false if
    // there was nothing to deal.
    bool dealFirstCard(Ref<BlackjackGameData> game, int round, bool animate);
    bool playOn(Ref<BlackjackGameData> game, bool animate);
    void showOutcome(Ref<BlackjackGameData> game);
    void sweep(bool animate);

private:
    Ref<BlackjackHandView> _hand;
};

// A player's place at the table. Its clip has the children "seat", "turnTimer", "insurance", "hand1" and "hand2"; each
// hand has a "bet" and a "marker". After a split, the first hand moves aside to make room for the second.
class BlackjackPlayerView : public TableView {
    CLASS()
public:
    explicit BlackjackPlayerView(Ref<RaraClip> mainClip = nullptr);
    void process(Ref<RaraClip> clip) override;

    // Shows `player` at this place of the table. If it is null, shows a free place.
    void seat(Ref<BlackjackGamePlayerData> player);
    PROPERTY Ref<BlackjackGamePlayerData> player() const { return _player; }
    PROPERTY Ref<TableSeatView> seatView() const { return _seat; }
    // Shows the bet as chips, which fly from `source`, or from the seat if `source` is null.
    void showBet(double amount, bool animate, Ref<DisplayObject> source = nullptr);

    bool dealFirstCard(int round, bool animate);
    bool showInsurance(bool animate);
    // Shows the player's next move: a split, a double, a card or a bust. Returns false if all moves have been shown.
    bool showNextMove(bool animate);
    // Shows that it is this player's turn, if that is so.
    void showTurn(Ref<BlackjackGameData> game);
    void endTurn();
    bool isShownInTurn() const { return _isShownInTurn; }
    PROPERTY Ref<TableCountdown> turnTimer() const { return _turnTimer; }

    void showOutcomes(Ref<BlackjackGameData> game);
    // Shows how the dealer takes lost bets and pays the others. Afterwards, collect() moves the chips to the player.
    void settle(Ref<BlackjackGameData> game);
    void collect();
    void sweep(bool animate);

private:
    struct Hand {
        Ref<RaraClip> clip;
        Ref<BlackjackHandView> cards;
        Ref<ChipStack> bet;
        bool isDoubled = false, isClosed = false;
    };

    Ref<BlackjackPlayerHand> handOf(int index) const;
    std::vector<Ref<BlackjackPlayerResult>> resultsIn(Ref<BlackjackGameData> game) const;
    bool isDealtBlackjack() const;
    void stake(Ref<ChipStack> stack, double amount, bool animate, Ref<DisplayObject> source = nullptr);
    void split(bool animate);
    bool showNextMoveOf(int index, bool animate);
    void moveFirstHand(bool aside, bool animate);

    Ref<RaraClip> _mainClip;
    Ref<BlackjackGamePlayerData> _player;
    Ref<TableSeatView> _seat;
    Ref<TableCountdown> _turnTimer;
    Ref<ChipStack> _insurance;
    std::vector<Hand> _hands;
    bool _isSplit = false, _isInsured = false, _isShownInTurn = false;
};

// Shows the players at their places, the clips "place0", "place1" and so on. The signed-in player has the one in the
// middle.
class BlackjackPlayersView : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    void seat(Ref<BlackjackGameData> game);
    Ref<BlackjackPlayerView> getAppUserView() const { return _places[_places.size() / 2]; }
    // Returns the taken places in the order of the players' seats.
    std::vector<Ref<BlackjackPlayerView>> taken() const;
    void sweep(bool animate);

private:
    std::vector<Ref<BlackjackPlayerView>> _places;
};
