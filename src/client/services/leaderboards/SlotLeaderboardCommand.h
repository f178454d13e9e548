#pragma once

#include "runtime/Runtime.h"

class EndedLeaderboardAcknowledgeRequest;
class SlotLeaderboardDataRequest;
class SlotLeaderboardDataResponse;
class SlotLeaderboardsHistoryRequest;

// Sends the requests about slot leaderboards to the server, and their answers through the context.
class SlotLeaderboardCommand : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "slotLeaderboardFacade";
    // Stands for the answer to each request for the standings that fails. Known by its identity.
    PROPERTY static Ref<SlotLeaderboardDataResponse> LeaderboardsSummaryRequest_RpcError();

    HANDLES void onLeaderboardsSummaryRequest(Ref<SlotLeaderboardDataRequest> request);
    HANDLES void onLeaderboardsHistoryRequest(Ref<SlotLeaderboardsHistoryRequest> request);
    HANDLES void onEndedTournamentAcknowledgeRequest(Ref<EndedLeaderboardAcknowledgeRequest> request);

private:
    static inline Ref<SlotLeaderboardDataResponse> _rpcError;
    INJECT Function<void(Ref<Object>)> dispatchMessage;
};
