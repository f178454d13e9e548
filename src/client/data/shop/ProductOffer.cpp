/*
 * Works out what an offer costs and how many coins it gives. The price comes from a currency of
 * the game, the device's store or the received values, in that order. The coins start from the
 * received reward, are multiplied by factors for the player's progress and a coupon, and are
 * rounded last. Results are not stored here, so a later call can differ once the player's level or
 * the coupon has changed.
 */
#include "data/shop/ProductOffer.h"

#include "Brand.h"
#include "Platform.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/NumberUtils.h"
#include "data/currencies/Currency.h"
#include "data/shop/StoreProductsHelper.h"
#include "data/user/Economy.h"
#include "pm/UserPm.h"
#include "pm/currencies/CurrencyPm.h"
#include "pm/shop/ShopCouponPm.h"
#include "pm/vip/VipLevelPm.h"
#include "starpak/definition/starscript/SharedMap.h"

static double roundedUp(double coins) { return NumberUtils::ceilNumberByMaxFactor(coins, 0.05, 2); }

static Ref<StoreProduct> localProductOf(Ref<ProductOffer> offer)
{
    return StoreProductsHelper::showLocalPrices() ? StoreProductsHelper::instance()->getStoreProduct(offer) : nullptr;
}

double ProductOffer::price()
{
    if (currencyId > 0) {
        auto paidIn = currency();
        // While the currency can't be found, the unconverted price is used.
        return paidIn ? paidIn->convertAmount(rawPrice) : rawPrice;
    }
    if (auto product = localProductOf(this))
        return product->price;
    // Reached when local prices are off or the store has no product for this offer.
    return Platform::current == Platform::IOS ? appStorePrice : rawPrice;
}

Text ProductOffer::currencyCode()
{
    // A price in a currency of the game gets no currency text.
    if (currency())
        return "";
    auto product = localProductOf(this);
    if (!product || product->currencySymbol == "$"
        || (product->currencyCode && product->currencyCode.toUpper() == "USD"))
        return "$";
    return product->currencyCode;
}

Ref<Currency> ProductOffer::currency() const
{
    return CurrencyPm::instance ? CurrencyPm::instance->getCurrencyById(currencyId) : nullptr;
}

double ProductOffer::computeCoinsToAward(bool includeCoupon, double purchaseDuration)
{
    if (auto replaced = notifyAspect<"ProductOffer.computeCoinsToAward", double>(this, includeCoupon))
        return *replaced;

    // For example, 1000 base coins with a level factor of 1.5, a VIP factor of 1.2 and a coupon
    // factor of 2 give 3600 before rounding.
    double coins = coinsRewardValue;
    // Dollars are converted first, so that the factors below apply to coins in both cases.
    if (coinsRewardType == CoinsRewardType::DollarsToCoins)
        coins *= UserPm::instance->getCoinsForDollarsWithoutSeniority(1);
    coins = Brand::Mirtaz->isActive() ? factorByBuddyTeamSeniority(coins) : factorByLevels(coins);
    if (includeCoupon)
        coins *= ShopCouponPm::instance->coinsFactorBefore(purchaseDuration);
    return roundedUp(coins);
}

double ProductOffer::factorByBuddyTeamSeniority(double coins)
{
    if (auto replaced = notifyAspect<"ProductOffer.factorByBuddyTeamSeniority", double>(this, coins))
        return *replaced;
    return coins * SharedMap::getValue("Mirtaz.teamSeniorityCoinFactor").toNumber();
}

double ProductOffer::factorByLevels(double coins) const
{
    // Any payment type other than Purchase gets the factors for video ads.
    bool bought = paymentType == PaymentType::Purchase;
    if (auto level = UserPm::instance->getCurrentLevel())
        coins *= bought ? level->purchasedCoinsFactor : level->videoAdCoinsFactor;
    // The VIP factor multiplies the level factor. A missing level or VIP level leaves the coins as
    // they are.
    if (auto vip = VipLevelPm::instance->isEnabled() ? VipLevelPm::instance->getUserCurrentVipLevel() : nullptr)
        coins *= bought ? vip->purchaseCoinsFactor : vip->videoAdCoinsFactor;
    return coins;
}

// Reverses the percentage: 1500 coins with a bonus of 50 give 1500 * 100 / 150 = 1000 before
// rounding.
double ProductOffer::oldQuantity() { return roundedUp(coinsToAwardWithoutCoupon() * 100 / (bonus + 100)); }

bool ProductOffer::couponActive() const { return couponAffected && ShopCouponPm::instance->isActive(); }

// The factor 1 leaves a product unchanged when no coupon applies.
double ProductOffer::couponCoinsFactor() const { return couponActive() ? ShopCouponPm::instance->coinsFactor() : 1; }

Text ProductOffer::toString() const
{
    auto paidIn = currency();
    return Text("ShopProductOffer{_id=") + id + ",_code=" + code + ",_price=" + rawPrice + " "
        + (paidIn ? paidIn->programName : "$") + ",coinsRewardType=" + Value(coinsRewardType)
        + ",_coinsRewardValue=" + coinsRewardValue + ",_bonus=" + bonus + ",_appStoreProductId=" + appStoreProductId
        + ",_googlePlayProductId=" + googlePlayProductId + ",_windowsStoreProductId=" + windowsStoreProductId + "}";
}
