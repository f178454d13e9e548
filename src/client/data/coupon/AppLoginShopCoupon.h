#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Until it expires, a coupon multiplies the coins of some offers in the shop.
class AppLoginShopCoupon : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit AppLoginShopCoupon(double coinsFactor = 1, double expiryTime = 0)
        : coinsFactor(coinsFactor), expiryTime(expiryTime)
    {
    }

    RECEIVED double coinsFactor;
    RECEIVED double expiryTime;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override
    {
        coinsFactor = 0;
        return BaseOrvixRPCObject::fromJSONObject(jsonObject);
    }
};
