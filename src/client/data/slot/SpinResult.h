#pragma once

#include "data/slot/ISymbolResult.h"
#include "data/slot/SymbolLocation.h"

class GenericSpinResultFeature;
class HashSet;
class PayoutSpinResultFeature;
class SpinResultFeature;
class SpinResultFeatureType;
class WinScale;

// The result of one spin: the visible symbols, the wins and other features.
class SpinResult : public BaseOrvixRPCObject, public virtual ISymbolResult {
    CLASS()
public:
    using Features = List<Ref<SpinResultFeature>>;
    using Payouts = List<Ref<PayoutSpinResultFeature>>;

    // The names of the symbols for each reel and line. The server must always send them.
    Ref<List<Ref<List<Text>>>> resultReels;
    RECEIVED double winAmount = 0;
    // What has happened in the spin, such as wins and free spins. Slot machines can add their own features.
    RECEIVED Ref<Features> spinResultFeatures = make<Features>();
    RECEIVED double totalBet = 0;
    RECEIVED Text swappableReelsOrder;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

    // ---- Symbols. Positions outside the reels cause a RangeError ----
    int getReelCount() const { return resultReels->size(); }
    int getLineCount() override { return resultReels->first()->size(); }
    Text getSymbolAt(int reel, int line) const { return (*(*resultReels)[reel])[line]; }
    Text getSymbolAtLocation(Ref<SymbolLocation> location) const { return getSymbolAt(location->reel, location->line); }
    Ref<SymbolId> getSymbolId(int reel, int line) override;
    Ref<SymbolId> getSymbolIdAtLocation(Ref<SymbolLocation> location);
    Ref<List<Ref<SymbolId>>> getReelSymbols(int reel) override;
    // Returns a copy of the symbols' names, with one list for each reel.
    Ref<List<Ref<List<Text>>>> toStringVector() const;
    void setSymbolAt(int reel, int line, Ref<SymbolId> symbolId);
    bool containsSymbolId(Text symbolName) const;
    // Returns the first position of the symbol on the reel, or null if it isn't there.
    Ref<SymbolLocation> getSymbolLocationsOnReel(int reel, Ref<SymbolId> symbolId) const;
    bool hasOnlyOneSymbol() const;
    // Calls the function with each symbol, its reel and its line.
    void scanResult(Function<void(Ref<SymbolId>, int, int)> visit);

    // ---- Features. These return the first one that fits, or null ----
    Ref<Features> getSpinResultFeatures() const { return spinResultFeatures; }
    template <class T> Ref<T> feature() const { return as<T>(getSpinResultFeature(T::record().ref())); }
    Ref<SpinResultFeature> getSpinResultFeature(Ref<Class> featureClass) const;
    bool hasResultSpinFeature(Ref<Class> featureClass) const;
    Ref<SpinResultFeature> getSpinResultFeatureByType(Ref<SpinResultFeatureType> type) const;
    // Returns all features of this type. Returns null instead of an empty list if there are none.
    Ref<Features> getSpinResultFeaturesByType(Ref<SpinResultFeatureType> type) const;
    Ref<GenericSpinResultFeature> getGenericSpinResultFeature(Text name);
    Ref<GenericSpinResultFeature> getGenericSpinResultFeatureStartsWith(Text prefix);

    // ---- Payouts ----
    // Returns the winning combinations in a new list, with the highest payouts first. Payouts that were added later
    // without appendPayout are missing.
    Ref<Payouts> getPayoutSpinResultFeatures();
    // Adds a payout that the server has not sent.
    void appendPayout(Ref<PayoutSpinResultFeature> payout);
    bool hasPayoutSpinResultFeatures() const;
    // These functions return the symbols and the positions of all payouts. Each appears only once.
    Ref<HashSet> getPayoutSymbols() const;
    Ref<SymbolLocations> getPayoutWinningSymbols() const;
    Ref<Payouts> getSpinResultFeaturesBySymbol(Ref<SymbolId> symbolId) const;
    // Whether a single payout includes a symbol on each reel.
    bool containsFullReelWin() const;
    static double higherFirstCompare(Ref<PayoutSpinResultFeature> x, Ref<PayoutSpinResultFeature> y);

    // ---- Win ----
    bool hasPayout() const { return winAmount > 0; }
    // Returns whether the player has won anything, including free spins or a bonus game.
    bool hasAnyWin() const;
    Ref<WinScale> getWinScale() const;
    Ref<WinScale> getWinScaleWithAmountSubtraction(double amount) const;

    // ---- Values that features of the room store for each other, such as "muteSoundByWinScale" ----
    void putLocalProperty(Text key, Value value);
    Value getLocalProperty(Text key) const;

private:
    Ref<Payouts> payoutsAsSent() const;

    Ref<Record> _localProperties;
    Ref<Payouts> _sortedPayouts;
};
