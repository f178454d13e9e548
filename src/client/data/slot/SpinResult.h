#pragma once

#include "data/slot/ISymbolResult.h"
#include "data/slot/SymbolLocation.h"

class GenericSpinResultFeature;
class HashSet;
class PayoutSpinResultFeature;
class SpinResultFeature;
class SpinResultFeatureType;
class WinScale;

// What the server decided about one spin: the symbols that stay in sight, what they pay, and all else as features.
class SpinResult : public BaseOrvixRPCObject, public virtual ISymbolResult {
    CLASS()
public:
    using Features = List<Ref<SpinResultFeature>>;
    using Payouts = List<Ref<PayoutSpinResultFeature>>;

    // Names of symbols, by reel and line. A result without them can't be read.
    Ref<List<Ref<List<Text>>>> resultReels;
    RECEIVED double winAmount = 0;
    // Machines may append their own.
    RECEIVED Ref<Features> spinResultFeatures = make<Features>();
    RECEIVED double totalBet = 0;
    RECEIVED Text swappableReelsOrder;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

    // ---- The grid. A cell outside it raises a RangeError. ----
    int getReelCount() const { return resultReels->size(); }
    int getLineCount() override { return resultReels->first()->size(); }
    Text getSymbolAt(int reel, int line) const { return (*(*resultReels)[reel])[line]; }
    Text getSymbolAtLocation(Ref<SymbolLocation> location) const { return getSymbolAt(location->reel, location->line); }
    Ref<SymbolId> getSymbolId(int reel, int line) override;
    Ref<SymbolId> getSymbolIdAtLocation(Ref<SymbolLocation> location);
    Ref<List<Ref<SymbolId>>> getReelSymbols(int reel) override;
    // A copy.
    Ref<List<Ref<List<Text>>>> toStringVector() const;
    void setSymbolAt(int reel, int line, Ref<SymbolId> symbolId);
    bool containsSymbolId(Text symbolName) const;
    // The topmost one; null when there is none.
    Ref<SymbolLocation> getSymbolLocationsOnReel(int reel, Ref<SymbolId> symbolId) const;
    bool hasOnlyOneSymbol() const;
    // With each symbol, its reel and its line.
    void scanResult(Function<void(Ref<SymbolId>, int, int)> visit);

    // ---- The features. Of several that fit, the first; null when none does. ----
    Ref<Features> getSpinResultFeatures() const { return spinResultFeatures; }
    template <class T> Ref<T> feature() const { return as<T>(getSpinResultFeature(T::record().ref())); }
    Ref<SpinResultFeature> getSpinResultFeature(Ref<Class> featureClass) const;
    bool hasResultSpinFeature(Ref<Class> featureClass) const;
    Ref<SpinResultFeature> getSpinResultFeatureByType(Ref<SpinResultFeatureType> type) const;
    // Null, not empty, when there are none.
    Ref<Features> getSpinResultFeaturesByType(Ref<SpinResultFeatureType> type) const;
    Ref<GenericSpinResultFeature> getGenericSpinResultFeature(Text name);
    Ref<GenericSpinResultFeature> getGenericSpinResultFeatureStartsWith(Text prefix);

    // ---- The payouts ----
    // Highest first, in a new list. They are those that the result had when it was first asked.
    Ref<Payouts> getPayoutSpinResultFeatures();
    // One that the server has not sent; it counts even when they were asked for before.
    void appendPayout(Ref<PayoutSpinResultFeature> payout);
    bool hasPayoutSpinResultFeatures() const;
    // Each name, and each cell, once.
    Ref<HashSet> getPayoutSymbols() const;
    Ref<SymbolLocations> getPayoutWinningSymbols() const;
    Ref<Payouts> getSpinResultFeaturesBySymbol(Ref<SymbolId> symbolId) const;
    // Whether one payout has a cell on every reel.
    bool containsFullReelWin() const;
    static double higherFirstCompare(Ref<PayoutSpinResultFeature> x, Ref<PayoutSpinResultFeature> y);

    // ---- The win ----
    bool hasPayout() const { return winAmount > 0; }
    // Free spins and bonus games count, too.
    bool hasAnyWin() const;
    Ref<WinScale> getWinScale() const;
    Ref<WinScale> getWinScaleWithAmountSubtraction(double amount) const;

    // ---- What features of the room note for the flow, such as "muteSoundByWinScale" ----
    void putLocalProperty(Text key, Value value);
    Value getLocalProperty(Text key) const;

private:
    Ref<Payouts> payoutsAsSent() const;

    Ref<Record> _localProperties;
    Ref<Payouts> _sortedPayouts;
};
