/*
 * Polls for the standings of one tournament. Setting an id sends a request at once, and an answer
 * for this popup or a failure schedules the next one, so the loop goes on only after a reply.
 * clear() ends it by setting the id to -1, which both poll() and the response handler check.
 */
#include "pm/TournamentLeaderBoardPm.h"

#include "common/utils/TimeoutHelper.h"
#include "data/tournaments/TournamentMessages.h"
#include "services/tournaments/TournamentCommand.h"

void TournamentLeaderBoardPm::setTournamentId(double tournamentId)
{
    _tournamentId = tournamentId;
    schedulePoll(0);
}

void TournamentLeaderBoardPm::clear()
{
    TimeoutHelper::clearTimeoutById(std::exchange(_pendingPoll, 0));
    _tournamentId = -1;
    _tournamentData = nullptr;
    _tournamentDataArrived->removeAll();
}

void TournamentLeaderBoardPm::schedulePoll(int delayMs)
{
    // Cancelling the earlier timeout keeps at most one poll waiting, even if the id changes during
    // the five seconds.
    TimeoutHelper::clearTimeoutById(_pendingPoll);
    _pendingPoll = TimeoutHelper::invokeLater({this, &TournamentLeaderBoardPm::poll}, delayMs);
}

void TournamentLeaderBoardPm::poll()
{
    if (isActive())
        dispatchMessage(make<TournamentDataRequest>(_tournamentId, TournamentDataRequest::POPUP_LEADER_BOARD, false));
}

void TournamentLeaderBoardPm::onTournamentDataResponse(Ref<TournamentDataResponse> response)
{
    // A failure is recognised by comparing the response itself, so its `source` isn't read.
    bool failed = response == TournamentCommand::TournamentsSummaryRequest_RpcError();
    if (!isActive() || (!failed && response->source != TournamentDataRequest::POPUP_LEADER_BOARD))
        return;
    // This comes first, because a listener can reset this object or throw an error.
    schedulePoll(5000);
    // The response can belong to another tournament that an earlier popup has requested.
    if (auto data = response->tournamentData; data && data->id == _tournamentId) {
        _tournamentData = data;
        _tournamentDataArrived->dispatch();
    }
}
