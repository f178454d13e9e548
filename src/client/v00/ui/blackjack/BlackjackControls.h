#pragma once

#include "v00/ui/cards/CardTableViews.h"
#include "v00/ui/table/TablePopups.h"

// What the player of blackjack touches and reads.

class BlackjackGameData;

// "betPanel": each chip that is touched goes into the player's circle, and leaves the balance at once.
class BlackjackBetControlPanel : public CardChipRack {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    void beginGame(Ref<BlackjackGameData> game);
    // With each snapshot. When the cards are out, what did not reach the server in time is given back.
    void follow(Ref<BlackjackGameData> game);
    // No more bets: what lies in the circle is played.
    void close();
    PROPERTY bool isOpen() const { return _takesBets && !_isDone; }
    // In the circle.
    PROPERTY double stake() const { return _stake; }

    // It has opened or closed, or the stake has changed.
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

// One move. It can be touched from "appUserInput" on, if the move is possible.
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

// "actionPanel", which holds those buttons: it is there during the player's turn, and ends it when the time is over.
class BlackjackPlayerActionPanel : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    // When the table shows all that has happened.
    void offerMoves();
    void hide();

private:
    void onAppUserInput(bool mayMove);
    void onTick(int secondsLeft);
    void onTimeOver();

    Ref<RaraClip> _clip;
    Ref<TableCountdown> _timer;
};

// "insurancePanel": half the bet, against a blackjack of the dealer. No answer is a no.
class BlackjackInsuranceView : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    // Offers it once in a game; takes the offer away when the game has gone on.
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
