#pragma once

#include "ui/rooms/RoomSignalsBase.h"

// The signals that all tables have.
class TableSignals : public RoomSignalsBase {
    CLASS()
public:
    PROPERTY Ref<Signal<>> playerKickedOut() { return signalNamed<>("playerKickedOut"); }

    // Add a listener for new states of the game, or for changes of the bet level. They work for all tables, although
    // each game's signals have an argument of another type.
    void listenToSnapshots(AnyFunction listener) { getSignal("gameDataArrived")->add(listener); }
    void listenToBetLevel(AnyFunction listener) { getSignal("betLevelChanged")->add(listener); }
};
