#pragma once

#include "data/lobby/RoomState.h"
#include "data/slot/FreeSpinsData.h"

// A race between symbols. Each racer advances with its symbols on the reels, and the first one to reach the target wins
// its free spins.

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

    // Returns the data of the racer with this index, or null if there is none.
    Ref<DerbyRacerData> getRacerData(int index) const
    {
        return derbyRacerDatas && index >= 0 && index < derbyRacerDatas->size() ? (*derbyRacerDatas)[index] : nullptr;
    }
};

// The free spins of the race's winner, which continues alone and can win more free spins.
class DerbyFreeSpinsData : public FreeSpinsData {
    CLASS(in derby)
public:
    RECEIVED Text racerSymbol;
    RECEIVED int multiplier = 0, racerSymbolCount = 0, retriggerTargetSymbolCount = 0, freeSpinsCount = 0;
};
