#pragma once

#include "runtime/Runtime.h"

// The one tick, each second, of all that counts or polls. It is silent while the application is suspended, and never
// makes up for what it missed. A restart drops who listened.
class GameTimer : public Object {
    CLASS()
public:
    static constexpr int SECOND = 1000;

    PROPERTY static Ref<GameTimer> instance();

    PROPERTY Ref<Signal<>> application() const { return _application; }
    // Only while the lobby is shown.
    PROPERTY Ref<Signal<>> lobby() const { return _lobby; }

private:
    static inline Ref<GameTimer> _instance;

    void onTimerTick();
    void onRestart();

    Ref<Signal<>> _application = make<Signal<>>();
    Ref<Signal<>> _lobby = make<Signal<>>();
};
