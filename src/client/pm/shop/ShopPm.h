#pragma once

#include "pm/shop/ShopPmBase.h"

class ShopPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<ShopPmBase> instance;
};
