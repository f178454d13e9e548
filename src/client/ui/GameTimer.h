#pragma once

#include "runtime/Runtime.h"

// Ticks once per second for everything that counts or polls. It doesn't tick while the application is suspended, and
// never makes up for missed ticks. A restart removes all listeners.
class GameTimer : public Object {
    CLASS()
public:
    static constexpr int SECOND = 1000;

    PROPERTY static Ref<GameTimer> instance();

    PROPERTY Ref<Signal<>> application() const { return _application; }
    // Dispatched every second, but only while the lobby is shown.
    PROPERTY Ref<Signal<>> lobby() const { return _lobby; }

private:
    static inline Ref<GameTimer> _instance;

    void onTimerTick();
    void onRestart();

    Ref<Signal<>> _application = make<Signal<>>();
    Ref<Signal<>> _lobby = make<Signal<>>();
};
