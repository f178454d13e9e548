#pragma once

#include "runtime/Runtime.h"

class EndedTournamentAcknowledgeRequest;
class EndedTournamentsDataRequest;
class JoinTournamentRequest;
class TournamentDataRequest;
class TournamentDataResponse;
class TournamentsHistoryRequest;

// Sends the requests about tournaments to the server, and their answers through the context.
class TournamentCommand : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "orvixTournamentFacade";
    // Stands for the answer to each request for the standings that fails. Known by its identity.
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
