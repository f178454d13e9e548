#pragma once

#include "runtime/Runtime.h"

// Notifies its listeners once per second, for example to update countdowns. It pauses while the application is
// suspended, and doesn't make up for the missed seconds. A restart removes all listeners.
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
