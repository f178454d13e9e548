/*
 * Feeds ended rara jackpots, from the login response and from polling, into the tracker it
 * inherits from. The base class holds the known ids and the pending jackpots, while this class
 * supplies what is specific to jackpots: the polling request, the acknowledgement, the id, the
 * close time and the popup task.
 */
#include "pm/RaraJackpotTrackingPm.h"

#include "data/app/ApplicationLoginResponse.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "pm/SlotLeaderboardTrackingPm.h"
#include "pm/TournamentTrackingPm.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/raraJackpot/RaraJackpotsEndedPopupsTask.h"

void RaraJackpotTrackingPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    // A login response may lack this part, and then nothing is taken from it.
    if (auto part = message->response()->appLoginRaraJackpotData)
        takeFromLogin(part->endedJackpots);
}

Ref<BaseOrvixRPCObject> RaraJackpotTrackingPm::createDataPollingRequest()
{
    return make<EndedRaraJackpotsDataRequest>();
}

void RaraJackpotTrackingPm::onEndedRaraJackpotsDataResponse(Ref<EndedRaraJackpotsDataResponse> response)
{
    checkEndedJackpots(response->jackpots);
}

Ref<RaraJackpotData> RaraJackpotTrackingPm::removeEarliestEndedRaraJackpot()
{
    // The base class stores plain objects, hence the cast back to the jackpot type.
    return as<RaraJackpotData>(removeEarliest(_ignoreEndedJackpotId));
}

void RaraJackpotTrackingPm::acknowledgeEndedJackpot(double jackpotId)
{
    // A response that is still on its way can contain this jackpot again.
    markShown(jackpotId);
    dispatchMessage(make<EndedRaraJackpotAcknowledgeRequest>(jackpotId));
}

// The base class can't read its items itself, so it asks these overrides for the id and the time.
double RaraJackpotTrackingPm::idOf(Ref<Object> item) const { return as<RaraJackpotData>(item)->id; }
double RaraJackpotTrackingPm::closedTimeOf(Ref<Object> item) const { return as<RaraJackpotData>(item)->closeTime; }
Ref<ITask> RaraJackpotTrackingPm::createPopupsTask() const { return make<RaraJackpotsEndedPopupsTask>(); }
