/*
 * Creates the signal at the first request, so it doesn't matter who asks for it first.
 */
#include "common/ApplicationRestartSignal.h"

Ref<Signal<>> ApplicationRestartSignal::signal()
{
    if (!_signal)
        _signal = make<Signal<>>();
    return _signal;
}
