#pragma once

#include "runtime/Runtime.h"

class DynamicAssetPopup;

// The one way into the shop, which is a popup that the server schedules. There is one shop at a time; who leaves it
// without buying gets another offer.
//
//     ShopOpenerHelper::create()->openShop();
class ShopOpenerHelper : public Object {
    CLASS()
public:
    static Ref<ShopOpenerHelper> create() { return make<ShopOpenerHelper>(); }
    // Called just before the shop comes on the screen.
    Ref<ShopOpenerHelper> setShopInitiatedFunc(Function<void(Ref<DynamicAssetPopup>)> callback);
    // "Tab=coins" opens that tab. Nothing happens while a shop loads, shows or goes, nor when the server has sent none.
    void openShop(bool disableOpenCancelShopOnClose = false, Text hints = "");

private:
    void onShopInitiated(Ref<DynamicAssetPopup> popup);
    void release(Ref<DynamicAssetPopup> popup);
    void onShopPopupClosed(Ref<DynamicAssetPopup> popup, bool disableOpenCancelShopOnClose);

    static inline Ref<DynamicAssetPopup> _shopPopup;
    Function<void(Ref<DynamicAssetPopup>)> _shopInitiated;
};
