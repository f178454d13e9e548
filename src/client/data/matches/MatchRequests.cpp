/*
 * Hands the requester, which is not sent, from a MatchDataRequest to its response.
 */
#include "data/matches/MatchRequests.h"

void MatchDataResponse::processOriginalRequest(Ref<BaseOrvixRPCObject> requestObject)
{
    if (auto request = as<MatchDataRequest>(requestObject))
        requester = request->requester;
}
