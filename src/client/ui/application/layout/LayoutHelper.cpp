/*
 * Measures assets in the coordinates of the virtual stage, so that assets with different parents
 * can be compared, and tests whether they collide horizontally.
 */
#include "ui/application/layout/LayoutHelper.h"

#include "common/gui/StageHelper.h"

Rectangle LayoutHelper::getComponentGlobalBounds(Ref<LayoutableAsset> asset)
{
    auto bounds = asset->bounds();
    auto parent = bounds->parent();
    double x = bounds->x(), y = bounds->y();
    // The corners are converted instead of the size, so the result includes the scaling of the
    // containers above.
    Point upperLeft = StageHelper::localToVirtual(parent, {x, y});
    Point upperRight = StageHelper::localToVirtual(parent, {x + bounds->width(), y});
    Point lowerLeft = StageHelper::localToVirtual(parent, {x, y + bounds->height()});
    return {upperLeft.x, upperLeft.y, upperRight.x - upperLeft.x, lowerLeft.y - upperLeft.y};
}

bool LayoutHelper::doLeftRightAssetsOverride(Ref<LayoutableAsset> leftAsset, Ref<LayoutableAsset> rightAsset)
{
    Rectangle left = getComponentGlobalBounds(leftAsset), right = getComponentGlobalBounds(rightAsset);
    return left.x > right.x || doRectOverrideHorizontally(left, right);
}

bool LayoutHelper::doRectOverrideHorizontally(Rectangle rect1, Rectangle rect2)
{
    // Only the rectangle that starts further left can reach into the other. Spans of 0 to 100 and
    // 100 to 150 touch, so they count as overlapping.
    return rect1.x < rect2.x ? rect1.right() >= rect2.x : rect2.right() >= rect1.x;
}
