/*
 * Computes the positions and sizes of symbols and reels from the counts, the symbol size and the
 * gaps. getSymbolLocation is the base from which the bounds, the shifted location and the total
 * size are derived. The offsets of the reels affect only getSymbolLocationWithOffset.
 */
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"

#include "common/geom/Dimension.h"
#include "v00/ui/slot/reels/ReelSpin3D.h"

// Without yOffsets, each reel gets an offset of 0. A negative reelCount is raised to 0 first,
// since it would turn into a huge size_t.
SlotReelViewLayoutDefinition::SlotReelViewLayoutDefinition(Point location, int reelCount, int lineCount, int reelHGap,
    int symbolTopPadding, double symbolWidth, double symbolHeight, Ref<MaskMethod> maskMethod,
    Ref<List<double>> yOffsets, Ref<List<Ref<IReelSpin3D>>> spin3D)
    : location(location), reelCount(reelCount), lineCount(lineCount), reelHGap(reelHGap),
      symbolTopPadding(symbolTopPadding), symbolWidth(symbolWidth), symbolHeight(symbolHeight),
      maskMethod(std::move(maskMethod)),
      yOffsets(yOffsets ? yOffsets : make<List<double>>(std::vector<double>(size_t(std::max(reelCount, 0))))),
      spin3D(std::move(spin3D))
{
}

Ref<Dimension> SlotReelViewLayoutDefinition::getSymbolSize() const
{
    return make<Dimension>(symbolWidth, symbolHeight);
}

Point SlotReelViewLayoutDefinition::getSymbolLocation(int reelNumber, int lineNumber) const
{
    return {getReelX(reelNumber), lineNumber * getSymbolPaddedHeight() + symbolTopPadding};
}

Point SlotReelViewLayoutDefinition::getSymbolLocationWithOffset(int reel, int line) const
{
    Point place = getSymbolLocation(reel, line);
    return {place.x, place.y + (reel < yOffsets->size() ? yOffsets[reel] : 0)};
}

Rectangle SlotReelViewLayoutDefinition::getSymbolBounds(int reelNumber, int lineNumber) const
{
    Point place = getSymbolLocation(reelNumber, lineNumber);
    return {place.x, place.y, symbolWidth, symbolHeight};
}

Ref<Dimension> SlotReelViewLayoutDefinition::getReelsSize() const
{
    // The cell beyond the last reel and line. With 5 reels of width 100 and gap 10, its x is 550,
    // and removing the surplus gap gives 540.
    Point beyond = getSymbolLocation(reelCount, lineCount);
    return make<Dimension>(beyond.x - reelHGap, beyond.y);
}

Point SlotReelViewLayoutDefinition::getMiddlePoint() const
{
    auto size = getReelsSize();
    return {size->width / 2, size->height / 2};
}
