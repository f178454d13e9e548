#pragma once

#include "runtime/Runtime.h"

// Signals that clips and code of all packages share by name.
class RaraClipSharedSignal : public Object {
    CLASS()
public:
    // Made when it is first asked for. It carries the clip that tells it.
    static Ref<Signal<Value>> getSignal(Text eventName);
};
