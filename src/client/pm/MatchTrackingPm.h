#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

#include <set>

class ApplicationLoginResponseMessage;
class DataPollingSchedulerId;
class GetActiveMatchesResponse;
class MatchData;
class MatchDataResponse;
class MatchRequestFailedMessage;

// Follows the matches in which the player waits for the opponent, and tells once of each end. The match of the open
// room is left to that room.
class MatchTrackingPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<MatchTrackingPm> instance;
    ON_INIT void init();
    ON_DESTROY void destroy();

    // ---- The match of the open room; -1 for none ----
    PROPERTY double currentRunningMatchId() const { return _currentRunningMatchId; }
    void setRunningMatchId(double matchId) { _currentRunningMatchId = matchId; }
    void clearRunningMatchId() { _currentRunningMatchId = -1; }
    bool isMatchCurrentlyRunning() const { return _currentRunningMatchId != -1; }

    // Polls every 3 seconds, for a minute.
    void trackActiveMatches();
    // The player has seen its end. The answer brings the balance with the prize.
    void acknowledgeMatch(double matchId);

    void requestMatchData(double matchId);
    // With null when the call has failed.
    PROPERTY Ref<Signal<Ref<MatchData>>> matchDataResponseArrived() const { return _matchDataResponseArrived; }

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onGetActiveMatchesResponse(Ref<GetActiveMatchesResponse> response);
    HANDLES void onMatchDataResponse(Ref<MatchDataResponse> response);
    HANDLES void onRequestFailed(Ref<MatchRequestFailedMessage> message);

private:
    void onDestroyRoom();
    void check(Ref<List<Ref<MatchData>>> matches);
    void pollOn();
    void switchSchedule(Ref<DataPollingSchedulerId> target);

    INJECT Function<void(Ref<Object>)> dispatcher;
    double _currentRunningMatchId = -1;
    std::set<double> displayedFinishedMatches;
    Ref<Signal<Ref<MatchData>>> _matchDataResponseArrived;
    // -1 while polls are not frequent.
    int _frequentTrackingStartTime = -1;
    Ref<DataPollingSchedulerId> _schedulerId;
};
