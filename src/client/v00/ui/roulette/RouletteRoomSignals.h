#pragma once

#include "v00/ui/table/TableSignals.h"

class RouletteCompleteBetReason;
class RouletteGameData;
class RouletteGameStatus;
class RouletteProcessedObject;

class RouletteRoomSignals : public TableSignals {
    CLASS()
public:
    PROPERTY Ref<Signal<>> totalBetChanged();
    // Dispatched with each new state of the game, unless its status is Pending.
    PROPERTY Ref<Signal<Ref<RouletteProcessedObject>>> gameDataArrived();
    PROPERTY Ref<Signal<Ref<RouletteGameStatus>>> gameStatusChanged();
    // Dispatched when the player has seen the winning number.
    PROPERTY Ref<Signal<Ref<RouletteGameData>>> resultDisplayedOnScreen();
    PROPERTY Ref<Signal<Ref<RouletteCompleteBetReason>>> noMoreBetsPlease();
    PROPERTY Ref<Signal<>> gameBetsRepeated();
    PROPERTY Ref<Signal<>> betLevelChanged();
};
