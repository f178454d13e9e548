#pragma once

#include "runtime/Runtime.h"

// The one tick, each second, of all that counts or polls. A restart of the application drops who listened.
class GameTimer : public Object {
    CLASS()
public:
    PROPERTY static Ref<GameTimer> instance();

    PROPERTY Ref<Signal<>> application() const { return _application; }

private:
    void onTimerTick();

    Ref<Signal<>> _application = make<Signal<>>();
};
