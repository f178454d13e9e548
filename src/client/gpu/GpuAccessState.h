#pragma once

#include "runtime/Runtime.h"

// Whether the program may use the GPU. A phone can forbid this while the program is in the background.
class GpuAccessState : public Object {
    CLASS()
public:
    PROPERTY static bool isGpuAccessAllowed() { return _allowed; }
    PROPERTY static bool isGpuAccessProhibited() { return !_allowed; }
    static void setGpuAccessAllowed(bool allowed);
    // Calls the function at once if the program may use the GPU, otherwise as soon as it may use it again.
    static void invokeWhenAllowed(Function<void()> callback);
    // Dispatched each time the program may use the GPU again.
    PROPERTY static Ref<Signal<>> gpuAccessAllowed();

private:
    static inline bool _allowed = true;
};
