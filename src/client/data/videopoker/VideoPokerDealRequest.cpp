/*
 * Adds the tester's cards to a deal request.
 */
#include "data/videopoker/VideoPokerDealRequest.h"

Ref<JSONObject> VideoPokerDealRequest::toJSONObject()
{
    auto json = BaseOrvixRPCObject::toJSONObject();
    // hookedHand isn't marked SENT, so it is written here, and the key is left out when no hand is
    // set.
    if (hookedHand)
        json->putObject("hookedHand", hookedHand->toJSONObject());
    return json;
}
