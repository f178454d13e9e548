#pragma once

#include "common/gui/Destroyable.h"

// Listens to the signals that clips and code share by name (RaraClipSharedSignal), while the slot room is open.
class SlotSharedSignal : public Object, public virtual Destroyable {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<SlotSharedSignal> instance;

    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() override;
    void register_(Text eventName, Function<void(Value)> callback);

private:
    const Ref<Map<Text, Ref<List<Function<void(Value)>>>>> _callbacks =
        make<Map<Text, Ref<List<Function<void(Value)>>>>>();
};
