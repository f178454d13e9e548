#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class DoubleUpSpinResponse;
class LeaderboardClosedRPCError;
class SlotLeaderboardData;
class SlotLeaderboardDataResponse;
class SlotLeaderboardsPm;
class SpinResponse;

// The model of the room's leaderboard, with the latest standings.
class SlotRoomLeaderboardPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<SlotRoomLeaderboardPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    void setActiveLeaderboard(Ref<SlotLeaderboardData> leaderboard);
    bool isLeaderboardActive() const { return bool(_leaderboardData); }
    Ref<SlotLeaderboardData> getLeaderboardData() const { return _leaderboardData; }

    // Dispatched when new standings of the leaderboard have arrived, including those from a spin or a double-up game.
    const Ref<Signal<>> leaderboardDataPollingDataArrived = make<Signal<>>();
    // Updates the player's own row in the displayed standings. Called when the result of a spin has been shown.
    void visuallyUpdateAppUserData();
    const Ref<Signal<>> visuallyUpdateAppUserDataSignal = make<Signal<>>();
    // Dispatched when the server refuses a spin because the leaderboard has ended.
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
