/*
 * Builds and takes down the views and helpers that a machine's classes share, and finds its clips,
 * reels and state. init() makes the optional helpers only if the open machine's MachineSpec asks
 * for them. Except for setText(), the static methods start from the open room or its SlotMachinePm
 * at each call, so they serve whichever machine is open.
 */
#include "v00/ui/slot/rooms/shared/MachineRoom.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/RoomState.h"
#include "runtime/Retire.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/freespins/FreeSpinsRetriggerPanel.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/SwappableReelStripesManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

// Works only while the open room's manager is a MachineRoomManager.
static const MachineSpec& openMachine() { return as<MachineRoomManager>(SlotRoomManager::instance)->spec(); }

void MachineRoom::init()
{
    auto& machine = openMachine();
    frameAnimationManager = make<MechanicFrameAnimationManager>();
    neonPaylines = reels()->reelsFrameView()->paylinesView();
    if (machine.freeSpins && machine.freeSpins->hasRetriggerPanel)
        retriggerPanel = make<FreeSpinsRetriggerPanel>();
    if (machine.mixesStrips)
        swappableReelStripesManager = make<SwappableReelStripesManager>();
}

void MachineRoom::destroy()
{
    // Another room may already have set itself as the instance, which must then stay.
    if (instance == this)
        instance = nullptr;
    DestroyUtils::destroy(frameAnimationManager);
    retire(this);
}

Ref<RaraClip> MachineRoom::createClip(Text name) { return GuiUtils::createClip(openMachine().linkage(name)); }

Ref<RaraClip> MachineRoom::stageClip(Text name)
{
    auto clip = SlotRoomManager::instance->getMainStageClip()->fishRaraClip(name);
    if (!clip)
        throw Error("The machine's stage has no clip " + name);
    return clip;
}

// Does nothing if the clip has no such field, or if the field isn't an ITextField.
void MachineRoom::setText(Ref<RaraClip> clip, Text fieldName, Text text)
{
    if (auto field = as<ITextField>(clip->fishSmartTextField(fieldName)))
        field->setText(text);
}

Ref<RoomState> MachineRoom::state() { return SlotMachinePm::instance->roomState(); }

Ref<ISlotReelsManager> MachineRoom::reels() { return SlotRoomManager::instance->slotReelsManager(); }

Point MachineRoom::middleOf(double reel, double line)
{
    // Takes getReelX(1) as the step between neighbouring reels. With the first symbol at x = 10, a
    // step of 120 and a width of 100, reel 2 gives 10 + 240 + 50 = 300.
    auto grid = reels()->definition();
    Point first = grid->getSymbolLocation(0, 0);
    return {first.x + reel * grid->getReelX(1) + grid->symbolWidth / 2,
        first.y + line * grid->getSymbolPaddedHeight() + grid->symbolHeight / 2};
}
