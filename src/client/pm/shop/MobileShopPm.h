#pragma once

#include "pm/shop/ShopPmBase.h"

// The shop of the devices. There is none yet.
class MobileShopPm : public ShopPmBase {
    CLASS()
};
