/*
 * Stores the factor and the expiry, and compares them with the clock on each read, so that no
 * timer has to end the coupon.
 */
#include "pm/shop/ShopCouponPm.h"

#include "GameClock.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/coupon/AppLoginShopCoupon.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"

double ShopCouponPm::coinsFactorBefore(double milliseconds) const
{
    // With an expiry of 10000 and a clock at 12000, the factor of 3000 ms ago still counts (9000 <
    // 10000), but the current one is 1.
    return GameClock::availableNow() - milliseconds < _expiryTime ? std::max(_coinsFactor, 1.) : 1;
}

void ShopCouponPm::updateCoupon(double coinsFactor, double expiryTime)
{
    _coinsFactor = coinsFactor;
    _expiryTime = expiryTime;
}

void ShopCouponPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    if (auto coupon = message->response()->appLoginShopCoupon)
        updateCoupon(coupon->coinsFactor, coupon->expiryTime);
    else
        updateCoupon(1, 0);
}
