#pragma once

#include "runtime/Runtime.h"

class MatchData;
class RoomState;
class SlotRoomLoginResponse;

// The head-to-head match that is played in the room.
// Not built yet: taking it from spins, and its polling; the player never runs out of spins.
class SlotRoomMatchPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomMatchPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }
    HANDLES void onRoomLoginResponse(Ref<SlotRoomLoginResponse> response);

    // Null for none.
    PROPERTY Ref<MatchData> matchData() const { return _matchData; }
    void startMatch(Ref<MatchData> matchData) { _matchData = std::move(matchData); }
    void handleSpinResult(Ref<RoomState>) {}
    bool isMatchActive() const { return bool(_matchData); }
    bool isUserCompletedMatch() const { return false; }
    bool isMatchActiveAndYetCompleted() const { return isMatchActive() && !isUserCompletedMatch(); }
    void completeMatch();
    void visuallyUpdateMatchScore() {}

private:
    Ref<MatchData> _matchData;
};
