/*
 * Adds the completion reason to the base request's JSON by name, if one is set.
 */
#include "data/roulette/RouletteRequests.h"

Ref<JSONObject> RouletteUpdateBetsRequest::toJSONObject()
{
    auto json = TableGameRequest::toJSONObject();
    if (completeBetReason)
        json->putString("completeBetReason", completeBetReason->name());
    return json;
}
