#pragma once

#include "runtime/Runtime.h"

// What is offered in the shop.
class ProductOffer : public Object {
    CLASS()
public:
    double id = 0;
    double price = 0;
};
