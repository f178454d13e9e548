#pragma once

#include "runtime/Object.h"

template <class... A> class Signal;

// Returns the signal that is dispatched with every error that nobody has caught.
Ref<Signal<Error>> uncaughtErrors();

// Exists while a turn is running. A turn is one callback of the platform, such as a timer or a touch, with everything
// that it calls. Use turn() instead of this class.
struct Turn {
    Turn();
    ~Turn();
};

void reportUncaught(const std::exception& error);

// Runs a callback of the platform, such as a timer or a touch. If it throws an error, the error is reported, and the
// program continues. When the outermost turn ends, objects that nobody refers to any more are freed.
template <class F> void turn(F&& callback)
{
    Turn turn;
    try {
        callback();
    } catch (const std::exception& error) {
        reportUncaught(error);
    }
}
