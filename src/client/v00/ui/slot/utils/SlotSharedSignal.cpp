/*
 * Registers callbacks on signals shared by name and remembers them per name, so that destroy() can
 * take them off those signals again; otherwise they could still be called after the room has
 * closed.
 */
#include "v00/ui/slot/utils/SlotSharedSignal.h"

#include "starpak/utils/RaraClipSharedSignal.h"

void SlotSharedSignal::register_(Text eventName, Function<void(Value)> callback)
{
    RaraClipSharedSignal::getSignal(eventName)->add(callback);
    if (!_callbacks->has(eventName))
        _callbacks->set(eventName, make<List<Function<void(Value)>>>());
    if (auto callbacks = _callbacks->get(eventName); !callbacks->contains(callback))
        callbacks->push(callback);
}

void SlotSharedSignal::destroy()
{
    instance = nullptr;
    for (auto [eventName, callbacks] : _callbacks)
        for (auto callback : callbacks)
            RaraClipSharedSignal::getSignal(eventName)->remove(callback);
}
