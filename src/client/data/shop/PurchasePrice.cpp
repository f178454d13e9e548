/*
 * Describes an XP promotion as text, and lets a shared script function read the challenge data
 * after the base class has processed the same JSON.
 */
#include "data/shop/PurchasePrice.h"

#include "starpak/definition/starscript/SharedMap.h"

Text XpPromotionShopProduct::toString() const
{
    return Text("XpPromotionShopProduct{_factor=") + factor + ",_hoursActive=" + hoursActive + "}";
}

Ref<OrvixRPCObject> PaymentChallengesExtraData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    PaymentExtraData::fromJSONObject(jsonObject);
    SharedMap::invoke(
        "Challenge.parseChallengeDatas", arrayOf(jsonObject, "challengeDatas", Ref(this), "challengeDatas"));
    return this;
}
