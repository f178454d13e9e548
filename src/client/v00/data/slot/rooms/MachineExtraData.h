#pragma once

#include "common/utils/WeightList.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/SpinRequestExtraData.h"

class PrizeWheelPrize;
class TripleWildJackpotType;

// What single machines are told at their room's login, or add to a spin.

// So many scatters give so many free spins.
class FreeSpinsSymbolCount : public BaseOrvixRPCObject {
    CLASS(in loginresponse)
public:
    RECEIVED int symbolCount = 0, freeSpinsCount = 0;
};

class FreeSpinsSymbolCountLoginExtraData : public RoomLoginResponseExtraData {
    CLASS(in loginresponse)
public:
    RECEIVED Ref<List<Ref<FreeSpinsSymbolCount>>> freeSpinsSymbolCountList;
};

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

class ScoreJackpotLoginExtraData : public RoomLoginResponseExtraData {
    CLASS(in loginresponse)
public:
    RECEIVED int jackpotTargetScore = 0;
    RECEIVED double jackpotFactorFromTotalBet = 0;
};

class BlastLoginExtraData : public ScoreJackpotLoginExtraData {
    CLASS(in blast)
};

class Cars2LoginExtraData : public ScoreJackpotLoginExtraData {
    CLASS(in cars2)
};

class TreeLoginExtraData : public ScoreJackpotLoginExtraData {
    CLASS(in tree)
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
    RECEIVED_AS("prizes") Ref<List<Ref<PrizeWheelPrize>>> bonusPrizes;
};

class TwentyNudgeNudgeWeight : public BaseOrvixRPCObject, public virtual HasWeight {
    CLASS(in twentynudge)
public:
    RECEIVED Text value;
    PROPERTY int weight() override { return _weight; }

private:
    RECEIVED_AS("weight") int _weight = 0;
};

class TwentyNudgeNudgeWeightList : public BaseOrvixRPCObject {
    CLASS(in twentynudge)
public:
    RECEIVED Text symbolName;
    RECEIVED Ref<List<Ref<TwentyNudgeNudgeWeight>>> weights;
};

class TwentyNudgeLoginExtraData : public RoomLoginResponseExtraData {
    CLASS(in twentynudge)
public:
    RECEIVED Ref<List<Ref<TwentyNudgeNudgeWeightList>>> nudgeWeightLists;

    // Drawn by weight; null for a symbol that has none.
    Text getNudgeIndicatorForSymbol(Text symbolName);

private:
    Ref<Map<Text, Ref<WeightList>>> _indicators;
};

class SpinRequestFreeSpinsModeExtraData : public SpinRequestExtraData {
    CLASS(in fairies2)
public:
    SENT int freeSpinsMode = 0;
};
