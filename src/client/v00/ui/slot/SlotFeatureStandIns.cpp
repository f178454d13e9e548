// Not built yet: the contests of a slot room. These bodies go with the classes' own .cpp files.
#include "MatchSignals.h"
#include "data/acetournament/AceTournamentLogin.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/matches/MatchData.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/acetournament/AceTournamentViewManager.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"
#include "v00/ui/slot/matches/SlotRoomMatchPm.h"

void SlotRoomMatchPm::onRoomLoginResponse(Ref<SlotRoomLoginResponse> response)
{
    if (response->roomState && response->roomState->roomStateMatch)
        _matchData = response->roomState->roomStateMatch->matchData;
}

void SlotRoomMatchPm::completeMatch()
{
    MatchSignals::instance->matchCompleted->dispatch(std::exchange(_matchData, nullptr));
}

void AceTournamentViewManager::onEnterRoom()
{
    auto stage = SlotRoomManager::instance->slotMainStage();
    stage->setSlotControlsEnabled(true);
    stage->gotoAceTournamentMode();
}
