#pragma once

#include "data/baccarat/BaccaratResponses.h"
#include "v00/ui/cards/CardTableSignals.h"

class BaccaratRoomSignals : public CardTableSignals {
    CLASS()
public:
    // Before the first snapshot.
    PROPERTY Ref<Signal<>> initGameProperties() { return signalNamed<>("initGameProperties"); }
    // Each must be answered by one onProcessGameDataCompleted() of the driver.
    PROPERTY Ref<Signal<Ref<BaccaratProcessedObject>>> gameDataArrived()
    {
        return signalNamed<Ref<BaccaratProcessedObject>>("gameDataArrived");
    }
    // Just before that.
    PROPERTY Ref<Signal<Ref<BaccaratGameStatus>>> gameStatusChanged()
    {
        return signalNamed<Ref<BaccaratGameStatus>>("gameStatusChanged");
    }
    PROPERTY Ref<Signal<Ref<BaccaratRoomLoginResponse>>> betLevelChanged()
    {
        return signalNamed<Ref<BaccaratRoomLoginResponse>>("betLevelChanged");
    }

    // After every change of the player's bets, in this order.
    PROPERTY Ref<Signal<>> betPlaced() { return signalNamed<>("betPlaced"); }
    PROPERTY Ref<Signal<double>> totalBetChanged() { return signalNamed<double>("totalBetChanged"); }
    PROPERTY Ref<Signal<>> gameBetsRepeated() { return signalNamed<>("gameBetsRepeated"); }
    // The player doesn't want to watch the deal.
    PROPERTY Ref<Signal<>> skipResults() { return signalNamed<>("skipResults"); }
};
