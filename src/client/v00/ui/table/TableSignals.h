#pragma once

#include "ui/rooms/RoomSignalsBase.h"

// The signals that all tables have.
class TableSignals : public RoomSignalsBase {
    CLASS()
public:
    PROPERTY Ref<Signal<>> playerKickedOut() { return signalNamed<>("playerKickedOut"); }

    // For listeners that serve several games: each game's signal carries a type of its own.
    void listenToSnapshots(AnyFunction listener) { getSignal("gameDataArrived")->add(listener); }
    void listenToBetLevel(AnyFunction listener) { getSignal("betLevelChanged")->add(listener); }
};
