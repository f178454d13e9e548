#pragma once

#include "runtime/Runtime.h"

class EndedLeaderboardAcknowledgeRequest;
class SlotLeaderboardDataRequest;
class SlotLeaderboardDataResponse;
class SlotLeaderboardsHistoryRequest;

// Sends requests about slot leaderboards to the server, and dispatches the answers as messages.
class SlotLeaderboardCommand : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "slotLeaderboardFacade";
    // A response that stands for a failure. It is dispatched when a request for the standings fails.
    PROPERTY static Ref<SlotLeaderboardDataResponse> LeaderboardsSummaryRequest_RpcError();

    HANDLES void onLeaderboardsSummaryRequest(Ref<SlotLeaderboardDataRequest> request);
    HANDLES void onLeaderboardsHistoryRequest(Ref<SlotLeaderboardsHistoryRequest> request);
    HANDLES void onEndedTournamentAcknowledgeRequest(Ref<EndedLeaderboardAcknowledgeRequest> request);

private:
    static inline Ref<SlotLeaderboardDataResponse> _rpcError;
    INJECT Function<void(Ref<Object>)> dispatchMessage;
};
