#pragma once

#include "data/lobby/RoomState.h"
#include "data/slot/FreeSpinsData.h"

// Each symbol of a racer moves it on; the first at the target wins its free spins.

class DerbyRacerData : public BaseOrvixRPCObject {
    CLASS(in derby)
public:
    RECEIVED Text symbol;
    RECEIVED int freeSpinsCount = 0, multiplier = 0, symbolCount = 0;
};

class DerbyRoomState : public RoomState {
    CLASS(in derby)
public:
    RECEIVED int racerTargetSymbolCount = 0;
    RECEIVED Ref<List<Ref<DerbyRacerData>>> derbyRacerDatas;

    // Null where there is none.
    Ref<DerbyRacerData> getRacerData(int index) const;
};

// The winner runs on alone, towards more free spins.
class DerbyFreeSpinsData : public FreeSpinsData {
    CLASS(in derby)
public:
    RECEIVED Text racerSymbol;
    RECEIVED int multiplier = 0, racerSymbolCount = 0, retriggerTargetSymbolCount = 0, freeSpinsCount = 0;
};
