#include "gpu/GpuAccessState.h"

void GpuAccessState::setGpuAccessAllowed(bool allowed)
{
    if (allowed == _allowed)
        return;
    _allowed = allowed;
    // Uploads wait for it, and all later ones behind them.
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
