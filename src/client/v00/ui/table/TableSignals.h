#pragma once

#include "ui/rooms/RoomSignalsBase.h"

// The signals that all tables have.
class TableSignals : public RoomSignalsBase {
    CLASS()
public:
    PROPERTY Ref<Signal<>> playerKickedOut() { return signalNamed<>("playerKickedOut"); }

    // Add listeners that work for all tables, although each game dispatches its own type of answer.
    void listenToSnapshots(AnyFunction listener) { getSignal("gameDataArrived")->add(listener); }
    void listenToBetLevel(AnyFunction listener) { getSignal("betLevelChanged")->add(listener); }
};
