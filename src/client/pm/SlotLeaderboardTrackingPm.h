#pragma once

#include "pm/EndedCompetitionTracker.h"

class ApplicationLoginResponseMessage;
class EndedLeaderboardAcknowledgeResponse;
class EndedLeaderboardsDataResponse;
class SlotLeaderboardData;

// The slot leaderboards whose results the player has not seen yet. A slot leaderboard ranks the players of some slot
// rooms by their spins.
class SlotLeaderboardTrackingPm : public EndedCompetitionTracker {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<SlotLeaderboardTrackingPm> instance;

    SlotLeaderboardTrackingPm() : EndedCompetitionTracker("Leaderboard", "Leaderboard") {}

    // Removes the leaderboard that ended first and returns it. Returns null if none is waiting.
    Ref<SlotLeaderboardData> removeEarliestEndedLeaderboard();
    void markLeaderboardHasShown(double leaderboardId) { markShown(leaderboardId); }
    // Tells the server that the player has seen the result, so that it pays the prize. Returns the request, which
    // CoinLedger::credit() needs to credit the prize.
    Ref<BaseOrvixRPCObject> acknowledgeEndedLeaderboard(double leaderboardId);

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onEndedLeaderboardsDataResponse(Ref<EndedLeaderboardsDataResponse> response);
    // Receives the server's answer when the player has seen a result. Does nothing, because the popup credits the prize
    // when the player collects it.
    HANDLES void onEndedLeaderboardAcknowledgeResponse(Ref<EndedLeaderboardAcknowledgeResponse>) {}

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    void checkEndedLeaderboards(Ref<ListBase> ended) { check(ended); }
    double idOf(Ref<Object> item) const override;
    double closedTimeOf(Ref<Object> item) const override;
    Ref<ITask> createPopupsTask() const override;

    PROPERTY Ref<HashSet2> _allKnownEndedLeaderboardIds() const { return _knownIds; }
    PROPERTY Ref<List<Ref<Object>>> _endedLeaderboardsToShow() const { return _pending; }
};
