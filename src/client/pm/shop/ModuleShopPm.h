#pragma once

#include "runtime/Runtime.h"

// Once a store is ready, offers show its prices, in the player's own money.
class ModuleShopPm : public Object {
    CLASS()
public:
    void init();

private:
    void onPaymentsServiceInitialized();
};
