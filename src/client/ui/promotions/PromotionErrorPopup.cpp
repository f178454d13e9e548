/*
 * Waits until the lazy feature with the popup's art is loaded, then marks the promotion as seen,
 * forgets its code and builds the clip.
 */
#include "ui/promotions/PromotionErrorPopup.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/HostVarsManager.h"
#include "data/promotion/PromotionData.h"
#include "ui/application/lazy/LazyFeature.h"

PromotionErrorPopup::PromotionErrorPopup(Ref<PromotionData> promotion) : _promotion(promotion)
{
    _closePopupOnBackButton = true;
}

void PromotionErrorPopup::showImpl()
{
    initOnFeatureLoaded(LazyFeature::PromotionPopups, {this, &PromotionErrorPopup::init});
}

void PromotionErrorPopup::init()
{
    _promotion->markSeenByUser();
    HostVarsManager::forgetPromotionCode(_promotion->promotionCode);
    popup = GuiUtils::createClip("com.orvanta.promotions.PromotionErrorPopup");
    // Without a status, "reason" is left as the clip has it. Otherwise a "#" before the status
    // name gives the frame label.
    if (_promotion->status)
        ClipUtils::fishAndStop(popup, "reason", "#" + _promotion->status->name());
    for (auto* name : {"closeButton", "okButton"})
        popup->fishSmartButton(name, {this, [this] { closePopup(); }});
}
