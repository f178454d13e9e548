#pragma once

#include "runtime/Object.h"

template <class... A> class Signal;

// The one place that hears of errors which no one caught.
Ref<Signal<Error>> uncaughtErrors();

struct Turn {
    Turn();
    ~Turn();
};

void reportUncaught(const std::exception& error);

// Every callback of the platform runs as a turn: an error ends it, is reported, and the loop goes on. When
// the outermost turn ends, what nobody holds any longer is freed.
template <class F> void turn(F&& callback)
{
    Turn turn;
    try {
        callback();
    } catch (const std::exception& error) {
        reportUncaught(error);
    }
}
