#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;

// A coupon that multiplies the coins of some offers for a limited time.
class ShopCouponPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<ShopCouponPm> instance;

    bool isActive() const { return coinsFactor() > 1; }
    // The factor by which the coins of an offer are multiplied, or 1 if the coupon isn't active.
    PROPERTY double coinsFactor() const { return coinsFactorBefore(0); }
    // The factor of so many milliseconds ago.
    double coinsFactorBefore(double milliseconds) const;
    // The time at which the coupon expires, by the server's clock. The value stays the same after the coupon has
    // expired.
    PROPERTY double expiryTime() const { return _expiryTime; }
    void updateCoupon(double coinsFactor, double expiryTime);

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    double _coinsFactor = 1;
    double _expiryTime = 0;
};
