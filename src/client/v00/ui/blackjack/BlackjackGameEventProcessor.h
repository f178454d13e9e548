#pragma once

#include "v00/ui/cards/CardTablePresenter.h"

class BlackjackGameData;
class IBlackjackMainStage;

// Compares the table with each new state of the game (a snapshot), and shows what has changed in the order in which a
// dealer would play it. So it doesn't matter how many snapshots were missed. Of the events that a snapshot lists, only
// "Like" is used: it is shown at the seat of the player "targetUserId".
class BlackjackGameEventProcessor : public CardTablePresenter {
    CLASS()
public:
    explicit BlackjackGameEventProcessor(Ref<IBlackjackMainStage> stage = nullptr);
    void process(Ref<Object> snapshot) override;
    void restoreState(Ref<Object> snapshot) override;

private:
    void beginGame();
    void showSeatsAndBets();
    void showLikes();
    int showNextCard();
    bool dealFirstCards();
    int playDealer();
    void askPlayers();
    void updateControls();

    int showOutcomes();
    int settle();
    int collect();
    int pay();

    Ref<IBlackjackMainStage> _stage;
    Ref<BlackjackGameData> _game;
    double _gameId = NaN;
    int _likesShown = 0;
};
