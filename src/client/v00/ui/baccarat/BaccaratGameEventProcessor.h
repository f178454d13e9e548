#pragma once

#include "v00/ui/cards/CardTablePresenter.h"

class BaccaratGameData;
class IBaccaratMainStage;

// Shows the bets while they are placed, and deals all cards when the game is completed.
class BaccaratGameEventProcessor : public CardTablePresenter {
    CLASS()
public:
    explicit BaccaratGameEventProcessor(Ref<IBaccaratMainStage> stage = nullptr);
    void process(Ref<Object> snapshot) override;
    void restoreState(Ref<Object> snapshot) override;

private:
    void show(Ref<BaccaratGameData> game);
    void closeBets();
    void updateControls();

    int beginDeal();
    int dealFirstCards();
    int playOn();
    void skip();
    int showWinner();
    int settle();
    int collect();
    int pay();

    Ref<IBaccaratMainStage> _stage;
    Ref<BaccaratGameData> _game;
    bool _isTimeOver = false, _isDealing = false;
};
