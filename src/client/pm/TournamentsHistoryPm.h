#pragma once

#include "runtime/Runtime.h"

class TournamentsHistory;

// The tournaments that the player has taken part in, fetched when a screen asks.
class TournamentsHistoryPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<TournamentsHistoryPm> instance;

    void requestTournamentsHistory();
    // Null from a request until its answer.
    PROPERTY Ref<TournamentsHistory> history() const { return _history; }
    PROPERTY Ref<Signal<>> dataArrived() const { return _dataArrived; }
    // Forgets the history, and who listened.
    void clear();

    HANDLES void onTournamentsHistoryResponse(Ref<TournamentsHistory> history);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();

    INJECT Function<void(Ref<Object>)> dispatchMessage;
    Ref<TournamentsHistory> _history;
    const Ref<Signal<>> _dataArrived = make<Signal<>>();
};
