#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "services/shop/PaymentType.h"

class Currency;
class MiniGame;

// Whether the value of an offer is an amount of coins, or of dollars that are converted into coins.
class CoinsRewardType : public Enum {
    CLASS()
public:
    static Constant<CoinsRewardType> BaseCoins, DollarsToCoins;
};

// Coins and other extras that the player can buy with money or a currency of the game, or get for watching a video. The
// price and the coins depend on the player's progress, so they are calculated each time.
class ProductOffer : public BaseOrvixRPCObject {
    CLASS()
public:
    static constexpr const char* CASHIER_PRODUCT_PREFIX = "cashier_item_";

    RECEIVED double id = 0;
    RECEIVED Text code;
    // The price in dollars or, if the offer has a currency of the game, in that currency.
    RECEIVED_AS("price") double rawPrice = 0;
    RECEIVED double currencyId = 0;
    RECEIVED double appStorePrice = 0;
    RECEIVED double coinsRewardValue = 0;
    RECEIVED Ref<CoinsRewardType> coinsRewardType;
    // How many per cent more than `oldQuantity` the player gets.
    RECEIVED double bonus = 0;
    RECEIVED bool couponAffected = false;
    RECEIVED Text appStoreProductId;
    RECEIVED Text googlePlayProductId;
    RECEIVED Text windowsStoreProductId;
    RECEIVED Ref<List<Ref<MiniGame>>> miniGames;
    RECEIVED Ref<PaymentType> paymentType;

    // The price that the player sees, and the currency next to it.
    PROPERTY double price();
    PROPERTY Text currencyCode();
    // The currency of the game with which the player pays. Null if there is none.
    PROPERTY Ref<Currency> currency() const;

    PROPERTY double coinsToAward() { return computeCoinsToAward(couponAffected); }
    PROPERTY double coinsToAwardWithoutCoupon() { return computeCoinsToAward(false); }
    // The coins for a purchase that began so many milliseconds ago. If its coupon has expired since then, it counts.
    double coinsOfPurchase(double duration) { return computeCoinsToAward(couponAffected, duration); }
    double computeCoinsToAward(bool includeCoupon, double purchaseDuration = 0);
    // Returns the number of coins without the bonus.
    PROPERTY double oldQuantity();
    PROPERTY bool couponActive() const;
    PROPERTY double couponCoinsFactor() const;

    PROPERTY bool isCashierItem() const { return code && code.startsWith(CASHIER_PRODUCT_PREFIX); }
    PROPERTY bool hasMiniGames() const { return miniGames && !miniGames->isEmpty(); }
    Text toString() const override;

private:
    double factorByBuddyTeamSeniority(double coins);
    double factorByLevels(double coins) const;
};
