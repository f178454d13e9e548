#pragma once

#include "pm/shop/ShopPmBase.h"

// Gives access to the shop of the current platform.
class ShopPm : public Object {
    CLASS()
public:
    // Set while the application's context exists, otherwise null.
    static inline Ref<ShopPmBase> instance;
};
