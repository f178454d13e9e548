#pragma once

#include "runtime/Runtime.h"

// Whether the program may work on the GPU: not while a phone keeps it in the background.
class GpuAccessState : public Object {
    CLASS()
public:
    PROPERTY static bool isGpuAccessAllowed() { return _allowed; }
    PROPERTY static bool isGpuAccessProhibited() { return !_allowed; }
    static void setGpuAccessAllowed(bool allowed);
    // At once, or once when access is allowed again.
    static void invokeWhenAllowed(Function<void()> callback);
    // Each time that access comes back.
    PROPERTY static Ref<Signal<>> gpuAccessAllowed();

private:
    static inline bool _allowed = true;
};
