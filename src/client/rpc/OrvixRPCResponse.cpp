#include "rpc/OrvixRPCResponse.h"

#include "common/utils/AspectHooks.h"
#include "rpc/OrvixRPC.h"

Ref<OrvixRPCResponse> OrvixRPCResponse::parseJSON(Ref<OrvixRPC> orvixRPC, Ref<JSONObject> jsonObject)
{
    auto entries = named("response", this, "orvixRPC", orvixRPC, "jsonObject", jsonObject);
    if (notifyAspect<"OrvixRPCResponse.before">(entries))
        return replacedResult<Ref<OrvixRPCResponse>>();
    success = jsonObject->getBoolean("success");
    errorMessage = jsonObject->getString("errorMessage");
    errorCode = jsonObject->getString("errorCode");
    data = jsonObject->fromRPCType("data");
    if (notifyAspect<"OrvixRPCResponse.after">(entries))
        return replacedResult<Ref<OrvixRPCResponse>>();
    return this;
}

Ref<OrvixRPCObject> OrvixRPCResponse::fromJSONObject(Ref<JSONObject>) { throw Error(""); }
