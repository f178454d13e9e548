#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class DataPollingService;
class MatchData;
class MatchDataResponse;
class RoomLoginResponse;
class RoomState;
class SlotRoomSignals;

// The head-to-head match that is played in the room. Spins bring the player's own standing, polls the opponent's.
class SlotRoomMatchPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomMatchPm> instance;
    ON_INIT void init();
    ON_DESTROY void destroy();

    // Null for none.
    PROPERTY Ref<MatchData> matchData() const { return _matchData; }
    void setMatchData(Ref<MatchData> matchData);
    bool isMatchActive() const { return bool(_matchData); }
    // The player has no spin left; the opponent may have.
    bool isUserCompletedMatch() const;
    bool isMatchActiveAndYetCompleted() const { return isMatchActive() && !isUserCompletedMatch(); }

    void startMatch(Ref<MatchData> matchData);
    void handleSpinResult(Ref<RoomState> roomState);
    void completeMatch();

    // Those of MatchSignals, with the MatchData.
    PROPERTY Ref<Signal<Ref<Object>>> matchUpdate() const;
    PROPERTY Ref<Signal<Ref<Object>>> matchCompleted() const;
    // The player's own score is shown only when the spin's flow says so.
    void visuallyUpdateMatchScore();
    const Ref<Signal<>> matchScoreVisuallyUpdating = make<Signal<>>();

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    void onRoomLoginResponse(Ref<RoomLoginResponse> response);
    HANDLES void onMatchDataResponse(Ref<MatchDataResponse> response);

private:
    void startPolling();
    void stopPolling();

    INJECT Ref<SlotRoomSignals> _signals;
    INJECT_OPTIONAL Ref<DataPollingService> _polling;
    Ref<MatchData> _matchData;
    int _lastSpinResponseTime = 0;
    // Late news of it must not begin it again.
    double _completedMatchId = NaN;
};
