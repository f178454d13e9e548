#pragma once

#include "data/baccarat/BaccaratResponses.h"
#include "v00/ui/cards/CardTableSignals.h"

class BaccaratRoomSignals : public CardTableSignals {
    CLASS()
public:
    // Dispatched once, before the first state of the game is shown. BaccaratGameProperties then loads its settings.
    PROPERTY Ref<Signal<>> initGameProperties() { return signalNamed<>("initGameProperties"); }
    // Dispatched with each new state of the game. When the views have shown it, they must call
    // onProcessGameDataCompleted() of BaccaratRoomPm once.
    PROPERTY Ref<Signal<Ref<BaccaratProcessedObject>>> gameDataArrived()
    {
        return signalNamed<Ref<BaccaratProcessedObject>>("gameDataArrived");
    }
    // Dispatched with the game's status, just before gameDataArrived.
    PROPERTY Ref<Signal<Ref<BaccaratGameStatus>>> gameStatusChanged()
    {
        return signalNamed<Ref<BaccaratGameStatus>>("gameStatusChanged");
    }
    PROPERTY Ref<Signal<Ref<BaccaratRoomLoginResponse>>> betLevelChanged()
    {
        return signalNamed<Ref<BaccaratRoomLoginResponse>>("betLevelChanged");
    }

    // Dispatched after every change of the player's bets, just before totalBetChanged.
    PROPERTY Ref<Signal<>> betPlaced() { return signalNamed<>("betPlaced"); }
    PROPERTY Ref<Signal<double>> totalBetChanged() { return signalNamed<double>("totalBetChanged"); }
    PROPERTY Ref<Signal<>> gameBetsRepeated() { return signalNamed<>("gameBetsRepeated"); }
    // Dispatched when the player skips the dealing of the cards.
    PROPERTY Ref<Signal<>> skipResults() { return signalNamed<>("skipResults"); }
};
