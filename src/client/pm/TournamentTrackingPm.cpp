/*
 * Fills in what the base class needs to track ended tournaments: the polling request, each item's
 * id and closing time, the popup task and the tick. Ended tournaments come in from the login and
 * from the answers to polling, and leave through removeEarliestEndedTournament().
 */
#include "pm/TournamentTrackingPm.h"

#include "data/app/AppLoginParts.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/tournaments/TournamentMessages.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/GameTimer.h"
#include "ui/tournaments/TournamentEndedPopupsTask.h"

void TournamentTrackingPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    if (auto part = message->response()->appLoginTournamentData)
        takeFromLogin(part->endedTournaments);
}

Ref<BaseOrvixRPCObject> TournamentTrackingPm::createDataPollingRequest() { return make<EndedTournamentsDataRequest>(); }

void TournamentTrackingPm::onEndedTournamentsDataResponse(Ref<EndedTournamentsDataResponse> response)
{
    checkEndedTournaments(response->tournaments);
}

Ref<TournamentData> TournamentTrackingPm::removeEarliestEndedTournament()
{
    return as<TournamentData>(removeEarliest());
}

Ref<BaseOrvixRPCObject> TournamentTrackingPm::acknowledgeEndedTournament(double tournamentId)
{
    auto request = make<EndedTournamentAcknowledgeRequest>(tournamentId);
    // The caller gets the same object that was sent, not a second request with equal content.
    dispatchMessage(request);
    return request;
}

// The base class handles its items as plain objects. The cast isn't checked, so the items must be
// TournamentData.
double TournamentTrackingPm::idOf(Ref<Object> item) const { return as<TournamentData>(item)->id; }
double TournamentTrackingPm::closedTimeOf(Ref<Object> item) const { return as<TournamentData>(item)->closedTime; }
Ref<ITask> TournamentTrackingPm::createPopupsTask() const { return make<TournamentEndedPopupsTask>(); }
Ref<Signal<>> TournamentTrackingPm::tick() const { return GameTimer::instance()->lobby(); }
