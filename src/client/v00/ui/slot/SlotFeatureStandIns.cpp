// Not built yet: the contests of a slot room. These bodies go with the classes' own .cpp files.
#include "data/acetournament/AceTournamentLogin.h"
#include "data/lobby/RoomLoginResponse.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/acetournament/AceTournamentViewManager.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"

void AceTournamentViewManager::onEnterRoom()
{
    auto stage = SlotRoomManager::instance->slotMainStage();
    stage->setSlotControlsEnabled(true);
    stage->gotoAceTournamentMode();
}
