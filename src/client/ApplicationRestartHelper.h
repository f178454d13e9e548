#pragma once

#include "runtime/Runtime.h"

// Starts the application anew within the process.
class ApplicationRestartHelper : public Object {
    CLASS()
public:
    // A signal whose listeners are dropped at every restart.
    static Ref<Signal<>> createSignal();
};
