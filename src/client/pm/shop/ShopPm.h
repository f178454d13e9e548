#pragma once

#include "pm/shop/ShopPmBase.h"

// Gives access to the shop of the current platform.
class ShopPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<ShopPmBase> instance;
};
