#pragma once

#include "data/slot/FreeSpinsData.h"
#include "runtime/Enum.h"

class RoamingWildSpinResultFeature;
class StickyWildSpinResultFeature;

// Additional data for the free spins of the older machines.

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
    // For each free spin, the name of the machine that plays it.
    RECEIVED Ref<List<Text>> freeSpinsOrder;

    // Returns true if that free spin is played on another machine than the one before. Always true for the first.
    bool isSpinHasNewSlot(int index) const;
    // Returns the label for the counter, such as "#23" for the second of three spins on the same machine.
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
    // Returns whether wilds stick during the free spins. The name is misspelled on purpose, because scripts use it.
    bool hasStickyWlid() const { return featureName == "stickywild"; }
};

// ---- Free spins with several modes ----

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
    // The multiplier of the wins. It isn't sent by the server, but set by the machine.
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
