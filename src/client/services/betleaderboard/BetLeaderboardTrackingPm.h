#pragma once

#include "pm/EndedCompetitionTracker.h"

class ApplicationLoginResponseMessage;
class BetLeaderboardAckRequest;
class BetLeaderboardAckResponse;
class BetLeaderboardLogin;
class EndedBetLeaderboardsResponse;

// The bet leaderboards whose results the player has not seen yet, in the order in which they arrived. Tracking begins
// half a minute after the login, and anew for another player.
class BetLeaderboardTrackingPm : public EndedCompetitionTracker {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<BetLeaderboardTrackingPm> instance;

    BetLeaderboardTrackingPm() : EndedCompetitionTracker("BetLeaderboard", "BetLeaderboard") {}

    // Null when none waits.
    Ref<BetLeaderboardLogin> removeEarliestEndedLeaderboard();
    // Returns the request, by which the server pays the prize.
    Ref<BaseOrvixRPCObject> ackLeaderboard(double leaderboardId);
    void onAckResponse(Ref<BetLeaderboardAckResponse> response, Ref<BetLeaderboardAckRequest> request);

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onEndedLeaderboardsDataResponse(Ref<EndedBetLeaderboardsResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();

    void restartTracking();
    double idOf(Ref<Object> item) const override;
    double closedTimeOf(Ref<Object>) const override { return 0; }
    Ref<ITask> createPopupsTask() const override;
};
