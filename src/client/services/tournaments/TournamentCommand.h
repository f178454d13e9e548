#pragma once

#include "runtime/Runtime.h"

class EndedTournamentAcknowledgeRequest;
class EndedTournamentsDataRequest;
class JoinTournamentRequest;
class TournamentDataRequest;
class TournamentDataResponse;
class TournamentsHistoryRequest;

// Sends requests about tournaments to the server, and dispatches the answers as messages.
class TournamentCommand : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "orvixTournamentFacade";
    // A response that stands for a failure. It is dispatched when a request for the standings fails.
    PROPERTY static Ref<TournamentDataResponse> TournamentsSummaryRequest_RpcError();

    HANDLES void onJoinTournamentRequest(Ref<JoinTournamentRequest> request);
    HANDLES void onTournamentsSummaryRequest(Ref<TournamentDataRequest> request);
    HANDLES void onEndedTournamentDataRequest(Ref<EndedTournamentsDataRequest> request);
    HANDLES void onEndedTournamentAcknowledgeRequest(Ref<EndedTournamentAcknowledgeRequest> request);
    HANDLES void onTournamentsHistoryRequest(Ref<TournamentsHistoryRequest> request);

private:
    static inline Ref<TournamentDataResponse> _rpcError;
    INJECT Function<void(Ref<Object>)> dispatchMessage;
};
