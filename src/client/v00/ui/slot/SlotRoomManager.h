#pragma once

#include "v00/ui/slot/ISlotRoomManager.h"

// Gives access to the slot room that is open.
class SlotRoomManager : public Object {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<ISlotRoomManager> instance;
    static bool isActive() { return bool(instance); }

    // Creates the machine's clip for an AssetRole, or its "_Low" variant. If the machine has no clip for the role,
    // throws an error, or returns null if `failIfMissing` is false.
    static Ref<RaraClip> createClip(Text role, bool failIfMissing = true);
};
