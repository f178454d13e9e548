/*
 * Adds to the tournament messages what plain field reading can't do: a renamed join status, and a
 * check for the end that also uses the clock.
 */
#include "data/tournaments/TournamentMessages.h"

#include "GameClock.h"

static double now() { return GameClock::availableNow(); }

Ref<OrvixRPCObject> JoinTournamentResponse::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // The base reads the fields first, so that its result for joinStatus can't replace the
    // constant set below. The server's "RejectedNotEnoughMoney" differs from the constant's name,
    // so it is mapped by hand.
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    if (jsonObject->getString("joinStatus") == "RejectedNotEnoughMoney")
        joinStatus = TournamentJoinStatus::RejectedInsufficientFunds;
    return this;
}

// A record also counts as ended once its expiry time has passed, even if the server's flag was
// still false when it was received.
bool TournamentHistoryRecord::isTournamentEnded() const { return _tournamentEnded || now() > expiryTime; }
