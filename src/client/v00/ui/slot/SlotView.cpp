#include "v00/ui/slot/SlotView.h"

#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"

void SlotView::setCurrentView(Ref<SlotView> view)
{
    if (std::exchange(_currentView, view) == view || !SlotRoomManager::instance)
        return;
    // A room that is being taken down has none any more.
    if (auto signals = SlotRoomManager::instance->signals())
        signals->slotViewChanged()->dispatchInTurns(view);
}
