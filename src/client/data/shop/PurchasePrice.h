#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A step of the economy's prices, with the VIP score that a purchase at it adds.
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

// What the result of a purchase carries for other features.
class PaymentExtraData : public BaseOrvixRPCObject {
    CLASS()
};

// The challenges that a purchase has advanced are in its appendix, under "challengeDatas".
class PaymentChallengesExtraData : public PaymentExtraData {
    CLASS()
public:
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};
