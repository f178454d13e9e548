#pragma once

#include "v00/ui/cards/CardTableViews.h"

// What lies on the blackjack table. Who shows a game a step at a time answers whether it had one left to take.

class BlackjackGameData;
class BlackjackGamePlayerData;
class BlackjackPlayerHand;
class BlackjackPlayerResult;
class ChipStack;
class TableSeatView;

// Its "outcome" has the labels "#None", "#Blackjack" and those of the result types.
class BlackjackHandView : public CardHandView {
    CLASS()
public:
    explicit BlackjackHandView(Ref<RaraClip> mainClip = nullptr);
    void sweep(bool animate) override;

    // The next of the hand's cards that doesn't lie here yet.
    bool dealNext(Ref<BlackjackPlayerHand> hand, bool animate);
    // None for null.
    void showOutcome(Text label);
    // A hand that is done has one value.
    void setDone();

protected:
    Ref<RaraClip> createFace(Ref<TableCard> card) override;
    Text scoreText() override;

private:
    Text _outcome;
    bool _isDone = false;
};

// "dealer". The second card lies face down until the game is completed.
class BlackjackDealerView : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    // The round is 0 or 1.
    bool dealFirstCard(Ref<BlackjackGameData> game, int round, bool animate);
    bool playOn(Ref<BlackjackGameData> game, bool animate);
    void showOutcome(Ref<BlackjackGameData> game);
    void sweep(bool animate);

private:
    Ref<BlackjackHandView> _hand;
};

// One place at the table: "seat", "turnTimer", "insurance", and "hand1" and "hand2" with a "bet" and a "marker" each.
// The second hand stands where it is after a split; the first one then moves to the other side.
class BlackjackPlayerView : public TableView {
    CLASS()
public:
    explicit BlackjackPlayerView(Ref<RaraClip> mainClip = nullptr);
    void process(Ref<RaraClip> clip) override;

    // Null when the place is free.
    void seat(Ref<BlackjackGamePlayerData> player);
    PROPERTY Ref<BlackjackGamePlayerData> player() const { return _player; }
    PROPERTY Ref<TableSeatView> seatView() const { return _seat; }
    // The chips come from that place, or else from the seat.
    void showBet(double amount, bool animate, Ref<DisplayObject> source = nullptr);

    bool dealFirstCard(int round, bool animate);
    bool showInsurance(bool animate);
    // A split, a double, a card or a bust.
    bool showNextMove(bool animate);
    void showTurn(Ref<BlackjackGameData> game);
    void endTurn();
    PROPERTY Ref<TableCountdown> turnTimer() const { return _turnTimer; }

    void showOutcomes(Ref<BlackjackGameData> game);
    // The dealer takes what is lost, and adds to what has won; then the player takes it all.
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
    bool _isSplit = false, _isInsured = false;
};

// "place0", "place1" ...; the player has the one in the middle.
class BlackjackPlayersView : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    void seat(Ref<BlackjackGameData> game);
    Ref<BlackjackPlayerView> getAppUserView() const { return _places[_places.size() / 2]; }
    // Those that are taken, in the order of their seats.
    std::vector<Ref<BlackjackPlayerView>> taken() const;
    void sweep(bool animate);

private:
    std::vector<Ref<BlackjackPlayerView>> _places;
};
