/*
 * Keeps one signal per name in a static map that is created on first use. Asking for a signal or
 * listening to it creates the missing entry, while dispatching only looks it up, so a dispatch
 * isn't stored for later listeners.
 */
#include "starpak/utils/RaraClipSharedSignal.h"

#include "platform/display/OnStage.h"
#include "starpak/ui/RaraClip.h"

Ref<Signal<Value>> RaraClipSharedSignal::getSignal(Text eventName)
{
    if (!_signals)
        reset();
    auto signal = _signals->get(eventName);
    if (!signal) {
        signal = make<Signal<Value>>();
        _signals->set(eventName, signal);
    }
    return signal;
}

void RaraClipSharedSignal::dispatch(Text eventName, Ref<RaraClip> clip)
{
    if (auto signal = _signals ? _signals->get(eventName) : nullptr)
        signal->dispatchInTurns(clip);
}

void RaraClipSharedSignal::dispatchControlsEnabled(Text eventName, bool enabled, Ref<RaraClip> clip)
{
    // "Spin" with `enabled` false becomes "Spin_Disable".
    dispatch(eventName + (enabled ? "_Enable" : "_Disable"), clip);
}

void RaraClipSharedSignal::listenDuringOnStage(Ref<DisplayObject> view, Text eventName, Function<void(Value)> listener)
{
    listenOnStage(view, getSignal(eventName), listener);
}

// A signal that a caller still holds from before is no longer reached by dispatch().
void RaraClipSharedSignal::reset() { _signals = make<Map<Text, Ref<Signal<Value>>>>(); }
