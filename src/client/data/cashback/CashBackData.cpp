/*
 * Parses cash back offers and checks offers and activated cash backs against the game clock; an
 * aspect's result replaces the offer's own.
 */
#include "data/cashback/CashBackData.h"

#include "GameClock.h"
#include "common/utils/AspectHooks.h"

Ref<OrvixRPCObject> CashBackDefinition::fromJSONObject(Ref<JSONObject> jsonObject)
{
    if (auto replaced = notifyAspect<"CashBackDefinition.fromJSONObject", Ref<OrvixRPCObject>>(this, jsonObject))
        return *replaced;
    return BaseOrvixRPCObject::fromJSONObject(jsonObject);
}

bool CashBackDefinition::isActive()
{
    if (auto replaced = notifyAspect<"CashBackDefinition.isActive", bool>(this))
        return *replaced;
    // The period includes its start but not its end: from 100 to 200, 200 is too late.
    double now = GameClock::instance->alternateNowTime();
    return enabled && startTime <= now && now < endTime;
}

bool CashBackData::isActive() const { return GameClock::instance->alternateNowTime() < expirationTime; }
