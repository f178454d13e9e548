#include "v00/ui/slot/SlotView.h"

#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"

void SlotView::setCurrentView(Ref<SlotView> view)
{
    if (std::exchange(_currentView, view) == view || !SlotRoomManager::instance)
        return;
    // The signals are null while the room is being destroyed.
    if (auto signals = SlotRoomManager::instance->signals())
        signals->slotViewChanged()->dispatchInTurns(view);
}
