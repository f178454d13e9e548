#pragma once

#include "data/shop/ProductOffer.h"

// All that is offered. There is nothing yet.
class Shop : public Object {
    CLASS()
public:
    // Null when there is no such offer, or no longer.
    virtual Ref<ProductOffer> getProductOffer(double /*id*/) { return nullptr; }
};
