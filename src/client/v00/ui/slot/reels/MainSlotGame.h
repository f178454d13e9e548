#pragma once

#include "v00/ui/slot/rooms/shared/MachineReelsManager.h"

// The reels of a video machine that has no class of its own for them.
class MainSlotGame : public VideoReelsManager {
    CLASS()
public:
    MainSlotGame();
};
