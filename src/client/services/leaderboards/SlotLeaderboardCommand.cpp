/*
 * Forwards leaderboard requests to the server and has the answers dispatched through
 * dispatchMessage. The request for standings also passes along the response that is dispatched on
 * failure; the other two pass none.
 */
#include "services/leaderboards/SlotLeaderboardCommand.h"

#include "data/leaderboards/SlotLeaderboardMessages.h"
#include "services/tournaments/ContestCommands.h"

Ref<SlotLeaderboardDataResponse> SlotLeaderboardCommand::LeaderboardsSummaryRequest_RpcError()
{
    // Created at first use and then shared, so every failure is represented by the same object.
    if (!_rpcError)
        _rpcError = make<SlotLeaderboardDataResponse>();
    return _rpcError;
}

void SlotLeaderboardCommand::onLeaderboardsSummaryRequest(Ref<SlotLeaderboardDataRequest> request)
{
    askForStandings(this, dispatchMessage, "getLeaderboardData", request, LeaderboardsSummaryRequest_RpcError());
}

void SlotLeaderboardCommand::onLeaderboardsHistoryRequest(Ref<SlotLeaderboardsHistoryRequest> request)
{
    forwarding<SlotLeaderboardsHistory>(this, dispatchMessage, "getLeaderboardsHistory", request)->call();
}

void SlotLeaderboardCommand::onEndedTournamentAcknowledgeRequest(Ref<EndedLeaderboardAcknowledgeRequest> request)
{
    forwarding<EndedLeaderboardAcknowledgeResponse>(this, dispatchMessage, "acknowledgeEndedLeaderboard", request)
        ->call();
}
