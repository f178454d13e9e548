#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// While a promotion is active, each spin gives several times as many XP points.
class XpPromotion : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit XpPromotion(int factor = 0, double expiryDate = 0) : expiryDate(expiryDate), _factor(factor) {}

    PROPERTY int factor() const { return _factor >= 2 ? _factor : 1; }
    RECEIVED double expiryDate;

private:
    RECEIVED_AS("factor") int _factor;
};
