#include "v00/ui/slot/rooms/shared/MachineRoom.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/ClipUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "data/slot/WinScale.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/data/slot/SymbolFrameLabel.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/freespins/FreeSpinsRetriggerPanel.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/SwappableReelStripesManager.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/shared/FreeSpinsMachine.h"
#include "v00/ui/slot/rooms/shared/MachinePresentations.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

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

// ---- What is shown alike on all ----

VideoShowcaseTask::VideoShowcaseTask(const FreeSpinsMachine&)
    : SymbolsShowcaseTask(MachineRoom::reels(), SlotMachinePm::instance)
{
}

DrumPayoutFactory::DrumPayoutFactory(const FreeSpinsMachine&)
    : PayoutShoggleAnimationTaskFactory_GenericMechanical(MachineRoom::reels()->reelsFrameView()->paylinesView())
{
}

FreeSpinsTriggerTask::FreeSpinsTriggerTask(const FreeSpinsMachine&)
{
    // In milliseconds.
    const int duration = 1800;
    appendMethod([] { show(); });
    appendFrameDelay(duration);
    appendMethod([] {
        MachineRoom::reels()->clearPreviousWinAnimations();
        MachineRoom::reels()->restoreSymbolsVisibility();
    });
}

void FreeSpinsTriggerTask::show()
{
    auto reels = MachineRoom::reels();
    auto trigger = MachineRoom::state()->getCurrentSpinResult()->feature<FreeSpinsSpinResultFeature>();
    SlotSoundPlayer::instance()->playSound("Sound_FreeSpinsSymbolAnimationOnReels");
    if (!trigger)
        return;
    reels->clearPreviousWinAnimations();
    reels->installDimmer(0.2);
    for (auto cell : trigger->symbolLocations) {
        auto clip = reels->getReelSymbol(cell)->symbolDef->createClip(SymbolFrameLabel::Win, false);
        clip->addEventListener("complete", [](Ref<Event> event) {
            ClipUtils::gotoAndPlayIfExists(as<RaraClip>(event->currentTarget()), SymbolFrameLabel::Win);
        });
        reels->getWinPaintLayer()->addOnLocation(clip, cell);
        reels->hideSymbolAt(cell);
    }
}

// ---- Symbols of several cells ----

static Text cellName(const Text& root, int reel, int line) { return root + "." + reel + "." + line; }

void MatrixSymbols::install(Text rootName, int reels, int lines, Ref<SymbolType> type)
{
    for (int reel = 0; reel < reels; ++reel)
        for (int line = 0; line < lines; ++line)
            SymbolId::put(make<SymbolId>(cellName(rootName, reel, line), type))->setMatrixData(rootName, reel, line);
}

void MatrixSymbols::putDefinitions(Ref<SymbolBitmapRepository> repository, Text linkagePrefix, Text name)
{
    auto first = SymbolId::findByName(cellName(name, 0, 0));
    for (auto cell : first ? first->getAllMatrixSymbols() : SymbolId::toVector({SymbolId::getByName(name)}))
        repository->putSymbolDefinition(make<ReelSymbolDefinition>(cell, linkagePrefix + cell->symbolName));
}
