#pragma once

#include "runtime/Runtime.h"

class Dimension;
class IReelSpin3D;
class MaskMethod;

// The geometry of a machine's reel window, measured from its art. Places are counted from the top left corner of the
// first reel.
class SlotReelViewLayoutDefinition : public Object {
    CLASS()
public:
    SlotReelViewLayoutDefinition(Point location, int reelCount, int lineCount, int reelHGap, int symbolTopPadding,
        double symbolWidth, double symbolHeight, Ref<MaskMethod> maskMethod = nullptr,
        Ref<List<double>> yOffsets = nullptr, Ref<List<Ref<IReelSpin3D>>> spin3D = nullptr);

    // From one line to the next.
    double getSymbolPaddedHeight() const { return symbolHeight + symbolTopPadding; }
    double getSymbolWidth() const { return symbolWidth; }
    Ref<Dimension> getSymbolSize() const;
    double getReelX(int reelNumber) const { return reelNumber * (symbolWidth + reelHGap); }

    Point getSymbolLocation(int reelNumber, int lineNumber = 0) const;
    Point getSymbolLocationWithOffset(int reel, int line) const;
    Rectangle getSymbolBounds(int reelNumber, int lineNumber) const;

    Ref<Dimension> getReelsSize() const;
    Point getMiddlePoint() const;

    // Of the reels in their frame.
    Point location;
    int reelCount;
    int lineCount;
    int reelHGap;
    // Above every line, the first too.
    int symbolTopPadding;
    double symbolWidth;
    double symbolHeight;
    Ref<MaskMethod> maskMethod;
    // By reel.
    const Ref<List<double>> yOffsets;
    // By reel; null for flat reels.
    const Ref<List<Ref<IReelSpin3D>>> spin3D;
};
