/*
 * Leaves reading "challengeDataList" to a function called by name through SharedMap, without
 * calling the base class's fromJSONObject.
 */
#include "data/betleaderboard/BetLeaderboardMessages.h"

#include "starpak/definition/starscript/SharedMap.h"

Ref<OrvixRPCObject> BetLeaderboardAckResponse::fromJSONObject(Ref<JSONObject> jsonObject)
{
    SharedMap::invoke(
        "Challenge.parseChallengeDataList", arrayOf(jsonObject, "challengeDataList", Ref(this), "challengeDataList"));
    return this;
}
