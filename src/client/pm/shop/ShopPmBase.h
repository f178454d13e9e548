#pragma once

#include "data/shop/Shop.h"

// The shop as the player finds it.
class ShopPmBase : public Object {
    CLASS()
public:
    // Null before the application login.
    Ref<Shop> shop;
};
