#pragma once

#include "v00/ui/table/TableCountdown.h"

// The views that blackjack and baccarat have in common.

class CardTableGameData;
class CardTablePm;
class Container;
class DisplayObject;
class TableCard;
class TablePlayerData;
class TableSounds;

// The cards of one hand. Its clip has a holder "cards" and a "score" with a "scoreLabel". The holder's properties
// "pitch" and "width" are the distance between two cards and the greatest width of the row. Cards come from the clip
// "shoe" and go to the clip "discards" of the main stage.
class CardHandView : public TableView {
    CLASS()
public:
    static constexpr int FLIGHT_MILLIS = 260, TURN_MILLIS = 180;

    void process(Ref<RaraClip> clip) override;

    int count() const { return int(_cards.size()); }
    // Returns the card at this position of the hand, or null if it lies face down.
    Ref<TableCard> cardAt(int index) const { return _cards[size_t(index)].card; }

    // Deals a card to this hand. If `card` is null, it lies face down.
    void deal(Ref<TableCard> card, bool animate, bool sideways = false);
    void turnOver(int index, Ref<TableCard> card, bool animate);
    void passLastCardTo(Ref<CardHandView> other, bool animate);
    virtual void sweep(bool animate);

protected:
    CardHandView(Ref<RaraClip> mainClip, Ref<TableSounds> sounds, Text cardLinkage);
    virtual Ref<RaraClip> createFace(Ref<TableCard> card);
    // The score of the cards that lie face up. Only called if there is at least one.
    virtual Text scoreText() = 0;
    void showScore();

    Ref<RaraClip> _clip;

private:
    struct Card {
        Ref<TableCard> card;
        Ref<Container> view;
        bool isSideways;
    };

    void arrange(bool animate);
    void showFace(Ref<Container> view, Ref<TableCard> card, bool animate, int delay);

    Ref<RaraClip> _mainClip, _holder;
    Ref<TableSounds> _sounds;
    Text _cardLinkage;
    std::vector<Card> _cards;
};

// The clip "betTimer", which shows how long bets can be placed. It ends a little before the server's time does, so that
// the last bet still arrives in time.
class CardBetTimer : public TableCountdown {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;
    void runUntilBetsClose(double serversEndTime);

protected:
    CardBetTimer(Ref<TableSounds> sounds, int leadMs);

private:
    void onTick(int secondsLeft);

    Ref<RaraClip> _sign;
    Ref<TableSounds> _sounds;
    int _leadMs;
};

// Shows the table's bet level and limits in the clip "informationBar", and messages in the clip "message", which has a
// frame for each message, and "#None".
class CardInformationBar : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;
    // Shows the message in the frame `label` of the clip. `value` replaces "{x}" in its text.
    void showMessage(Text label, Text value = "");
    // Tells the player how the game has ended. `win` includes returned bets.
    void showOutcome(double stake, double win, Ref<TableSounds> sounds);

protected:
    explicit CardInformationBar(Ref<CardTablePm> driver);

private:
    Ref<CardTablePm> _driver;
    Ref<RaraClip> _message;
};

// The clip "devDataArea", which tells test players the id, version and status of the shown game.
class CardDevDataArea : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

protected:
    explicit CardDevDataArea(Ref<CardTablePm> driver);
    virtual void onTouched() {}

private:
    void show();

    Ref<CardTablePm> _driver;
    Ref<RaraClip> _clip;
};

// The buttons "chip0", "chip1" and so on, with a chip for each bet amount of the table's bet level.
class CardChipRack : public TableView {
    CLASS()
protected:
    struct Chip {
        Ref<SmartButton> button;
        double worth;
    };

    void fillRack(Ref<RaraClip> clip, Ref<List<double>> betAmounts);
    virtual void onChip(int index) = 0;

    std::vector<Chip> _chips;
};
