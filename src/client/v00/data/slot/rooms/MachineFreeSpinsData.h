#pragma once

#include "data/slot/FreeSpinsData.h"
#include "runtime/Enum.h"

class RoamingWildSpinResultFeature;
class StickyWildSpinResultFeature;

// What the free spins of the older machines have beyond their count.

class DesertFreeSpinsData : public FreeSpinsData {
    CLASS(in desert)
public:
    RECEIVED Ref<RoamingWildSpinResultFeature> nextRoamingWild;
};

class FairiesFreeSpinsData : public FreeSpinsData {
    CLASS(in fairies)
public:
    RECEIVED int freeSpinsMode = 0, currentWildReelNumber = 0, nextWildReelNumber = 0;
};

class Fairies2FreeSpinsData : public FreeSpinsData {
    CLASS(in fairies2)
public:
    RECEIVED int freeSpinsMode = 0, currentWildReelNumber = 0, nextWildReelNumber = 0;
};

class HotFreeSpinsData : public FreeSpinsData {
    CLASS(in hot)
public:
    // For each free spin, the name of the slot that plays it.
    RECEIVED Ref<List<Text>> freeSpinsOrder;

    // The first one has.
    bool isSpinHasNewSlot(int index) const;
    // "#23": the second of its slot's three.
    Text getSpinCountFrameLabelForIndex(int index) const;
};

class IndianaFreeSpinsData : public FreeSpinsData {
    CLASS(in indiana)
public:
    RECEIVED Text expandingSymbol;
};

class XavierFreeSpinsData : public FreeSpinsData {
    CLASS(in xavier)
public:
    RECEIVED Text expandingSymbol;
};

class MasterFreeSpinsData : public FreeSpinsData {
    CLASS(in master)
public:
    RECEIVED int winMultiplier = 0;
};

class ParisFreeSpinsData : public FreeSpinsData {
    CLASS(in paris)
public:
    RECEIVED int winMultiplier = 0;
};

class SamuraiFreeSpinsData : public FreeSpinsData {
    CLASS(in samurai)
public:
    RECEIVED int winMultiplier = 0;
    RECEIVED double lastWinAmount = 0, lastDeltaWinAmount = 0;
};

class PresidentsFreeSpinsData : public FreeSpinsData {
    CLASS(in presidents)
public:
    RECEIVED Ref<List<int>> reelLengths;
};

class ZeusIIIFreeSpinsData : public FreeSpinsData {
    CLASS(in zeusiii)
public:
    RECEIVED Ref<StickyWildSpinResultFeature> stickyWildSpinResultFeature;
    RECEIVED int nextWildReelNumber = 0, multiplier = 0;
    RECEIVED Text featureName;
    RECEIVED Ref<List<Text>> introPicks;

    bool hasWildReel() const { return featureName == "wildreel"; }
    // Scripts know it by this spelling.
    bool hasStickyWlid() const { return featureName == "stickywild"; }
};

// ---- Those that are played in one of several modes ----

class JuliusFreeSpinsMode : public Enum {
    CLASS(in julius)
public:
    static Constant<JuliusFreeSpinsMode> WildReel, Multiplier;
};

class JuliusFreeSpinsData : public FreeSpinsData {
    CLASS(in julius)
public:
    RECEIVED Ref<JuliusFreeSpinsMode> freeSpinsMode;
    RECEIVED int nextWildReelNumber = 0;
    // Set by the machine.
    int multiplier = 0;
};

class KingdomsFreeSpinsMode : public Enum {
    CLASS(in kingdoms)
public:
    static Constant<KingdomsFreeSpinsMode> WildReel, RoamingWild;
};

class KingdomsFreeSpinsData : public FreeSpinsData {
    CLASS(in kingdoms)
public:
    RECEIVED Ref<KingdomsFreeSpinsMode> freeSpinsMode;
    RECEIVED int nextWildReelNumber = 0;
    RECEIVED Ref<RoamingWildSpinResultFeature> nextRoamingWild;
};

class OasisFreeSpinsMode : public Enum {
    CLASS(in oasis)
public:
    static Constant<OasisFreeSpinsMode> WildReel, RoamingWild;
};

class OasisFreeSpinsData : public FreeSpinsData {
    CLASS(in oasis)
public:
    RECEIVED Ref<OasisFreeSpinsMode> freeSpinsMode;
    RECEIVED int nextWildReelNumber = 0;
    RECEIVED Ref<RoamingWildSpinResultFeature> nextRoamingWild;
    RECEIVED int freeSpinsCount = 0;
};

class QuestFreeSpinsMode : public Enum {
    CLASS(in quest)
public:
    static Constant<QuestFreeSpinsMode> ExtraWilds, Multiplier;
};

class QuestFreeSpinsData : public FreeSpinsData {
    CLASS(in quest)
public:
    RECEIVED Ref<QuestFreeSpinsMode> freeSpinsMode;
};

class TurtlesFreeSpinsMode : public Enum {
    CLASS(in turtles)
public:
    static Constant<TurtlesFreeSpinsMode> ExtraWilds, Multiplier;
};

class TurtlesFreeSpinsData : public FreeSpinsData {
    CLASS(in turtles)
public:
    RECEIVED Ref<TurtlesFreeSpinsMode> freeSpinsMode;
};

class VikingsFreeSpinsMode : public Enum {
    CLASS(in vikings)
public:
    static Constant<VikingsFreeSpinsMode> ExtraWilds, Multiplier;
};

class VikingsFreeSpinsData : public FreeSpinsData {
    CLASS(in vikings)
public:
    RECEIVED Ref<VikingsFreeSpinsMode> freeSpinsMode;
};
