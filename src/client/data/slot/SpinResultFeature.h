#pragma once

#include "data/slot/PropertyObject.h"
#include "data/slot/SymbolLocation.h"

class SpinResult;
class SymbolType;

// By which features are chosen without naming their class.
class SpinResultFeatureType : public Enum {
    CLASS()
public:
    static Constant<SpinResultFeatureType> FreeSpinsExtraSpinsSpinResultFeature, General, Payout, RaraJackpot,
        LingoJackpot, WinMultiplierSpinResultFeature, MysterySymbolSpinResultFeature, GenericSpinResultFeature,
        MultiGenericSpinResultFeature, StickyWildSpinResultFeature, FreeSpinsSpinResultFeature, BuddyAttack;
};

// Something that the server decided about a spin beside its symbols, and the cells that it concerns. The kinds are in
// SpinResultFeatures.h.
class SpinResultFeature : public PropertyObject {
    CLASS()
public:
    RECEIVED Ref<SymbolLocations> symbolLocations = make<SymbolLocations>();

    virtual Ref<SpinResultFeatureType> getType() const { return SpinResultFeatureType::General; }

    Ref<SymbolLocations> getSymbolLocations() const { return symbolLocations; }
    PROPERTY int symbolCount() const { return symbolLocations->size(); }
    Ref<SymbolLocation> getSymbolLocation(int index) const { return (*symbolLocations)[index]; }
    Ref<SymbolLocation> getFirstSymbolLocation() const { return getSymbolLocation(0); }
    // The first one; an error when there is none.
    PROPERTY Ref<SymbolLocation> location() const;
    // Null and -1 when it has no cell on that reel.
    Ref<SymbolLocation> getSymbolLocationAtReel(int reel) const;
    int getLineNumberAtReel(int reel) const;
    bool isLeftToRightWin() const { return bool(getSymbolLocationAtReel(0)); }
    // The number is a place in the list of cells, which is the reel only for a win from the left.
    bool hasSymbolTypeAt(Ref<SpinResult> result, int reelNumber, Ref<SymbolType> symbolType) const;

    Ref<List<Ref<SpinResultFeature>>> asVector() { return asList(this); }
    static Ref<List<Ref<SpinResultFeature>>> asList(Ref<SpinResultFeature> feature);
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// A feature that may lie on a bet line.
class BetLineNumberFeature : public Interface {
    INTERFACE()
    // From 0; -1 when it lies on none.
    virtual int getBetLineNumber() const = 0;
};

// A feature whose cells collapse.
class ISymbolCollapser : public Interface {
    INTERFACE()
};
