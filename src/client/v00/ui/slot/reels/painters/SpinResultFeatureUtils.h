#pragma once

#include "runtime/Runtime.h"

class SpinResult;
class SpinResultFeature;
class SymbolLocation;

class SpinResultFeatureUtils : public Object {
    CLASS()
public:
    using Features = List<Ref<SpinResultFeature>>;

    // -1 for one that lies on no bet line.
    static int getBetLineNumber(Ref<SpinResultFeature> feature);
    static Ref<List<int>> getBetLineNumbers(Ref<Features> features = nullptr);
    static bool isPartOfBetLine(Ref<SpinResultFeature> feature) { return getBetLineNumber(feature) != -1; }
    // Those that begin on the first reel, or those that don't.
    static Ref<Features> getLTRFeatures(Ref<Features> features, bool leftToRight);
    // Each cell once.
    static Ref<List<Ref<SymbolLocation>>> getAllCollapsedSymbols(Ref<SpinResult> spinResult);
};
