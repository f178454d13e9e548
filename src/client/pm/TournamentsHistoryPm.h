#pragma once

#include "runtime/Runtime.h"

class TournamentsHistory;

// The tournaments in which the player has taken part. They are loaded when a screen needs them.
class TournamentsHistoryPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<TournamentsHistoryPm> instance;

    void requestTournamentsHistory();
    // The tournaments in which the player has taken part, or null until a request has been answered.
    PROPERTY Ref<TournamentsHistory> history() const { return _history; }
    PROPERTY Ref<Signal<>> dataArrived() const { return _dataArrived; }
    // Removes the history and all listeners.
    void clear();

    HANDLES void onTournamentsHistoryResponse(Ref<TournamentsHistory> history);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    INJECT Function<void(Ref<Object>)> dispatchMessage;
    Ref<TournamentsHistory> _history;
    const Ref<Signal<>> _dataArrived = make<Signal<>>();
};
