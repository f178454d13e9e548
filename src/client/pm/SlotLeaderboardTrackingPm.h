#pragma once

#include "pm/EndedCompetitionTracker.h"

class ApplicationLoginResponseMessage;
class EndedLeaderboardAcknowledgeResponse;
class EndedLeaderboardsDataResponse;
class SlotLeaderboardData;

// The slot leaderboards whose results the player has not seen yet.
class SlotLeaderboardTrackingPm : public EndedCompetitionTracker {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<SlotLeaderboardTrackingPm> instance;

    SlotLeaderboardTrackingPm() : EndedCompetitionTracker("Leaderboard", "Leaderboard") {}

    // Null when none waits.
    Ref<SlotLeaderboardData> removeEarliestEndedLeaderboard();
    void markLeaderboardHasShown(double leaderboardId) { markShown(leaderboardId); }
    // Returns the request, by which the server pays the prize.
    Ref<BaseOrvixRPCObject> acknowledgeEndedLeaderboard(double leaderboardId);

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onEndedLeaderboardsDataResponse(Ref<EndedLeaderboardsDataResponse> response);
    // Its balance is not taken: the popup pays when the player collects.
    HANDLES void onEndedLeaderboardAcknowledgeResponse(Ref<EndedLeaderboardAcknowledgeResponse>) {}

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();

    void checkEndedLeaderboards(Ref<ListBase> ended) { check(ended); }
    double idOf(Ref<Object> item) const override;
    double closedTimeOf(Ref<Object> item) const override;
    Ref<ITask> createPopupsTask() const override;

    PROPERTY Ref<HashSet2> _allKnownEndedLeaderboardIds() const { return _knownIds; }
    PROPERTY Ref<List<Ref<Object>>> _endedLeaderboardsToShow() const { return _pending; }
};
