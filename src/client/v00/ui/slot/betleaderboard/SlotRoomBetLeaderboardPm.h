#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class BetLeaderboard;
class BetLeaderboardLogin;
class BetLeaderboardRequest;
class BetLeaderboardResponse;
class SlotRoomLoginResponse;
class SpinResponse;

// One of the room's bet leaderboards, through all its runs.
class SlotRoomBetLeaderboardData : public Object {
    CLASS()
public:
    double definitionId = 0;
    Text roomPakUrl, endPopupPakUrl, infoPopupPakUrl;
    // The present or next run; 0 while none is known.
    double leaderboardId = 0;
    // The standings that are shown, and those of the last spin, which wait until the reels have told their result or a
    // poll has brought newer ones.
    Ref<BetLeaderboard> leaderboard, leaderboardOnSpin;
};

// The leaderboards that the room's bets count for.
class SlotRoomBetLeaderboardPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomBetLeaderboardPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    void setActiveLeaderboards(Ref<List<Ref<BetLeaderboardLogin>>> betLeaderboards);
    bool isActive() const { return _leaderboardDatas && !_leaderboardDatas->isEmpty(); }
    // Null in a room without any.
    PROPERTY Ref<List<Ref<SlotRoomBetLeaderboardData>>> leaderboardDatas() const { return _leaderboardDatas; }

    // The standings that are shown; null for none.
    Ref<BetLeaderboard> getLeaderboard(double leaderboardId) const;
    Ref<BetLeaderboard> getLeaderboardByDefinitionId(double definitionId) const;
    // From now on the server is asked for its next run.
    void removeLeaderboardForDefinitionId(double definitionId);

    // What the last spin has brought is shown, unless a poll has brought something newer.
    void visuallyUpdateAfterSpin();
    PROPERTY Ref<Signal<>> updateView() const { return _updateView; }

    // Null while none is active.
    Ref<BetLeaderboardRequest> getBetLeaderboardRequest() const;
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onRoomLoginResponse(Ref<SlotRoomLoginResponse> response);
    HANDLES void onSpinResponse(Ref<SpinResponse> response);
    HANDLES void onLeaderboardResponse(Ref<BetLeaderboardResponse> response);

private:
    Ref<SlotRoomBetLeaderboardData> entryOf(double definitionId) const;

    Ref<List<Ref<SlotRoomBetLeaderboardData>>> _leaderboardDatas;
    int _lastSpinResponseTime = 0;
    const Ref<Signal<>> _updateView = make<Signal<>>();
};
