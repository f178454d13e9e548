#pragma once

#include "runtime/Runtime.h"

class SlotLeaderboardsHistory;

// The slot leaderboards in which the player has taken part. They are loaded when a screen needs them.
class SlotLeaderboardsHistoryPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<SlotLeaderboardsHistoryPm> instance;

    void requestLeaderboardsHistory();
    // The leaderboards in which the player has taken part, or null until a request has been answered.
    PROPERTY Ref<SlotLeaderboardsHistory> history() const { return _history; }
    PROPERTY Ref<Signal<>> dataArrived() const { return _dataArrived; }
    // Removes the history and all listeners.
    void clear();

    HANDLES void onTournamentsHistoryResponse(Ref<SlotLeaderboardsHistory> history);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    INJECT Function<void(Ref<Object>)> dispatchMessage;
    Ref<SlotLeaderboardsHistory> _history;
    const Ref<Signal<>> _dataArrived = make<Signal<>>();
};
