#pragma once

#include "v00/ui/slot/ISlotRoomManager.h"

// The slot room that is open.
class SlotRoomManager : public Object {
    CLASS()
public:
    // Null outside one.
    static inline Ref<ISlotRoomManager> instance;
    static bool isActive() { return bool(instance); }

    // The machine's art for an AssetRole, or its "_Low" variant. A role that it has none for is an error, or null.
    static Ref<RaraClip> createClip(Text role, bool failIfMissing = true);
};
