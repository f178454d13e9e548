/*
 * Sends tournament requests to the server and dispatches the answers through the shared helpers,
 * except for joining, whose answer may need completing first. Only a failed request for standings
 * leads to a message.
 */
#include "services/tournaments/TournamentCommand.h"

#include "data/tournaments/TournamentMessages.h"
#include "services/tournaments/ContestCommands.h"

Ref<TournamentDataResponse> TournamentCommand::TournamentsSummaryRequest_RpcError()
{
    // One object serves all failures, so receivers shouldn't change it.
    if (!_rpcError)
        _rpcError = make<TournamentDataResponse>();
    return _rpcError;
}

void TournamentCommand::onJoinTournamentRequest(Ref<JoinTournamentRequest> request)
{
    // The request is captured to fill the gap before the dispatch. If tournament 7 was requested,
    // an answer with 0 goes out as 7, while an answer with 9 keeps its 9.
    Function<void(Ref<JoinTournamentResponse>)> onAnswer(this, [this, request](Ref<JoinTournamentResponse> answer) {
        // The server may leave out which tournament it was asked for.
        if (answer->tournamentDefinitionId == 0)
            answer->tournamentDefinitionId = request->tournamentDefinitionId;
        dispatchMessage(answer);
    });
    make<OrvixRPC>(FACADE, "joinTournament", request, AnyFunction(onAnswer))->call();
}

void TournamentCommand::onTournamentsSummaryRequest(Ref<TournamentDataRequest> request)
{
    askForStandings(this, dispatchMessage, "getTournamentData", request, TournamentsSummaryRequest_RpcError());
}

void TournamentCommand::onEndedTournamentDataRequest(Ref<EndedTournamentsDataRequest> request)
{
    forwarding<EndedTournamentsDataResponse>(this, dispatchMessage, "getEndedTournaments", request)->call();
}

void TournamentCommand::onEndedTournamentAcknowledgeRequest(Ref<EndedTournamentAcknowledgeRequest> request)
{
    forwarding<EndedTournamentAcknowledgeResponse>(this, dispatchMessage, "acknowledgeEndedTournament", request)
        ->call();
}

void TournamentCommand::onTournamentsHistoryRequest(Ref<TournamentsHistoryRequest> request)
{
    forwarding<TournamentsHistory>(this, dispatchMessage, "getTournamentsHistory", request)->call();
}
