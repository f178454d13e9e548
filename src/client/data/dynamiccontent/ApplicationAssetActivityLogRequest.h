#pragma once

#include "GameClock.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

// Tells the analysts that the player has seen or used a dynamic asset, such as a sale.
class ApplicationAssetActivityLogRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    SENT double activityTime = GameClock::availableNow();
    SENT Text assetSessionId;
    SENT Ref<ApplicationAssetActivityType> activityType;
    SENT double assetId = 0;
    SENT Text assetType, assetName;
    SENT Ref<List<double>> productOfferIds;
    SENT Ref<List<Text>> matchingProperties;
    // The offer that the player has chosen; -1 if there is none.
    SENT double chosenProductOfferId = -1;
    SENT int chosenProductOfferIndex = 0;
    SENT double paymentId = -1;
    SENT double userBalance = 0;
    SENT int userLevel = 0;
    // The factor by which the player's coupon multiplies the coins of the first offer.
    SENT double couponCoinsFactor = 1;
    // The currency in which prices are shown and that of the store, such as "USD_EUR".
    SENT Text currencyCode;
};
