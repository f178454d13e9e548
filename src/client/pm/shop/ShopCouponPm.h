#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;

// For a time, some offers give a multiple of their coins.
class ShopCouponPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<ShopCouponPm> instance;

    bool isActive() const;
    // 1 while it is not active.
    PROPERTY double coinsFactor() const { return isActive() ? _coinsFactor : 1; }
    // Of the server's clock. It stays when it has passed.
    PROPERTY double expiryTime() const { return _expiryTime; }
    void updateCoupon(double coinsFactor, double expiryTime);

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    double _coinsFactor = 1;
    double _expiryTime = 0;
};
