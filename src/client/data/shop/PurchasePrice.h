#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The VIP points that the player gets for a purchase at this price.
class PurchasePrice : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double price = 0;
    RECEIVED double vipScoreAddition = 0;
};

class XpPromotionShopProduct : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int factor = 0;
    RECEIVED int hoursActive = 0;

    Text toString() const override;
};

class ShopLuckySpinResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double chosenMultiplier = 0;
    RECEIVED double gameAward = 0;
    RECEIVED double totalCoinsPurchased = 0;
    RECEIVED double newUserBalance = 0;
};

// Additional data for other features in the response to a purchase.
class PaymentExtraData : public BaseOrvixRPCObject {
    CLASS()
};

// The challenges in which a purchase has made progress. They are in the additional value "challengeDatas" of this
// object.
class PaymentChallengesExtraData : public PaymentExtraData {
    CLASS()
public:
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};
