#pragma once

#include "runtime/Runtime.h"

class DynamicAssetPopup;

// Opens the shop, which is a popup that the server schedules. Only one shop can be open at a time. Players who leave it
// without buying anything get another offer.
//
//     ShopOpenerHelper::create()->openShop();
class ShopOpenerHelper : public Object {
    CLASS()
public:
    static Ref<ShopOpenerHelper> create() { return make<ShopOpenerHelper>(); }
    // Sets a function that is called just before the shop comes on the screen.
    Ref<ShopOpenerHelper> setShopInitiatedFunc(Function<void(Ref<DynamicAssetPopup>)> callback);
    // Opens the shop. `hints` can name a tab, as in "Tab=coins". If `disableOpenCancelShopOnClose` is true, players who
    // buy nothing get no other offer. Does nothing while a shop is open or loading, or if the server hasn't sent one.
    void openShop(bool disableOpenCancelShopOnClose = false, Text hints = "");

private:
    void onShopInitiated(Ref<DynamicAssetPopup> popup);
    void release(Ref<DynamicAssetPopup> popup);
    void onShopPopupClosed(Ref<DynamicAssetPopup> popup, bool disableOpenCancelShopOnClose);

    static inline Ref<DynamicAssetPopup> _shopPopup;
    Function<void(Ref<DynamicAssetPopup>)> _shopInitiated;
};
