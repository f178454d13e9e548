#pragma once

#include "runtime/Runtime.h"

class Dimension;
class IReelSpin3D;
class MaskMethod;

// The geometry of a machine's reels, measured from its clips. The origin is the top left corner of the first reel.
class SlotReelViewLayoutDefinition : public Object {
    CLASS()
public:
    SlotReelViewLayoutDefinition(Point location, int reelCount, int lineCount, int reelHGap, int symbolTopPadding,
        double symbolWidth, double symbolHeight, Ref<MaskMethod> maskMethod = nullptr,
        Ref<List<double>> yOffsets = nullptr, Ref<List<Ref<IReelSpin3D>>> spin3D = nullptr);

    // The distance from the top of one line of symbols to the top of the next.
    double getSymbolPaddedHeight() const { return symbolHeight + symbolTopPadding; }
    double getSymbolWidth() const { return symbolWidth; }
    Ref<Dimension> getSymbolSize() const;
    double getReelX(int reelNumber) const { return reelNumber * (symbolWidth + reelHGap); }

    Point getSymbolLocation(int reelNumber, int lineNumber = 0) const;
    Point getSymbolLocationWithOffset(int reel, int line) const;
    Rectangle getSymbolBounds(int reelNumber, int lineNumber) const;

    Ref<Dimension> getReelsSize() const;
    Point getMiddlePoint() const;

    // The position of the reels in their frame.
    Point location;
    int reelCount;
    int lineCount;
    int reelHGap;
    // The space above each line of symbols, including the first.
    int symbolTopPadding;
    double symbolWidth;
    double symbolHeight;
    Ref<MaskMethod> maskMethod;
    // The vertical offset of each reel.
    const Ref<List<double>> yOffsets;
    // The objects that make each reel look curved. Null if the reels are flat.
    const Ref<List<Ref<IReelSpin3D>>> spin3D;
};
