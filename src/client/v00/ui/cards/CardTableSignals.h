#pragma once

#include "ui/rooms/RoomSignalsBase.h"

// The signals that blackjack and baccarat have alike.
class CardTableSignals : public RoomSignalsBase {
    CLASS()
public:
    // With the model's new balance.
    PROPERTY Ref<Signal<double>> appUserBalanceDeducted() { return signalNamed<double>("appUserBalanceDeducted"); }
    PROPERTY Ref<Signal<>> playerKickedOut() { return signalNamed<>("playerKickedOut"); }

    // For those who serve both games: what these two carry is each game's own.
    void listenToSnapshots(AnyFunction listener) { getSignal("gameDataArrived")->add(listener); }
    void listenToBetLevel(AnyFunction listener) { getSignal("betLevelChanged")->add(listener); }
};
