#pragma once

#include "data/slot/SpinResultFeature.h"

class MiniGameData;
class SymbolId;

// The features that can occur in all slot machines. Members that start as -1 become 0 if the server doesn't send them.

// ---- Wins ----

// A winning combination of symbols.
class PayoutSpinResultFeature :
    public SpinResultFeature,
    public virtual BetLineNumberFeature,
    public virtual ISymbolCollapser {
    CLASS()
public:
    RECEIVED int betLineNumber = 0;
    RECEIVED double winAmount = -1;
    RECEIVED Text payingSymbol;

    Ref<SymbolId> getPayingSymbol() const;
    static double compareDesc(Ref<PayoutSpinResultFeature> x, Ref<PayoutSpinResultFeature> y)
    {
        return y->winAmount - x->winAmount;
    }
    static double compareAsc(Ref<PayoutSpinResultFeature> x, Ref<PayoutSpinResultFeature> y)
    {
        return x->winAmount - y->winAmount;
    }

    int getBetLineNumber() const override { return betLineNumber; }
    Ref<SpinResultFeatureType> getType() const override { return SpinResultFeatureType::Payout; }
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class WinMultiplierSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED double multiplier = -1;

    Ref<SpinResultFeatureType> getType() const override
    {
        return SpinResultFeatureType::WinMultiplierSpinResultFeature;
    }
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class BonusCoinsSpinsSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED double winAmount = 0;
};

// ---- Free spins ----

class FreeSpinsSpinResultFeature : public SpinResultFeature, public virtual BetLineNumberFeature {
    CLASS()
public:
    RECEIVED int betLineNumber = -1;
    RECEIVED int freeSpinsCount = 0;

    int getBetLineNumber() const override { return betLineNumber; }
    Ref<SpinResultFeatureType> getType() const override { return SpinResultFeatureType::FreeSpinsSpinResultFeature; }
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class FreeSpinsExtraSpinsSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED int addition = 0;

    Ref<SpinResultFeatureType> getType() const override
    {
        return SpinResultFeatureType::FreeSpinsExtraSpinsSpinResultFeature;
    }
};

class FreeSpinsExtraMultiplierSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED int addition = 0;
};

class FreeSpinsSymbolDoubleValue : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<SymbolLocation> symbolLocation;
    RECEIVED int winValue = 0, otherValue = 0;
};

class FreeSpinsSymbolDoubleValueSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Ref<List<Ref<FreeSpinsSymbolDoubleValue>>> freeSpinsSymbolDoubleValues =
        make<List<Ref<FreeSpinsSymbolDoubleValue>>>();

    // Returns the two values of the symbol at this position, or null if it has none.
    Ref<FreeSpinsSymbolDoubleValue> getFreeSpinsSymbolDoubleValueForLocation(Ref<SymbolLocation> location) const;
};

// ---- Features that are distinguished by their names. Their values are properties ----

class GenericSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Text name;

    Ref<SpinResultFeatureType> getType() const override { return SpinResultFeatureType::GenericSpinResultFeature; }
};

// A feature that consists of several others. SpinResult::getGenericSpinResultFeature doesn't find the features in it.
class MultiGenericSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Ref<List<Ref<GenericSpinResultFeature>>> features = make<List<Ref<GenericSpinResultFeature>>>();
    RECEIVED Text name;

    Ref<SpinResultFeatureType> getType() const override { return SpinResultFeatureType::MultiGenericSpinResultFeature; }
};

// ---- Symbols that stay, move or change ----

class StickyWildSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Text symbol;
    // The positions of the wild symbols that stay on the reels: those from earlier spins, and those that this spin has
    // added.
    RECEIVED Ref<SymbolLocations> oldStickWilds = make<SymbolLocations>(), newStickWilds = make<SymbolLocations>();

    Ref<SymbolLocations> getOldStickWilds() const { return oldStickWilds; }
    Ref<SymbolLocations> getNewStickWilds() const { return newStickWilds; }
    Ref<SymbolLocations> getAllStickyWilds() const;
    // These functions return the reels of the sticky wilds, with one entry for each position. So a reel can appear
    // several times.
    Ref<List<int>> getNewStickReels() const;
    Ref<List<int>> getAllStickReels() const;
    Ref<SymbolLocations> getNewStickWildsOnReel(int reelNumber) const;
    Ref<SymbolLocations> getOldStickWildsOnReel(int reelNumber) const;
    // Returns whether `symbolLocations` contains this position. The lists of old and new wilds are not searched.
    bool contains(Ref<SymbolLocation> location) const { return location->isAmong(symbolLocations); }

    Ref<SpinResultFeatureType> getType() const override { return SpinResultFeatureType::StickyWildSpinResultFeature; }
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class RoamingWildSpinResultFeature : public SpinResultFeature {
    CLASS()
};

class WildSymbolReplacerSpinResultFeature : public SpinResultFeature {
    CLASS()
};

class MysterySymbolSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Text mysterySymbol;

    Ref<SpinResultFeatureType> getType() const override
    {
        return SpinResultFeatureType::MysterySymbolSpinResultFeature;
    }
};

class SwappableSymbolSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    // The names of the placeholders and of the symbols that they represent in this spin.
    RECEIVED Ref<Map<Text, Text>> swappableSymbols = make<Map<Text, Text>>();

    Ref<SymbolId> getSymbolIdOfSwappableSymbolId(Text swappableSymbolName) const;
};

// ---- Bonus games ----

class BonusGameSpinResultFeature : public SpinResultFeature, public virtual BetLineNumberFeature {
    CLASS()
public:
    RECEIVED int betLineNumber = -1;

    int getBetLineNumber() const override { return betLineNumber; }
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class PicksBonusGameSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Ref<List<Text>> picks = make<List<Text>>();
    RECEIVED int lastPickIndex = 0, initialPicksLeft = 0;
};

class MultiPhasePicksBonusGameSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Ref<List<Ref<PicksBonusGameSpinResultFeature>>> picksBonusGameSpinResultFeatures =
        make<List<Ref<PicksBonusGameSpinResultFeature>>>();
};

class MatchSymbolsBonusGameSymbol : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text symbol;
    RECEIVED double amount = 0;
};

class MatchSymbolsBonusGameSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Ref<List<Ref<MatchSymbolsBonusGameSymbol>>> symbolDefinitions =
        make<List<Ref<MatchSymbolsBonusGameSymbol>>>();
    RECEIVED Ref<List<Text>> symbolsOrder = make<List<Text>>();
    RECEIVED Text winningSymbol;
    RECEIVED double winAmount = 0;
};

class MiniGameSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Ref<MiniGameData> miniGameData;
};

// ---- Features of single slot machines ----

class RainbowSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Ref<List<int>> rainbowReels = make<List<int>>();
    RECEIVED Text rainbowSymbol;
};

class TikiWildReelData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int reelNumber = 0, multiplier = 0;
};

class TikiSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Ref<List<Ref<TikiWildReelData>>> wildReelDataList = make<List<Ref<TikiWildReelData>>>();
};

class BuddyAttackSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Text symbolName;
    RECEIVED double damage = 0;

    Ref<SpinResultFeatureType> getType() const override { return SpinResultFeatureType::BuddyAttack; }
};
