#pragma once

#include "v00/ui/slot/rooms/shared/MachineReelsManager.h"

// The reels manager for video machines that have no subclass of their own.
class MainSlotGame : public VideoReelsManager {
    CLASS()
public:
    MainSlotGame();
};
