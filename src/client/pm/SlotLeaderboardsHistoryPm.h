#pragma once

#include "runtime/Runtime.h"

class SlotLeaderboardsHistory;

// The slot leaderboards that the player has taken part in, fetched when a screen asks.
class SlotLeaderboardsHistoryPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<SlotLeaderboardsHistoryPm> instance;

    void requestLeaderboardsHistory();
    // Null from a request until its answer.
    PROPERTY Ref<SlotLeaderboardsHistory> history() const { return _history; }
    PROPERTY Ref<Signal<>> dataArrived() const { return _dataArrived; }
    // Forgets the history, and who listened.
    void clear();

    HANDLES void onTournamentsHistoryResponse(Ref<SlotLeaderboardsHistory> history);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();

    INJECT Function<void(Ref<Object>)> dispatchMessage;
    Ref<SlotLeaderboardsHistory> _history;
    const Ref<Signal<>> _dataArrived = make<Signal<>>();
};
