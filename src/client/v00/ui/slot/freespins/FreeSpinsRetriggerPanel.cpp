/*
 * Builds the clip that announces won free spins and, when the clip asks for it, makes the message
 * area count them up from the room's current state.
 */
#include "v00/ui/slot/freespins/FreeSpinsRetriggerPanel.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/controls/FreeSpinsMessageAreaAbstract.h"
#include "v00/ui/slot/freespins/FreeSpinsRetriggerTask.h"
#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"

void FreeSpinsRetriggerPanel::prepareComponent(Ref<SpinResult> spinResult)
{
    // The clip is made anew for each announcement. If the machine has none, component() returns
    // null and FreeSpinsRetriggerTask completes without a panel.
    _component = GuiUtils::createClipIfExists(openMachineArtPrefix() + "FreeSpinsRetrigger");
    if (_component)
        ContainerUtils::updateSmartTextField(
            _component, "spinsLabel", Text("+") + FreeSpinsRetriggerTask::spinsWonBy(spinResult));
}

void FreeSpinsRetriggerPanel::performOnInnerAnimationRequest()
{
    auto room = SlotRoomManager::instance;
    room->slotMainStage()->freeSpinsMessageArea()->increaseFreeSpins(room->currentRoomState()->freeSpinsData, 70);
}
