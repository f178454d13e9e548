#pragma once

#include "runtime/Runtime.h"

// Whether the program may use the GPU. A phone can forbid this while the program is in the background.
class GpuAccessState : public Object {
    CLASS()
public:
    PROPERTY static bool isGpuAccessAllowed() { return _allowed; }
    PROPERTY static bool isGpuAccessProhibited() { return !_allowed; }
    static void setGpuAccessAllowed(bool allowed);
    // Calls the function at once, or once when access is allowed again.
    static void invokeWhenAllowed(Function<void()> callback);
    // Dispatched each time access is allowed again.
    PROPERTY static Ref<Signal<>> gpuAccessAllowed();

private:
    static inline bool _allowed = true;
};
