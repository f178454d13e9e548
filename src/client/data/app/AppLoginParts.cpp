/*
 * Reads two parts of the login response and replaces a missing list of ended contests with an
 * empty one.
 */
#include "data/app/AppLoginParts.h"

#include "data/leaderboards/SlotLeaderboardData.h"
#include "data/tournaments/TournamentData.h"

template <class T> static void neverNull(Ref<List<T>>& list)
{
    if (!list)
        list = make<List<T>>();
}

Ref<OrvixRPCObject> AppLoginSlotLeaderboardData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    // Must follow the base class's read, which fills the list.
    neverNull(endedLeaderboards);
    return this;
}

Ref<OrvixRPCObject> AppLoginTournamentData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    neverNull(endedTournaments);
    return this;
}
