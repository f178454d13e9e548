/*
 * Reads additional login data that travels as an appendix of the main login response, so there is
 * no instance before that response is set.
 */
#include "data/app/ApplicationLoginResponse2.h"

#include "data/app/ApplicationLoginResponse.h"

Ref<ApplicationLoginResponse2> ApplicationLoginResponse2::instance()
{
    auto login = ApplicationLoginResponse::response;
    return login ? login->getAppendixValue("ApplicationLoginResponse2").as<ApplicationLoginResponse2>() : nullptr;
}

void ApplicationLoginResponse2::processJSONObject(Ref<JSONObject> json)
{
    dailyBonus = json->fromRPCType("dailyBonus");
    deviceModelTestRequired = json->getBoolean("deviceModelTestRequired");
    auto all = make<List<Ref<OrvixRPCObject>>>();
    // If fromRPCArray reports failure, the list is dropped, even if partly filled.
    patches = json->fromRPCArray("patches", all) ? all : nullptr;
}
