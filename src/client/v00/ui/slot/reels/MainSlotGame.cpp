/*
 * Hands the base class the usual video machine's spec for "Circus", which all instances share.
 */
#include "v00/ui/slot/reels/MainSlotGame.h"

#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"

MainSlotGame::MainSlotGame()
    : VideoReelsManager([]() -> auto& {
          // Never deleted, so the reference stays valid until the program ends.
          static auto& circus = *new MachineSpec(usualVideoMachine("Circus"));
          return circus;
      }())
{
}
