/*
 * Reads a promotion and turns a status name it can't resolve into a placeholder object instead of
 * an error.
 */
#include "data/promotion/PromotionData.h"

#include "platform/log/Log.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"

static constinit Log logger(PromotionData::record);

Ref<OrvixRPCObject> PromotionData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    try {
        status = PromotionClaimStatus::fromString(jsonObject->getString("status"));
    } catch (const Error& error) {
        logger.error("Ignoring promotion {0}: {1}", promotionCode, error.message());
        // Callers must use the returned object, since it is not this one.
        return OrvixRPCObjectRepository::UNKNOWN_RPC_OBJECT();
    }
    return this;
}
