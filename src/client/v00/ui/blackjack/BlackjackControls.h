#pragma once

#include "v00/ui/cards/CardTableViews.h"
#include "v00/ui/table/TablePopups.h"

// The buttons, panels and messages of the blackjack table.

class BlackjackGameData;

// The clip "betPanel", where the player touches chips to bet. Their value is taken from the balance at once.
class BlackjackBetControlPanel : public CardChipRack {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    void beginGame(Ref<BlackjackGameData> game);
    // Updates the panel for a new state of the game. When the first cards have been dealt, gives the player back the
    // coins of bets that came too late.
    void follow(Ref<BlackjackGameData> game);
    // Ends the betting, and plays with the current stake.
    void close();
    PROPERTY bool isOpen() const { return _takesBets && !_isDone; }
    // The player's current bet.
    PROPERTY double stake() const { return _stake; }

    // Dispatched when the panel opens or closes, and when the stake changes.
    const Ref<Signal<>> changed = make<Signal<>>();

protected:
    void onChip(int index) override;

private:
    void bet(double stake, Ref<DisplayObject> source);
    void onTotalBetChanged();
    void update();

    Ref<RaraClip> _clip;
    Ref<SmartButton> _clearButton, _rebetButton, _dealButton;
    double _stake = 0, _lastStake = 0;
    bool _takesBets = false, _isDone = false;
};

class BlackjackBetTimer : public CardBetTimer {
    CLASS()
public:
    BlackjackBetTimer();
};

// The base class for the buttons with which the player chooses a move, such as "Hit". The signal "appUserInput" enables
// a button if its move is possible.
class BlackjackActionButton : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

protected:
    BlackjackActionButton(Text clipName, Text move) : _clipName(std::move(clipName)), _move(std::move(move)) {}
    virtual bool isPossible() = 0;
    virtual void request() = 0;

private:
    void onAppUserInput(bool mayMove);
    void click();

    Text _clipName, _move;
    Ref<SmartButton> _button;
};

class HitActionButton : public BlackjackActionButton {
    CLASS()
public:
    HitActionButton() : BlackjackActionButton("hitButton", "Hit") {}

protected:
    bool isPossible() override;
    void request() override;
};

class StandActionButton : public BlackjackActionButton {
    CLASS()
public:
    StandActionButton() : BlackjackActionButton("standButton", "Stand") {}

protected:
    bool isPossible() override;
    void request() override;
};

class DoubleBetActionButton : public BlackjackActionButton {
    CLASS()
public:
    DoubleBetActionButton() : BlackjackActionButton("doubleButton", "Double") {}

protected:
    bool isPossible() override;
    void request() override;
};

class SplitBetActionButton : public BlackjackActionButton {
    CLASS()
public:
    SplitBetActionButton() : BlackjackActionButton("splitButton", "Split") {}

protected:
    bool isPossible() override;
    void request() override;
};

// The clip "actionPanel", which contains the buttons of the moves. It is visible during the player's turn, and ends the
// turn when the time is over.
class BlackjackPlayerActionPanel : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    // Shows the panel if it is the player's turn. Called when the table shows everything that has happened.
    void offerMoves();
    void hide();

private:
    void onAppUserInput(bool mayMove);
    void onTick(int secondsLeft);
    void onTimeOver();

    Ref<RaraClip> _clip;
    Ref<TableCountdown> _timer;
};

// The clip "insurancePanel", which offers insurance against a blackjack of the dealer for half the bet. If the player
// doesn't answer in time, the offer is declined.
class BlackjackInsuranceView : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    // Offers insurance once in a game. Hides the offer when the game has gone on.
    void follow(Ref<BlackjackGameData> game);
    PROPERTY bool isOpen() const;
    const Ref<Signal<>> answered = make<Signal<>>();

private:
    void answer(bool wantsInsurance);
    void hide();

    Ref<RaraClip> _clip;
    Ref<SmartButton> _yesButton;
    Ref<TableCountdown> _timer;
    double _price = 0, _answeredGameId = NaN;
};

class BlackjackDevDataArea : public CardDevDataArea {
    CLASS()
public:
    BlackjackDevDataArea();
};

class BlackjackInformationBar : public CardInformationBar {
    CLASS()
public:
    BlackjackInformationBar();
};

class BlackjackChangeBetLevelButton : public TableBetLevelButton {
    CLASS()
public:
    BlackjackChangeBetLevelButton();
};

class BlackjackPlayerKickedOutPopup : public TableKickedOutPopup {
    CLASS()
};
