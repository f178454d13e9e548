#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class DataPollingService;
class MatchData;
class MatchDataResponse;
class RoomLoginResponse;
class RoomState;
class SlotRoomSignals;

// The model of the match against another player that is played in the room. Spins update the player's own score, polls
// update the opponent's.
class SlotRoomMatchPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<SlotRoomMatchPm> instance;
    ON_INIT void init();
    ON_DESTROY void destroy();

    // The data of the current match, or null if there is none.
    PROPERTY Ref<MatchData> matchData() const { return _matchData; }
    void setMatchData(Ref<MatchData> matchData);
    bool isMatchActive() const { return bool(_matchData); }
    // Returns true if the player has no spin left. The opponent may still have some.
    bool isUserCompletedMatch() const;
    bool isMatchActiveAndYetCompleted() const { return isMatchActive() && !isUserCompletedMatch(); }

    void startMatch(Ref<MatchData> matchData);
    void handleSpinResult(Ref<RoomState> roomState);
    void completeMatch();

    // Dispatched with the MatchData when there is new data of a match, and when a match is completed. Both signals
    // belong to MatchSignals.
    PROPERTY Ref<Signal<Ref<Object>>> matchUpdate() const;
    PROPERTY Ref<Signal<Ref<Object>>> matchCompleted() const;
    // Updates the player's displayed score. The spin handlers call this when the result of a spin has been shown.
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
    // The id of the match that was completed last. Data that arrives late must not start it again.
    double _completedMatchId = NaN;
};
