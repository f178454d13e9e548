#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SmartButton;
class Tween;

// Deals, or draws. Its clip "dealButton" has a child "caption" with the labels "#Deal" and "#Draw".
class VideoPokerDealButton : public Object, public virtual Destroyable {
    CLASS()
public:
    void initFromRaraClip(Ref<RaraClip> mainClip);
    void setEnabled(bool enabled);
    void destroy() override;

    // Before the cards are asked for.
    const Ref<Signal<>> clicked = make<Signal<>>();

private:
    void onClicked();
    void offerNextStep();

    Ref<SmartButton> _button;
};

// "betPanel", with "betAmount", "betDownButton" and "betUpButton". The bet can't change while draws are open.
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

// "winPanel", with "winAmount". It is emptied by the next deal.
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

// "payTable", with "row0", "row1" ... Each has a "payoff" with a label for each, its "multiplier", the "amount" that
// this makes of one hand's bet, and a "highlight" for while the main hand has that payoff.
class VideoPokerPayTable : public Object, public virtual Destroyable {
    CLASS()
public:
    void initFromRaraClip(Ref<RaraClip> mainClip);
    void destroy() override;

private:
    void showAmounts();
    void highlightMainHand();
    void clearHighlight();

    // One for each entry, as far as the art has them.
    Ref<List<Ref<RaraClip>>> _rows;
};
