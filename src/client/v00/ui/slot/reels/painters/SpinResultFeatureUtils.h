#pragma once

#include "runtime/Runtime.h"

class SpinResult;
class SpinResultFeature;
class SymbolLocation;

// Reads data from the features of a spin result. A feature is a part of the result, such as a payout.
class SpinResultFeatureUtils : public Object {
    CLASS()
public:
    using Features = List<Ref<SpinResultFeature>>;

    // Returns the number of the feature's bet line, or -1 if it isn't on a bet line.
    static int getBetLineNumber(Ref<SpinResultFeature> feature);
    static Ref<List<int>> getBetLineNumbers(Ref<Features> features = nullptr);
    static bool isPartOfBetLine(Ref<SpinResultFeature> feature) { return getBetLineNumber(feature) != -1; }
    // Returns the features that are won from left to right, or, if `leftToRight` is false, all others.
    static Ref<Features> getLTRFeatures(Ref<Features> features, bool leftToRight);
    // Returns the locations of all symbols that disappear from the reels (collapse), without duplicates.
    static Ref<List<Ref<SymbolLocation>>> getAllCollapsedSymbols(Ref<SpinResult> spinResult);
};
