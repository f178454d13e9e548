/*
 * Opens the shop popup and follows it until it closes. The popup on display is kept in a static
 * field, so all helpers share the limit of one shop, while the callback belongs to a single
 * helper. The field is released when the clip leaves the stage or the popup completes, whichever
 * is first.
 */
#include "ui/shop/ShopOpenerHelper.h"

#include "ApplicationRestartHelper.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "pm/DynamicAssetsPm.h"

Ref<ShopOpenerHelper> ShopOpenerHelper::setShopInitiatedFunc(Function<void(Ref<DynamicAssetPopup>)> callback)
{
    _shopInitiated = callback;
    return this;
}

void ShopOpenerHelper::openShop(bool disableOpenCancelShopOnClose, Text hints)
{
    if (_shopPopup)
        return;
    auto asset = DynamicAssetsPm::instance->getDynamicAsset(DynamicAssetType::ShopPopup);
    if (!asset)
        return;

    auto popup = make<DynamicAssetPopup>(asset);
    popup->setDynamicAssetHints(hints);
    popup->getCompleteSignal()->addOnce(
        this, &ShopOpenerHelper::onShopPopupClosed, popup, disableOpenCancelShopOnClose);
    popup->getInitSignal()->addOnce(this, &ShopOpenerHelper::onShopInitiated, popup);
    // Only set here, because a script can prevent the popup from being shown.
    popup->popupEvents()->addOnce(this, [popup] { _shopPopup = popup; });
    // The static field would otherwise keep its popup across a restart and block the next shop.
    ApplicationRestartHelper::onNextRestart(+[] { _shopPopup = nullptr; });
    popup->show();
}

void ShopOpenerHelper::onShopInitiated(Ref<DynamicAssetPopup> popup)
{
    // Not when the popup completes: after a purchase, this includes everything that follows, and that may lead to the
    // shop again.
    StageHelper::onRemovedFromStage(popup->getPopupRaraClip(), {this, &ShopOpenerHelper::release, popup});
    if (_shopInitiated)
        _shopInitiated(popup);
}

void ShopOpenerHelper::release(Ref<DynamicAssetPopup> popup)
{
    // Runs twice for a popup that was shown. By the second time another shop may be open, and the
    // comparison keeps that one registered.
    if (_shopPopup == popup)
        _shopPopup = nullptr;
}

void ShopOpenerHelper::onShopPopupClosed(Ref<DynamicAssetPopup> popup, bool disableOpenCancelShopOnClose)
{
    release(popup);
    // A hook that returns true takes over: the popup isn't destroyed here and no other offer
    // follows.
    if (notifyAspect<"ShopOpenerHelper.onShopPopupClosed">(this))
        return;
    // Read before the popup is destroyed.
    bool bought = popup->purchasePerformed();
    DestroyUtils::destroy(popup);
    if (!bought && !disableOpenCancelShopOnClose)
        DynamicAssetsPm::instance->showDynamicAssetPopupIfExists(DynamicAssetType::CanceledShopPopup);
    notifyAspect<"ShopOpenerHelper.onShopPopupClosed.after">(this);
}
