/*
 * Shows a popup once its lazy feature has loaded. If there is a payment type, the clip goes to the
 * label "#" plus its name, provided that label exists.
 */
#include "ui/shop/PostPurchaseProcessingPopup.h"

#include "common/gui/GuiUtils.h"
#include "services/shop/PaymentType.h"
#include "ui/application/lazy/LazyFeature.h"

void PostPurchaseProcessingPopup::showImpl()
{
    initOnFeatureLoaded(LazyFeature::PurchaseProcessPopup, {this, &PostPurchaseProcessingPopup::init});
}

void PostPurchaseProcessingPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.popup.PostPurchaseProcessing");
    if (_paymentType)
        popup->gotoAndStopIfExists("#" + _paymentType->name());
    addPopupClosingListener(popup->fish("closeButton"));
}
