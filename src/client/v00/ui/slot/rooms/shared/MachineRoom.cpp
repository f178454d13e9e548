#include "v00/ui/slot/rooms/shared/MachineRoom.h"

#include "common/gui/GuiUtils.h"
#include "data/lobby/RoomState.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/freespins/FreeSpinsRetriggerPanel.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/SwappableReelStripesManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/shared/FreeSpinsMachine.h"
#include "v00/ui/slot/rooms/shared/MachinePresentations.h"

void MachineRoom::open(const FreeSpinsMachine& machine)
{
    _machine = &machine;
    init();
}

void MachineRoom::init()
{
    frameAnimationManager = make<MechanicFrameAnimationManager>();
    if (_machine->hasRetriggerPanel)
        retriggerPanel = make<FreeSpinsRetriggerPanel>();
    if (_machine->mixesStrips)
        swappableReelStripesManager = make<SwappableReelStripesManager>();
}

void MachineRoom::destroy()
{
    endCallbacks(this);
    if (auto lights = std::exchange(frameAnimationManager, nullptr))
        lights->destroy();
    retriggerPanel = nullptr;
    swappableReelStripesManager = nullptr;
}

Ref<RaraClip> MachineRoom::createClip(Text name) const { return GuiUtils::createClip(_machine->linkage(name)); }

Ref<RaraClip> MachineRoom::stageClip(Text name)
{
    auto clip = SlotRoomManager::instance->getMainStageClip()->fishRaraClip(name);
    if (!clip)
        throw Error("The machine's stage has no clip " + name);
    return clip;
}

void MachineRoom::setText(Ref<RaraClip> clip, Text fieldName, Text text)
{
    if (auto field = as<ITextField>(clip->fishSmartTextField(fieldName)))
        field->setText(text);
}

Ref<RoomState> MachineRoom::state() { return SlotMachinePm::instance->roomState(); }

Ref<ISlotReelsManager> MachineRoom::reels() { return SlotRoomManager::instance->slotReelsManager(); }

Point MachineRoom::middleOf(double reel, double line)
{
    auto grid = reels()->definition();
    Point first = grid->getSymbolLocation(0, 0);
    return {first.x + reel * grid->getReelX(1) + grid->symbolWidth / 2,
        first.y + line * grid->getSymbolPaddedHeight() + grid->symbolHeight / 2};
}
