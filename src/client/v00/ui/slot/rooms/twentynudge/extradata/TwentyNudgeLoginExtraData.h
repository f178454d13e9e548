#pragma once

#include "common/utils/WeightList.h"
#include "data/lobby/RoomLoginResponse.h"

class TwentyNudgeNudgeWeight : public BaseOrvixRPCObject, public virtual HasWeight {
    CLASS()
public:
    RECEIVED Text value;
    PROPERTY int weight() override { return _weight; }

private:
    RECEIVED_AS("weight") int _weight = 0;
};

class TwentyNudgeNudgeWeightList : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text symbolName;
    RECEIVED Ref<List<Ref<TwentyNudgeNudgeWeight>>> weights;
};

class TwentyNudgeLoginExtraData : public RoomLoginResponseExtraData {
    CLASS()
public:
    RECEIVED Ref<List<Ref<TwentyNudgeNudgeWeightList>>> nudgeWeightLists;

    // Returns one of the symbol's nudge indicators, chosen at random by the weights that the server has sent. Returns
    // null if the symbol has none.
    Text getNudgeIndicatorForSymbol(Text symbolName);

private:
    Ref<Map<Text, Ref<WeightList>>> _indicators;
};
