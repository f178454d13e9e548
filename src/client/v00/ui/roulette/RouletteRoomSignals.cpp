/*
 * Provides the signals of a roulette room, each fetched by a name that equals its accessor's. A
 * new signal needs a name that isn't used here yet.
 */
#include "v00/ui/roulette/RouletteRoomSignals.h"

#include "data/roulette/RouletteRequests.h"
#include "data/roulette/RouletteResponses.h"

Ref<Signal<>> RouletteRoomSignals::totalBetChanged() { return signalNamed<>("totalBetChanged"); }
Ref<Signal<>> RouletteRoomSignals::gameBetsRepeated() { return signalNamed<>("gameBetsRepeated"); }
// Carries no data, so a listener reads the new state itself, as RouletteMainStage::showTable()
// does from RouletteRoomPm.
Ref<Signal<>> RouletteRoomSignals::betLevelChanged() { return signalNamed<>("betLevelChanged"); }

Ref<Signal<Ref<RouletteProcessedObject>>> RouletteRoomSignals::gameDataArrived()
{
    return signalNamed<Ref<RouletteProcessedObject>>("gameDataArrived");
}

Ref<Signal<Ref<RouletteGameStatus>>> RouletteRoomSignals::gameStatusChanged()
{
    return signalNamed<Ref<RouletteGameStatus>>("gameStatusChanged");
}

// Passes the game's data along, so listeners needn't fetch it.
Ref<Signal<Ref<RouletteGameData>>> RouletteRoomSignals::resultDisplayedOnScreen()
{
    return signalNamed<Ref<RouletteGameData>>("resultDisplayedOnScreen");
}

Ref<Signal<Ref<RouletteCompleteBetReason>>> RouletteRoomSignals::noMoreBetsPlease()
{
    return signalNamed<Ref<RouletteCompleteBetReason>>("noMoreBetsPlease");
}
