#pragma once

#include "v00/ui/table/TableCountdown.h"

// The views that blackjack and baccarat have alike.

class CardTableGameData;
class CardTablePm;
class Container;
class DisplayObject;
class TableCard;
class TablePlayerData;
class TableSounds;

// The cards of one hand. Its clip has a holder "cards", with the properties "pitch" and "width" of their row, and a
// "score" with a "scoreLabel". They come from the main clip's "shoe", and go to its "discards".
class CardHandView : public TableView {
    CLASS()
public:
    // In milliseconds.
    static constexpr int FLIGHT = 260, TURN = 180;

    void process(Ref<RaraClip> clip) override;

    int count() const { return int(_cards.size()); }
    // Null for one that lies face down.
    Ref<TableCard> cardAt(int index) const { return _cards[size_t(index)].card; }

    // Face down without a card.
    void deal(Ref<TableCard> card, bool animate, bool sideways = false);
    void turnOver(int index, Ref<TableCard> card, bool animate);
    void passLastCardTo(Ref<CardHandView> other, bool animate);
    virtual void sweep(bool animate);

protected:
    CardHandView(Ref<RaraClip> mainClip, Ref<TableSounds> sounds, Text cardLinkage);
    virtual Ref<RaraClip> createFace(Ref<TableCard> card);
    // Of the cards that lie face up; there is one at least.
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

// Who sits where on the screen: the player in the middle, the others around in the order of their seats. A place that
// is free is null.
std::vector<Ref<TablePlayerData>> placePlayers(Ref<CardTableGameData> game, int places);

// "betTimer": the time in which bets are taken. It ends a little before the server's, so that the last bet gets there.
class CardBetTimer : public TableCountdown {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;
    void runUntilBetsClose(double serversEndTime);

protected:
    CardBetTimer(Ref<TableSounds> sounds, int leadMillis);

private:
    void onTick(int secondsLeft);

    Ref<RaraClip> _sign;
    Ref<TableSounds> _sounds;
    int _leadMillis;
};

// "informationBar" names the table's level and limits. "message" has a frame for each thing that the player is told,
// and one, "#None", for nothing.
class CardInformationBar : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;
    // The value takes the place of "{x}" in its text.
    void showMessage(Text label, Text value = "");
    // How the game has ended for the player. The win includes the stakes that come back.
    void showOutcome(double stake, double win, Ref<TableSounds> sounds);

protected:
    explicit CardInformationBar(Ref<CardTablePm> driver);

private:
    Ref<CardTablePm> _driver;
    Ref<RaraClip> _message;
};

// "devDataArea", for test players: which snapshot is shown.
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

// The buttons "chip0", "chip1" ..., each with a "chip": one for each bet amount of the table's level.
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
