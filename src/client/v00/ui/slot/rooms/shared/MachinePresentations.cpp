/*
 * Builds presentations that several machines share, and registers symbols that cover several
 * cells. The tasks take the reels from the open MachineRoom, some already in their constructors,
 * so the room must have its reels before they are created. For a symbol of several cells,
 * install() has to run before putDefinitions(), which finds the cells by the names given there.
 */
#include "v00/ui/slot/rooms/shared/MachinePresentations.h"

#include "common/utils/ClipUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/data/slot/SymbolFrameLabel.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

// ---- What is shown alike on all ----

VideoShowcaseTask::VideoShowcaseTask(const MachineSpec&)
    : SymbolsShowcaseTask(MachineRoom::reels(), SlotMachinePm::instance)
{
}

DrumPayoutFactory::DrumPayoutFactory(const MachineSpec&)
    : PayoutShoggleAnimationTaskFactory_GenericMechanical(MachineRoom::reels()->reelsFrameView()->paylinesView())
{
}

FreeSpinsTriggerTask::FreeSpinsTriggerTask(const MachineSpec&)
{
    // In milliseconds.
    const int duration = 1800;
    appendMethod([] { show(); });
    appendFrameDelay(duration);
    // Undoes show(), which hides the symbols under their clips; nothing else in this task makes
    // them visible again.
    appendMethod([] {
        MachineRoom::reels()->clearPreviousWinAnimations();
        MachineRoom::reels()->restoreSymbolsVisibility();
    });
}

// The sound plays even if the result has no free spins feature. The reels then stay as they are,
// but the task still waits its 1800 ms.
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
        // Sends the clip back to its win label at the end, so that it repeats during the wait.
        clip->addEventListener("complete", [](Ref<Event> event) {
            ClipUtils::gotoAndPlayIfExists(as<RaraClip>(event->currentTarget()), SymbolFrameLabel::Win);
        });
        reels->getWinPaintLayer()->addOnLocation(clip, cell);
        reels->hideSymbolAt(cell);
    }
}

// ---- Symbols of several cells ----

static Text cellName(const Text& root, int reel, int line) { return root + "." + reel + "." + line; }

// For example, 2 reels and 3 lines give six symbols, from ".0.0" to ".1.2" after the root name.
void MatrixSymbols::install(Text rootName, int reels, int lines, Ref<SymbolType> type)
{
    for (int reel = 0; reel < reels; ++reel)
        for (int line = 0; line < lines; ++line)
            SymbolId::put(make<SymbolId>(cellName(rootName, reel, line), type))->setMatrixData(rootName, reel, line);
}

void MatrixSymbols::putDefinitions(Ref<SymbolBitmapRepository> repository, Text linkagePrefix, Text name)
{
    // The cell at 0.0 stands for the whole symbol. If there is none, the plain name is taken as a
    // symbol with a single cell.
    auto first = SymbolId::findByName(cellName(name, 0, 0));
    for (auto cell : first ? first->getAllMatrixSymbols() : SymbolId::toVector({SymbolId::getByName(name)}))
        repository->putSymbolDefinition(make<ReelSymbolDefinition>(cell, linkagePrefix + cell->symbolName));
}
