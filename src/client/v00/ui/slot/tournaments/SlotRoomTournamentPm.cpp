/*
 * Keeps the newest standings of the tournament in the room and tells listeners when they change.
 * Standings come from two sources, answers to polls and results of spins, and both pass through
 * offer(), which decides whether they replace what is held. Polling starts when a tournament is
 * set and ends when it is completed, when the room's model is destroyed, or when a request is
 * wanted while no tournament is active.
 */
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"

#include "com/kelvark/CoreUtils.h"
#include "data/slot/SpinResponse.h"
#include "data/tournaments/TournamentMessages.h"
#include "platform/log/Log.h"
#include "pm/TournamentPm.h"
#include "services/slot/messages/TournamentClosedRPCError.h"
#include "services/tournaments/TournamentCommand.h"
#include "ui/polling/DataPollingService.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"
#include "v00/ui/slot/betleaderboard/SlotRoomBetLeaderboardPm.h"
#include "v00/ui/slot/leaderboards/SlotRoomLeaderboardPm.h"
#include "v00/ui/slot/tournaments/ContestPolling.h"

static constinit Log tournamentLog(SlotRoomTournamentPm::record);

void SlotRoomTournamentPm::destroy()
{
    tournamentLog.info("#$# Destroying");
    instance = nullptr;
    if (isTournamentActive())
        stopPolling(this, tournamentLog, "Tournament");
}

void SlotRoomTournamentPm::setActiveTournament(double tournamentId)
{
    tournamentLog.info("Setting Active Tournament to {0} and polling data on this instance", tournamentId);
    // The id must be stored first, because isTournamentActive() reads it. Setting -1 starts
    // nothing, and a poll that is already running is then stopped by createDataPollingRequest().
    _tournamentId = tournamentId;
    if (isTournamentActive())
        startPolling(this, true);
}

void SlotRoomTournamentPm::visuallyUpdateAppUserData()
{
    if (isTournamentActive())
        visuallyUpdateAppUserDataSignal->dispatchInTurns();
}

bool SlotRoomTournamentPm::isUserCompletedMatch() const
{
    if (!isTournamentActive()) {
        tournamentLog.error("Tournament not active!");
        return false;
    }
    auto player = _tournamentData ? _tournamentData->appUser() : nullptr;
    // Without standings, or without the user in them, the number of spins is unknown and the match
    // counts as not completed.
    return player && player->spinsLeft == 0;
}

void SlotRoomTournamentPm::completeTournament()
{
    stopPolling(this, tournamentLog, "Tournament");
    tournamentCompletedByUser->dispatch();
    // The id is kept, so the tournament still counts as active and its last standings can still be
    // read.
    TournamentPm::instance->completeTournament(_tournamentId);
}

Ref<BaseOrvixRPCObject> SlotRoomTournamentPm::createDataPollingRequest()
{
    if (!isTournamentActive()) {
        stopPolling(this, tournamentLog, "Tournament");
        return nullptr;
    }
    // Spins bring standings too, so the time of the last one is passed to the check that decides
    // whether a poll is due. Null means that nothing is requested this time.
    if (!isPollDue(_lastSpinResponseTime, tournamentLog, "Tournament", _tournamentId))
        return nullptr;
    return make<TournamentDataRequest>(_tournamentId, TournamentDataRequest::SLOT_LEADER_BOARD, true);
}

void SlotRoomTournamentPm::onSpinResponse(Ref<SpinResponse> response)
{
    if (!isTournamentActive() || !response->tournamentData)
        return;
    _lastSpinResponseTime = CoreUtils::getTimer2();
    offer(response->tournamentData);
}

void SlotRoomTournamentPm::onTournamentClosedRPCError(Ref<TournamentClosedRPCError> error)
{
    if (error->source == TournamentClosedRPCError::SOURCE_SPIN)
        tournamentCompletedByUser->dispatch();
}

void SlotRoomTournamentPm::onTournamentDataResponse(Ref<TournamentDataResponse> response)
{
    if (response == TournamentCommand::TournamentsSummaryRequest_RpcError())
        return logFailedRequest(tournamentLog, "Tournament");
    tournamentLog.debug("TournamentDataResponse Arrived (the user is not spinning too fast)");
    if (!DataPollingService::isAnswerOutdated())
        offer(response->tournamentData);
}

void SlotRoomTournamentPm::offer(Ref<TournamentData> data)
{
    if (!data || data->id != _tournamentId)
        return;
    // Once the held standings include the user, only newer ones replace them, so a slow answer to
    // a poll can't undo the result of a spin. Standings without the user give way to whatever
    // arrives for this tournament.
    if (_tournamentData && _tournamentData->appUser() && !_tournamentData->isOlderThan(data))
        return;
    // Must be stored before the dispatch, because listeners read the standings back through
    // getTournamentData().
    _tournamentData = data;
    tournamentLog.debug("Dispatching about update of tournamentId = {0}", data->id);
    tournamentDataPollingDataArrived->dispatch();
}
