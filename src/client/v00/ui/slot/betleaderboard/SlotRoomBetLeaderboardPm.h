#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class BetLeaderboard;
class BetLeaderboardLogin;
class BetLeaderboardRequest;
class BetLeaderboardResponse;
class SlotRoomLoginResponse;
class SpinResponse;

// The data of one of the room's bet leaderboards. Leaderboards are repeated: when one run has ended, the same object is
// used for the next.
class SlotRoomBetLeaderboardData : public Object {
    CLASS()
public:
    double definitionId = 0;
    Text roomPakUrl, endPopupPakUrl, infoPopupPakUrl;
    // The id of the leaderboard's current or next run, or 0 if it isn't known.
    double leaderboardId = 0;
    // The standings that are shown, and those that the last spin has brought. The latter are shown after the spin's
    // result, unless a poll has brought newer ones.
    Ref<BetLeaderboard> leaderboard, leaderboardOnSpin;
};

// The model of the leaderboards for which the bets in this room count.
class SlotRoomBetLeaderboardPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<SlotRoomBetLeaderboardPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    void setActiveLeaderboards(Ref<List<Ref<BetLeaderboardLogin>>> betLeaderboards);
    bool isActive() const { return _leaderboardDatas && !_leaderboardDatas->isEmpty(); }
    // The data of each of the room's bet leaderboards. Null if the room has none.
    PROPERTY Ref<List<Ref<SlotRoomBetLeaderboardData>>> leaderboardDatas() const { return _leaderboardDatas; }

    // Return the displayed standings of a leaderboard, or null if there are none. The first function finds them by the
    // id of the leaderboard's current run, the second one by an id that all its runs share.
    Ref<BetLeaderboard> getLeaderboard(double leaderboardId) const;
    Ref<BetLeaderboard> getLeaderboardByDefinitionId(double definitionId) const;
    // Removes the data of a leaderboard's run that has ended. Later requests ask the server for its next run.
    void removeLeaderboardForDefinitionId(double definitionId);

    // Shows the standings from the last spin, unless a poll has brought newer ones.
    void visuallyUpdateAfterSpin();
    PROPERTY Ref<Signal<>> updateView() const { return _updateView; }

    // Creates the request for the newest standings. Returns null if no leaderboard is active.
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
