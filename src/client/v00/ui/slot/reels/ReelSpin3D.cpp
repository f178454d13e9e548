/*
 * Steps through a clip once to build a table from whole-number heights to shapes, then copies the
 * shape for a symbol's height onto that symbol.
 */
#include "v00/ui/slot/reels/ReelSpin3D.h"

#include "starpak/ui/RaraClip.h"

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
            // Heights that no frame hits take the shape of the frame before: with frames at 10 and
            // 13, heights 11 and 12 get the shape of 10.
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
