#include "gpu/GpuAccessState.h"

void GpuAccessState::setGpuAccessAllowed(bool allowed)
{
    if (allowed == _allowed)
        return;
    _allowed = allowed;
    // An error in one listener must not keep the others from being told, because uploads wait for this signal.
    if (allowed)
        gpuAccessAllowed()->dispatchInTurns();
}

void GpuAccessState::invokeWhenAllowed(Function<void()> callback)
{
    if (_allowed)
        callback();
    else
        gpuAccessAllowed()->addOnce(callback);
}

Ref<Signal<>> GpuAccessState::gpuAccessAllowed()
{
    static auto& signal = *new Ref(make<Signal<>>());
    return signal;
}
