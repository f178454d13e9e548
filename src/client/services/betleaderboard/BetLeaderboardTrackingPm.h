#pragma once

#include "pm/EndedCompetitionTracker.h"

class ApplicationLoginResponseMessage;
class BetLeaderboardAckRequest;
class BetLeaderboardAckResponse;
class BetLeaderboardLogin;
class EndedBetLeaderboardsResponse;

// The bet leaderboards whose results the player has not seen yet, in the order in which they arrived. The server is
// regularly asked for them, from half a minute after the login on, and again from the beginning if the player changes.
class BetLeaderboardTrackingPm : public EndedCompetitionTracker {
    CLASS()
public:
    // The only object of this class, which is created again at every start of the application. Null while the
    // application isn't running.
    static inline Ref<BetLeaderboardTrackingPm> instance;

    BetLeaderboardTrackingPm() : EndedCompetitionTracker("BetLeaderboard", "BetLeaderboard") {}

    // Removes the leaderboard that ended first from the list and returns it. Returns null if the list is empty.
    Ref<BetLeaderboardLogin> removeEarliestEndedLeaderboard();
    // Tells the server that the player has seen the result, so that it pays the prize. Returns the request, with which
    // the prize can be credited.
    Ref<BaseOrvixRPCObject> ackLeaderboard(double leaderboardId);
    void onAckResponse(Ref<BetLeaderboardAckResponse> response, Ref<BetLeaderboardAckRequest> request);

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onEndedLeaderboardsDataResponse(Ref<EndedBetLeaderboardsResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    void restartTracking();
    double idOf(Ref<Object> item) const override;
    double closedTimeOf(Ref<Object>) const override { return 0; }
    Ref<ITask> createPopupsTask() const override;
};
