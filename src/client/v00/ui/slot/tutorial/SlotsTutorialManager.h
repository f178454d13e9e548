#pragma once

#include "v00/ui/slot/tutorial/RoomTutorialManager.h"

// A new player's first minute: the welcome with its coins, the offer to connect to friends, the first spin.
class SlotsTutorialManager : public RoomTutorialManager {
    CLASS()
public:
    Ref<ITask> getFirstDisplayTask() override;
};
