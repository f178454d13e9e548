/*
 * Turns requests about tournaments and slot leaderboards into server calls, and the answers into
 * messages. Handlers for standings use askForStandings, which also dispatches a message on
 * failure. The others use forwarding, which only prepares the call, so they must start it with
 * call().
 */
#include "data/leaderboards/SlotLeaderboardMessages.h"
#include "data/tournaments/TournamentMessages.h"
#include "rpc/OrvixRPC.h"
#include "services/leaderboards/SlotLeaderboardCommand.h"
#include "services/tournaments/TournamentCommand.h"

using Dispatcher = Function<void(Ref<Object>)>;

// The answer becomes a message.
template <class Answer, class Command>
static Ref<OrvixRPC> forwarding(
    Command* command, const Dispatcher& dispatch, const char* method, Ref<OrvixRPCObject> request)
{
    // The dispatcher is captured by value, because the answer arrives after this function has
    // returned. Callers have to name the answer's type, as no argument reveals it.
    Function<void(Ref<Answer>)> onAnswer(command, [dispatch](Ref<Answer> answer) { dispatch(answer); });
    return make<OrvixRPC>(Command::FACADE, method, request, AnyFunction(onAnswer));
}

// The same for standings, whose answer tells who has asked, and whose failure is a message too.
template <class Answer, class Command, class Request>
static void askForStandings(
    Command* command, const Dispatcher& dispatch, const char* method, Ref<Request> request, Ref<Answer> failure)
{
    // Keeping the request alive in the callback lets each answer get the source of its own
    // request, even if several are under way. The source is set before the dispatch so that
    // receivers can read it. Here the answer's type follows from the failure argument.
    Function<void(Ref<Answer>)> onAnswer(command, [dispatch, request](Ref<Answer> answer) {
        answer->source = request->source;
        dispatch(answer);
    });
    make<OrvixRPC>(Command::FACADE, method, request, AnyFunction(onAnswer))
        ->onFailure({command, [dispatch, failure] { dispatch(failure); }})
        ->call();
}

// ---- Tournaments ----

Ref<TournamentDataResponse> TournamentCommand::TournamentsSummaryRequest_RpcError()
{
    // Created on first use and then shared by all failed requests, so a change made by a receiver
    // would still be there at the next failure.
    if (!_rpcError)
        _rpcError = make<TournamentDataResponse>();
    return _rpcError;
}

void TournamentCommand::onJoinTournamentRequest(Ref<JoinTournamentRequest> request)
{
    // No failure handler is added, so a failed call dispatches nothing from here.
    forwarding<JoinTournamentResponse>(this, dispatchMessage, "joinTournament", request)->call();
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

// ---- Slot leaderboards ----

Ref<SlotLeaderboardDataResponse> SlotLeaderboardCommand::LeaderboardsSummaryRequest_RpcError()
{
    // Leaderboards have their own failure object, separate from that of the tournaments.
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

// Despite its name, this handles leaderboards. The type of the request sets it apart from the
// handler for tournaments.
void SlotLeaderboardCommand::onEndedTournamentAcknowledgeRequest(Ref<EndedLeaderboardAcknowledgeRequest> request)
{
    forwarding<EndedLeaderboardAcknowledgeResponse>(this, dispatchMessage, "acknowledgeEndedLeaderboard", request)
        ->call();
}
