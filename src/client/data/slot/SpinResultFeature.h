#pragma once

#include "data/slot/PropertyObject.h"
#include "data/slot/SymbolLocation.h"

class SpinResult;
class SymbolType;

// The kind of a SpinResultFeature. Other code uses it to find features without knowing their classes.
class SpinResultFeatureType : public Enum {
    CLASS()
public:
    static Constant<SpinResultFeatureType> FreeSpinsExtraSpinsSpinResultFeature, General, Payout, RaraJackpot,
        LingoJackpot, WinMultiplierSpinResultFeature, MysterySymbolSpinResultFeature, GenericSpinResultFeature,
        MultiGenericSpinResultFeature, StickyWildSpinResultFeature, FreeSpinsSpinResultFeature, BuddyAttack;
};

// Something that has happened in a spin, such as a win, and the positions of its symbols. SpinResultFeatures.h contains
// the derived classes.
class SpinResultFeature : public PropertyObject {
    CLASS()
public:
    RECEIVED Ref<SymbolLocations> symbolLocations = make<SymbolLocations>();

    virtual Ref<SpinResultFeatureType> getType() const { return SpinResultFeatureType::General; }

    Ref<SymbolLocations> getSymbolLocations() const { return symbolLocations; }
    PROPERTY int symbolCount() const { return symbolLocations->size(); }
    Ref<SymbolLocation> getSymbolLocation(int index) const { return (*symbolLocations)[index]; }
    Ref<SymbolLocation> getFirstSymbolLocation() const { return getSymbolLocation(0); }
    // Returns the first of the feature's positions. Throws an error if there is none.
    PROPERTY Ref<SymbolLocation> location() const;
    // These functions return the position and the line of the feature's symbol on this reel. If there is none, they
    // return null and -1.
    Ref<SymbolLocation> getSymbolLocationAtReel(int reel) const;
    int getLineNumberAtReel(int reel) const;
    bool isLeftToRightWin() const { return bool(getSymbolLocationAtReel(0)); }
    // Returns whether the symbol at one of the feature's positions has this type. `reelNumber` is an index in the list
    // of positions. It is the same as the reel only if the feature starts on the first reel.
    bool hasSymbolTypeAt(Ref<SpinResult> result, int reelNumber, Ref<SymbolType> symbolType) const;

    Ref<List<Ref<SpinResultFeature>>> asVector() { return asList(this); }
    static Ref<List<Ref<SpinResultFeature>>> asList(Ref<SpinResultFeature> feature);
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// A feature that can belong to a bet line.
class BetLineNumberFeature : public Interface {
    INTERFACE()
    // Returns the number of the bet line, which starts at 0. Returns -1 if the feature doesn't belong to a bet line.
    virtual int getBetLineNumber() const = 0;
};

// A feature whose symbols disappear, so that others fall down.
class ISymbolCollapser : public Interface {
    INTERFACE()
};
