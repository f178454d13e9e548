#pragma once

#include "runtime/Runtime.h"

// Notifies of every restart within the process, after the previous run has been destroyed. An object that belongs to
// one run listens once; a cache that lives as long as the process adds a permanent listener.
class ApplicationRestartSignal : public Object {
    CLASS()
public:
    PROPERTY static Ref<Signal<>> signal();

private:
    static inline Ref<Signal<>> _signal;
};
