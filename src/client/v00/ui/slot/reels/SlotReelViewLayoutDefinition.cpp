#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"

#include "common/geom/Dimension.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/reels/ReelSpin3D.h"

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
    Point beyond = getSymbolLocation(reelCount, lineCount);
    return make<Dimension>(beyond.x - reelHGap, beyond.y);
}

Point SlotReelViewLayoutDefinition::getMiddlePoint() const
{
    auto size = getReelsSize();
    return {size->width / 2, size->height / 2};
}

// ---- ReelSpin3D ----

ReelSpin3D::ReelSpin3D(Ref<RaraClip> clip, int reelNumber) : reelNumber(reelNumber)
{
    std::optional<int> lastY;
    for (int frame = 0; frame < clip->totalFrames(); ++frame) {
        clip->gotoAndStopFrame(frame);
        auto symbol = clip->getChildByName("symbol");
        if (!symbol)
            continue;
        int y = toInt32(symbol->y());
        if (lastY) {
            const ShapeData last = shapeDataByY[*lastY];
            for (int between = *lastY + 1; between < y; ++between)
                shapeDataByY[between] = last;
        }
        shapeDataByY[y] = {symbol->x(), symbol->skewX(), symbol->skewY(), symbol->scaleX(), symbol->scaleY()};
        lastY = y;
    }
}

void ReelSpin3D::threeDfy(Ref<DisplayObject> symbol)
{
    auto found = shapeDataByY.find(toInt32(symbol->y()));
    if (found == shapeDataByY.end())
        return;
    const ShapeData& shape = found->second;
    symbol->setX(shape.x);
    symbol->setSkewX(shape.skewX);
    symbol->setSkewY(shape.skewY);
    symbol->setScaleX(shape.scaleX);
    symbol->setScaleY(shape.scaleY);
}
