/*
 * Fills a response from the server's JSON envelope, and lets hook listeners step in before and
 * after the reading.
 */
#include "rpc/OrvixRPCResponse.h"

#include "common/utils/AspectHooks.h"
#include "rpc/OrvixRPC.h"

Ref<OrvixRPCResponse> OrvixRPCResponse::parseJSON(Ref<OrvixRPC> orvixRPC, Ref<JSONObject> jsonObject)
{
    auto entries = named("response", this, "orvixRPC", orvixRPC, "jsonObject", jsonObject);
    // A replacement ends the method here: the JSON isn't read, and the second hook isn't notified.
    if (auto replaced = notifyAspect<"OrvixRPCResponse.before", Ref<OrvixRPCResponse>>(entries))
        return *replaced;
    success = jsonObject->getBoolean("success");
    errorMessage = jsonObject->getString("errorMessage");
    errorCode = jsonObject->getString("errorCode");
    data = jsonObject->fromRPCType("data");
    return notifyAspect<"OrvixRPCResponse.after", Ref<OrvixRPCResponse>>(entries).value_or(this);
}

Ref<OrvixRPCObject> OrvixRPCResponse::fromJSONObject(Ref<JSONObject>) { throw Error(""); }
