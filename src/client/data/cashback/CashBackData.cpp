#include "data/cashback/CashBackData.h"

#include "GameClock.h"
#include "common/utils/AspectHooks.h"

Ref<OrvixRPCObject> CashBackDefinition::fromJSONObject(Ref<JSONObject> jsonObject)
{
    if (notifyAspect<"CashBackDefinition.fromJSONObject">(this, jsonObject))
        return replacedResult<Ref<OrvixRPCObject>>();
    return BaseOrvixRPCObject::fromJSONObject(jsonObject);
}

bool CashBackDefinition::isActive()
{
    if (notifyAspect<"CashBackDefinition.isActive">(this))
        return replacedResult<bool>();
    double now = GameClock::instance->alternateNowTime();
    return enabled && startTime <= now && now < endTime;
}

bool CashBackData::isActive() const { return GameClock::instance->alternateNowTime() < expirationTime; }
