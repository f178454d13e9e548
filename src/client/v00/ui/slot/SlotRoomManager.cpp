#include "v00/ui/slot/SlotRoomManager.h"

#include "common/gui/GuiUtils.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/WebSlotControlPanelType.h"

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

void SlotView::setCurrentView(Ref<SlotView> view)
{
    if (std::exchange(_currentView, view) == view || !SlotRoomManager::instance)
        return;
    // A room that is being taken down has none any more.
    if (auto signals = SlotRoomManager::instance->signals())
        signals->slotViewChanged()->dispatchInTurns(view);
}

Ref<WebSlotControlPanelType> WebSlotControlPanelType::fromString(Text name)
{
    for (auto type : constantsOf<WebSlotControlPanelType>())
        if (type->name() == name)
            return type;
    throw Error("Unknown WebSlotControlPanelType " + name);
}
