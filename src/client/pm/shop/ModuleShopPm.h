#pragma once

#include "runtime/Runtime.h"

// Lets the offers show the store's prices in the player's own currency, as soon as a store is ready.
class ModuleShopPm : public Object {
    CLASS()
public:
    void init();

private:
    void onPaymentsServiceInitialized();
};
