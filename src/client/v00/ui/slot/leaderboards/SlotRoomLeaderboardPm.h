#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class DoubleUpSpinResponse;
class LeaderboardClosedRPCError;
class SlotLeaderboardData;
class SlotLeaderboardDataResponse;
class SlotLeaderboardsPm;
class SpinResponse;

// The room's leaderboard, with the standings that arrived last.
class SlotRoomLeaderboardPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomLeaderboardPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    void setActiveLeaderboard(Ref<SlotLeaderboardData> leaderboard);
    bool isLeaderboardActive() const { return bool(_leaderboardData); }
    Ref<SlotLeaderboardData> getLeaderboardData() const { return _leaderboardData; }

    // Standings were taken, be it from a spin or a double-up.
    const Ref<Signal<>> leaderboardDataPollingDataArrived = make<Signal<>>();
    // The player's own row may be shown as it stands: the reels have told it.
    void visuallyUpdateAppUserData();
    const Ref<Signal<>> visuallyUpdateAppUserDataSignal = make<Signal<>>();
    // A spin was refused because the leaderboard is over.
    const Ref<Signal<>> leaderboardCompletedByUser = make<Signal<>>();

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onSpinResponse(Ref<SpinResponse> response);
    HANDLES void onDoubleUpSpinResponse(Ref<DoubleUpSpinResponse> response);
    HANDLES void onLeaderboardClosedRPCError(Ref<LeaderboardClosedRPCError> error);
    HANDLES void onLeaderboardDataResponse(Ref<SlotLeaderboardDataResponse> response);

private:
    void takeFromPlay(Ref<SlotLeaderboardData> data);
    void take(Ref<SlotLeaderboardData> data);

    INJECT Ref<SlotLeaderboardsPm> slotLeaderboardsPm;
    Ref<SlotLeaderboardData> _leaderboardData;
    int _lastSpinResponseTime = 0;
};
