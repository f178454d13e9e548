/*
 * Scales clips of a slot machine so that marker clips inside them fit the virtual stage. The clips
 * named "resizableAsset_*" are collected once from the main clip and fitted after every room
 * layout, while other clips can be sent in through a shared signal. Both paths end in
 * resizeAssetToStage(), and aspect hooks can take over each step.
 */
#include "v00/ui/slot/ResizableSlotAssetsManager.h"

#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/utils/SlotSharedSignal.h"

void ResizableSlotAssetsManager::processClip(Ref<RaraClip> mainClip)
{
    if (notifyAspect<"ResizableSlotAssetsManager.processClip">(this, mainClip))
        return;
    _resizableAssets = mainClip->fishRaraClips("resizableAsset_*");
    SlotRoomManager::instance->signals()->roomLayoutEnded()->add(this, &ResizableSlotAssetsManager::onRoomLayoutEnded);
    SlotSharedSignal::instance->register_(EVENT_NAME, {this, &ResizableSlotAssetsManager::onResizeAssetRequest});
}

Ref<RaraClip> ResizableSlotAssetsManager::component()
{
    // Null unless a hook supplies a clip.
    return notifyAspect<"ResizableSlotAssetsManager.component", Ref<RaraClip>>(this).value_or(nullptr);
}

void ResizableSlotAssetsManager::onResizeAssetRequest(Ref<RaraClip> clip)
{
    if (!notifyAspect<"ResizableSlotAssetsManager.onResizeAssetRequest">(this, clip))
        resizeAssetToStage(clip);
}

void ResizableSlotAssetsManager::onRoomLayoutEnded()
{
    if (notifyAspect<"ResizableSlotAssetsManager.onRoomLayoutEnded">(this) || !_resizableAssets)
        return;
    // Goes through a copy, so that a hook may change the list meanwhile.
    for (auto asset : _resizableAssets->copy())
        resizeAssetToStage(asset);
}

void ResizableSlotAssetsManager::resizeAssetToStage(Ref<RaraClip> asset)
{
    if (notifyAspect<"ResizableSlotAssetsManager.resizeAssetToStage">(this, asset))
        return;
    auto mobile = asset->fishRaraClip("mobileStageBounds");
    auto web = asset->fishRaraClip("webStageBounds");
    auto common = asset->fishRaraClip("stageBounds");
    // The markers only serve for measuring, so all are hidden, even those for the other platform.
    for (auto& bounds : {mobile, web, common})
        if (bounds)
            bounds->setVisible(false);
    // The common bounds come first. The platform's own bounds are measured after that scaling, so
    // they have the last word.
    resizeAssetsByBounds(common, asset);
    resizeAssetsByBounds(Platform::current->isMobile() ? mobile : web, asset);
}

void ResizableSlotAssetsManager::resizeAssetsByBounds(Ref<RaraClip> bounds, Ref<RaraClip> asset)
{
    if (notifyAspect<"ResizableSlotAssetsManager.resizeAssetsByBounds">(this, bounds, asset) || !bounds)
        return;
    Rectangle onStage = GuiUtils::boundsOnContainer(bounds, StageHelper::virtualStage());
    // The smaller ratio keeps all of the bounds on the stage: bounds of 600 x 500 on a stage of
    // 1200 x 800 give min(2, 1.6) = 1.6, and grow to 960 x 800.
    double factor =
        std::min(StageHelper::virtualStageWidth() / onStage.width, StageHelper::virtualStageHeight() / onStage.height);
    // Empty bounds lead to a division by zero, and such a factor would ruin the clip's scale.
    if (!std::isfinite(factor) || factor <= 0)
        return;
    // Multiplies the present scale, which the measured bounds already include. Once they fit, the
    // factor is 1 and another layout changes nothing.
    asset->setScaleX(asset->scaleX() * factor);
    asset->setScaleY(asset->scaleY() * factor);
}
