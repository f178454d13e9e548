#pragma once

#include "common/tasks/AbstractTask.h"
#include "v00/ui/slot/bonusGames/IBonusGameMediator.h"

class DoubleOrNothingGamePm;
class JacksOrBetteGamePm;
class RaraClip;
class SmartButton;

// The bonus game after the poker: the player can bet the win on the colour of a card, again and again. The clip
// "DoubleOrNothing" has a "card", the texts "winLabel" and "newsLabel", and three buttons.
class DoubleOrNothingGameMediatorHarvale : public Object {
    CLASS(in doubleornothing)
public:
    // Whether the room's state offers this game.
    bool isOffered();
    // Calls back with the player's win, which is 0 if the stake is lost.
    void play(Ref<Container> container, double stake, Function<void(double)> done);

    INJECT Ref<DoubleOrNothingGamePm> pm;

private:
    void move(Function<void()> send);
    void onAnswered();
    void enableButtons(bool enabled);
    void end();

    Ref<RaraClip> _view;
    Ref<List<Ref<SmartButton>>> _buttons;
    Function<void(double)> _done;
    double _stake = 0;
    bool _isCollecting = false;
};

// Plays rounds of five-card draw. The clip "JacksOrBetter" has the buttons "card0" to "card4" and "dealButton", and the
// texts "roundsLabel", "winLabel", "newsLabel" and one for each winning hand.
class JacksOrBetterMediatorHarvale : public AbstractTask, public virtual IBonusGameMediator {
    CLASS(in jacksorbetter)
public:
    void onSpinEndedWithBonus() override { _winAmount = 0; }
    void restoreState() override { _winAmount = 0; }
    void setup(Ref<Container> container) override { _container = std::move(container); }
    void dispose() override;
    double winAmount() override { return _winAmount; }

    INJECT Ref<JacksOrBetteGamePm> pm;
    INJECT Ref<DoubleOrNothingGameMediatorHarvale> doubleOrNothing;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void show();
    void showCard(int place, bool turns);
    void toggleHold(int place);
    void onDealClicked();
    void onAnswered();
    void end(double winAmount);

    Ref<Container> _container;
    Ref<RaraClip> _view;
    Ref<SmartButton> _dealButton;
    Ref<List<int>> _held = make<List<int>>();
    // The ids of the cards that are shown.
    std::array<int, 5> _shownCards{};
    double _winAmount = 0;
};
