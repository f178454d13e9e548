/*
 * Looks up the open room's clip definition for a role and throws if no room is open, even when
 * `failIfMissing` is false.
 */
#include "v00/ui/slot/SlotRoomManager.h"

#include "common/gui/GuiUtils.h"

Ref<RaraClip> SlotRoomManager::createClip(Text role, bool failIfMissing)
{
    if (!instance)
        throw Error("No Room Installed");
    if (instance->hasClipDefinition(role))
        return GuiUtils::createClipWithFallback(instance->getClipDefinition(role), "_Low");
    if (failIfMissing)
        throw Error("No Role Found for: " + role);
    return nullptr;
}
