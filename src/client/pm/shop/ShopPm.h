#pragma once

#include "pm/shop/ShopPmBase.h"

class ShopPm : public Object {
    CLASS()
public:
    // Null as long as there is no shop.
    static inline Ref<ShopPmBase> instance;
};
