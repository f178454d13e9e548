#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

#include <set>

class ApplicationLoginResponseMessage;
class DataPollingSchedulerId;
class GetActiveMatchesResponse;
class MatchData;
class MatchDataResponse;
class MatchRequestFailedMessage;

// Follows the matches in which the player is waiting for the opponent, and tells the player once when each has ended.
// If the match takes place in the open room, the room does that instead.
class MatchTrackingPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<MatchTrackingPm> instance;
    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }

    // ---- The match in the open room, or -1 ----
    PROPERTY double currentRunningMatchId() const { return _currentRunningMatchId; }
    void setRunningMatchId(double matchId) { _currentRunningMatchId = matchId; }
    void clearRunningMatchId() { _currentRunningMatchId = -1; }
    bool isMatchCurrentlyRunning() const { return _currentRunningMatchId != -1; }

    // Polls the matches every 3 seconds for one minute.
    void trackActiveMatches();
    // Tells the server that the player has seen the end of the match. The answer contains the balance with the prize.
    void acknowledgeMatch(double matchId);

    void requestMatchData(double matchId);
    // Dispatched with the data of a match that the server has sent, or with null if the call has failed.
    PROPERTY Ref<Signal<Ref<MatchData>>> matchDataResponseArrived() const { return _matchDataResponseArrived; }

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onGetActiveMatchesResponse(Ref<GetActiveMatchesResponse> response);
    HANDLES void onMatchDataResponse(Ref<MatchDataResponse> response);
    HANDLES void onRequestFailed(Ref<MatchRequestFailedMessage> message);

private:
    void onDestroyRoom();
    void check(Ref<List<Ref<MatchData>>> matches);
    void continuePolling();
    void switchSchedule(Ref<DataPollingSchedulerId> target);

    INJECT Function<void(Ref<Object>)> dispatcher;
    double _currentRunningMatchId = -1;
    std::set<double> displayedFinishedMatches;
    Ref<Signal<Ref<MatchData>>> _matchDataResponseArrived;
    // The time at which frequent polling has started, or -1.
    int _frequentTrackingStartTime = -1;
    Ref<DataPollingSchedulerId> _schedulerId;
};
