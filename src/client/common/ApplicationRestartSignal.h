#pragma once

#include "runtime/Runtime.h"

// Tells of every restart within the process, when the run before has been torn down. Whoever holds something
// of a run listens once; whoever keeps a cache for the whole process listens for good.
class ApplicationRestartSignal : public Object {
    CLASS()
public:
    PROPERTY static Ref<Signal<>> signal();

private:
    static inline Ref<Signal<>> _signal;
};
