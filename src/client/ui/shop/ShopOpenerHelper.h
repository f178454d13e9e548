#pragma once

#include "runtime/Class.h"

// Opens the shop, unless it is open. There is none yet.
class ShopOpenerHelper : public Object {
    CLASS()
public:
    static Ref<ShopOpenerHelper> create() { return make<ShopOpenerHelper>(); }
    // "Tab=coins" opens that tab.
    void openShop([[maybe_unused]] bool disableOpenCancelShopOnClose = false, [[maybe_unused]] Text hints = "") {}
};
