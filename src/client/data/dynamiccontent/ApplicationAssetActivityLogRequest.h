#pragma once

#include "data/dynamiccontent/PurchaseSession.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

// One thing that the player has done with a piece of scheduled content.
class ApplicationAssetActivityLogRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    ApplicationAssetActivityLogRequest();

    SENT double activityTime;
    SENT Text assetSessionId;
    SENT Ref<ApplicationAssetActivityType> activityType;
    SENT double assetId = 0;
    SENT Text assetType, assetName;
    SENT Ref<List<double>> productOfferIds;
    SENT Ref<List<Text>> matchingProperties;
    // -1 for none.
    SENT double chosenProductOfferId = -1;
    SENT int chosenProductOfferIndex = 0;
    SENT double paymentId = -1;
    SENT double userBalance = 0;
    SENT int userLevel = 0;
    // Of the first offer.
    SENT double couponCoinsFactor = 1;
    // That in which prices are shown, "_", and that of the store.
    SENT Text currencyCode;
};
