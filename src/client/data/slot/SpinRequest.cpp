/*
 * Builds the JSON of a spin request and lets listeners add to it. They register with one shared
 * signal, which is dispatched whenever a request is converted.
 */
#include "data/slot/SpinRequest.h"

#include "common/ApplicationRestartSignal.h"

SpinRequest::SpinRequest(double roomId, double totalBet, double tournamentId,
    Ref<List<Ref<SpinRequestExtraData>>> requestExtraDatas, Ref<DemoHook> demoHook, bool vipRoom, double raraJackpotId,
    Ref<List<double>> fireJackpotIds, Ref<BetLeaderboardRequest> betLeaderboardRequest)
    : roomId(roomId), totalBet(totalBet), tournamentId(tournamentId), raraJackpotId(raraJackpotId),
      fireJackpotIds(fireJackpotIds), vipRoom(vipRoom), requestExtraDatas(requestExtraDatas), demoHook(demoHook),
      betLeaderboardRequest(betLeaderboardRequest)
{
}

Ref<Signal<Ref<JSONObject>>> SpinRequest::RequestDecoration()
{
    // The signal is created on the first call and never deleted, so the reference stays valid.
    static const auto& signal = *new Ref(make<Signal<Ref<JSONObject>>>());
    // This runs on each access because addOnce covers just one restart.
    ApplicationRestartSignal::signal()->addOnce(signal, &SignalBase::removeAll);
    return signal;
}

Ref<JSONObject> SpinRequest::toJSONObject()
{
    auto json = BaseOrvixRPCObject::toJSONObject();
    // Listeners get the object after the request's own fields are in it, and it is returned with
    // their changes.
    RequestDecoration()->dispatchInTurns(json);
    return json;
}
