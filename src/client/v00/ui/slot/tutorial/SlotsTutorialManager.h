#pragma once

#include "v00/ui/slot/tutorial/RoomTutorialManager.h"

// Guides a new player through the first minute: the welcome popup with coins, the offer to connect with friends, and
// the first spin.
class SlotsTutorialManager : public RoomTutorialManager {
    CLASS()
public:
    Ref<ITask> getFirstDisplayTask() override;
};
