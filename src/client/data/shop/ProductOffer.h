#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "services/shop/PaymentType.h"

class Currency;
class MiniGame;

// Whether an offer names its coins, or dollars that are turned into coins.
class CoinsRewardType : public Enum {
    CLASS()
public:
    static Constant<CoinsRewardType> BaseCoins, DollarsToCoins;
};

// Coins and benefits that the player gets for money, for watching a video, or for a currency of the game. Its price and
// its coins follow the player's progress, so they are worked out whenever they are asked for.
class ProductOffer : public BaseOrvixRPCObject {
    CLASS()
public:
    static constexpr const char* CASHIER_PRODUCT_PREFIX = "cashier_item_";

    RECEIVED double id = 0;
    RECEIVED Text code;
    // In dollars, or in the currency that pays for it.
    RECEIVED_AS("price") double rawPrice = 0;
    RECEIVED double currencyId = 0;
    RECEIVED double appStorePrice = 0;
    RECEIVED double coinsRewardValue = 0;
    RECEIVED Ref<CoinsRewardType> coinsRewardType;
    // In percent over its old quantity.
    RECEIVED double bonus = 0;
    RECEIVED bool couponAffected = false;
    RECEIVED Text appStoreProductId;
    RECEIVED Text googlePlayProductId;
    RECEIVED Text windowsStoreProductId;
    RECEIVED Ref<List<Ref<MiniGame>>> miniGames;
    RECEIVED Ref<PaymentType> paymentType;

    // As it is shown, and what stands beside it.
    PROPERTY double price();
    PROPERTY Text currencyCode();
    // Null for an offer that no currency of the game pays for.
    PROPERTY Ref<Currency> currency() const;

    PROPERTY double coinsToAward() { return computeCoinsToAward(couponAffected); }
    PROPERTY double coinsToAwardWithoutCoupon() { return computeCoinsToAward(false); }
    double computeCoinsToAward(bool includeCoupon);
    // What it would give without its bonus.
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
