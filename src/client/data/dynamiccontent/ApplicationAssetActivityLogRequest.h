#pragma once

#include "data/dynamiccontent/PurchaseSession.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

// One thing that the player has done with a piece of scheduled content.
// Not built yet: its time, and the player's balance, level, coupon and currency at that time.
class ApplicationAssetActivityLogRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    SENT Text assetSessionId;
    SENT Ref<ApplicationAssetActivityType> activityType;
    SENT double assetId = 0;
    SENT Text assetType, assetName;
    SENT Ref<List<double>> productOfferIds;
    SENT Ref<List<Text>> matchingProperties;
    // -1 for none.
    SENT double chosenProductOfferId = -1;
    SENT int chosenProductOfferIndex = -1;
    SENT double paymentId = -1;
};
