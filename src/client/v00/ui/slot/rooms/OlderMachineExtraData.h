/*
 * Declares data objects whose marked fields are received at a room's login or sent with a spin.
 * They hold values and hardly any logic. Machines with the same data inherit it from a common base
 * and add only a class in their own package.
 */
#pragma once

#include "data/slot/SpinRequestExtraData.h"
#include "v00/data/slot/rooms/MachineExtraData.h"

class PrizeWheelPrize;
class TripleWildJackpotType;

// Data that single machines receive in the response to a room's login, or send with the request for a spin.

// Says how many free spins the player wins with a certain number of scatters.
class FreeSpinsSymbolCount : public BaseOrvixRPCObject {
    CLASS(in loginresponse)
public:
    RECEIVED int symbolCount = 0, freeSpinsCount = 0;
};

class FreeSpinsSymbolCountLoginExtraData : public RoomLoginResponseExtraData {
    CLASS(in loginresponse)
public:
    // Null until a response has filled it, unlike the numbers in these classes, which start at 0.
    RECEIVED Ref<List<Ref<FreeSpinsSymbolCount>>> freeSpinsSymbolCountList;
};

// Adds no fields: like its siblings below, it differs from the base only in name and package.
class ArcticLoginExtraData : public FreeSpinsSymbolCountLoginExtraData {
    CLASS(in arctic)
};

class PalmsLoginExtraData : public FreeSpinsSymbolCountLoginExtraData {
    CLASS(in palms)
};

class TigerLoginExtraData : public FreeSpinsSymbolCountLoginExtraData {
    CLASS(in tiger)
};

class TurkeyLoginExtraData : public FreeSpinsSymbolCountLoginExtraData {
    CLASS(in turkey)
};

class BlastLoginExtraData : public ScoreJackpotLoginExtraData {
    CLASS(in blast)
};

class TripleWildLoginExtraData : public RoomLoginResponseExtraData {
    CLASS(in triplewild)
public:
    RECEIVED double smallJackpotFactorFromTotalBet = 0, bigJackpotFactorFromTotalBet = 0;

    double getFactorFromTotalBet(Ref<TripleWildJackpotType> jackpotType) const;
};

class DoubleWheelLoginExtraData : public RoomLoginResponseExtraData {
    CLASS(in doublewheel)
public:
    RECEIVED Ref<List<Ref<PrizeWheelPrize>>> freeSpinsCounts, multipliers;
};

class Wheel3RMLoginExtraData : public RoomLoginResponseExtraData {
    CLASS(in wheel3rm)
public:
    // The data calls this field "prizes", so the string must match the server's name, while the
    // member can be renamed freely.
    RECEIVED_AS("prizes") Ref<List<Ref<PrizeWheelPrize>>> bonusPrizes;
};

class SpinRequestFreeSpinsModeExtraData : public SpinRequestExtraData {
    CLASS(in fairies2)
public:
    // Stays 0 in the request unless the caller sets it.
    SENT int freeSpinsMode = 0;
};
