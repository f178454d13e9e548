#pragma once

#include "data/lobby/Room.h"
#include "tests/client/OneRoom.h"
#include "ui/rooms/SharedRoomManager.h"
#include "v00/ui/application/RoomLayoutManager.h"
