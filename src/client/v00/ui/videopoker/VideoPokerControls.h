#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SmartButton;
class Tween;

// The button that deals and draws cards. Its clip "dealButton" has a child "caption" with the labels "#Deal" and
// "#Draw".
class VideoPokerDealButton : public Object, public virtual Destroyable {
    CLASS()
public:
    void initFromRaraClip(Ref<RaraClip> mainClip);
    void setEnabled(bool enabled);
    void destroy() override;

    // Dispatched when the player clicks the button, before the cards are requested.
    const Ref<Signal<>> clicked = make<Signal<>>();

private:
    void onClicked();
    void offerNextStep();

    Ref<SmartButton> _button;
};

// Lets the player choose the bet in the clip "betPanel", which has "betAmount", "betDownButton" and "betUpButton". The
// bet can't be changed between a deal and its last draw.
class VideoPokerBetControlPanel : public Object, public virtual Destroyable {
    CLASS()
public:
    void initFromRaraClip(Ref<RaraClip> mainClip);
    void setEnabled(bool enabled);
    void setBetIndex(int index);
    void destroy() override;

private:
    void step(int by);
    void enableBetweenGames();

    Ref<RaraClip> _clip;
    Ref<SmartButton> _downButton, _upButton;
    int _index = 0;
    bool _enabled = false;
};

// Shows the last win in the clip "winPanel", until the next deal.
class VideoPokerWinPanel : public Object, public virtual Destroyable {
    CLASS()
public:
    void initFromRaraClip(Ref<RaraClip> mainClip);
    void showWin(double amount);
    void destroy() override;

private:
    void clear();

    Ref<RaraClip> _clip;
    Ref<Tween> _tickUp;
};

// Shows what each payoff wins, in the clip "payTable" with the rows "row0", "row1" and so on. A row has a "payoff" with
// a label for each payoff, the "multiplier", the "amount" that a hand wins with it at the current bet, and a
// "highlight" that is shown if the main hand has this payoff.
class VideoPokerPayTable : public Object, public virtual Destroyable {
    CLASS()
public:
    void initFromRaraClip(Ref<RaraClip> mainClip);
    void destroy() override;

private:
    void showAmounts();
    void highlightMainHand();
    void clearHighlight();

    // The row of each payoff. The art may have fewer rows than there are payoffs.
    Ref<List<Ref<RaraClip>>> _rows;
};
