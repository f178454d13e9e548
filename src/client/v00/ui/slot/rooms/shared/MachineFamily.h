#pragma once

// Includes all classes that a machine with code of its own can extend.

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/rooms/shared/MachineFreeSpinsHandler.h"
#include "v00/ui/slot/rooms/shared/MachineReelsManager.h"
#include "v00/ui/slot/rooms/shared/MachineRegularSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"
#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"
